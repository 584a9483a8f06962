using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// An advertisement that is a picture instead of a video. It covers the game until the player closes it. If that happens before
/// the countdown ends, there is no reward.
/// </summary>
public sealed class UIPlacard : Component
{
    private bool m_isFinished;

    /// <summary>The button that closes the picture. It also shows the seconds that are left.</summary>
    public Button m_Close { get; set; } = null!;

    /// <summary>The seconds until the picture counts as watched.</summary>
    public int m_Seconds { get; set; }

    /// <summary>Called with whether the picture was shown to its end.</summary>
    public Action<bool>? Ended { get; set; }

    public void Close()
    {
        WindowsManager.Instance?.CloseWait();
        Object.Destroy();
        Ended?.Invoke(m_isFinished);
    }

    protected override void OnFirstFrame()
    {
        // While the wait dialog is open, keys and pads can't use the panels behind the picture.
        WindowsManager.Instance?.ShowWait();
        Focus.Set(m_Close.Object);
        StartRoutine(Count());
    }

    /// <summary>Counts the seconds in real time, because game time is paused.</summary>
    private IEnumerator<Wait?> Count()
    {
        for (var left = m_Seconds; left > 0; left--)
        {
            m_Close.Caption().Phrase = Phrase.Format("{0}", left);
            yield return Wait.RealSeconds(1);
        }
        m_isFinished = true;
        m_Close.Caption().Phrase = Phrase.Of("Geral.Continue");
    }
}
