using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// Stays for some seconds, in which nothing else can be done. The player may close it earlier, and then gets no reward.
/// </summary>
public sealed class UIPlacard : Component
{
    private const int k_seconds = 6;

    private bool m_isFinished;

    /// <summary>Also counts the seconds that are left.</summary>
    public Button m_Close { get; set; } = null!;

    /// <summary>Hears whether it was watched to its end.</summary>
    public Action<bool>? Ended { get; set; }

    public void Close()
    {
        WindowsManager.Instance?.CloseWait();
        Object.Destroy();
        Ended?.Invoke(m_isFinished);
    }

    protected override void OnFirstFrame()
    {
        // Keys and pads reach nothing below it, and nothing leads back.
        WindowsManager.Instance?.ShowWait();
        Focus.Set(m_Close.Object);
        StartRoutine(Count());
    }

    /// <summary>The game's time stands still meanwhile.</summary>
    private IEnumerator<Wait?> Count()
    {
        for (var left = k_seconds; left > 0; left--)
        {
            m_Close.Caption().Phrase = Phrase.Format("{0}", left);
            yield return Wait.RealSeconds(1);
        }
        m_isFinished = true;
        m_Close.Caption().Phrase = Phrase.Of("Geral.Continue");
    }
}
