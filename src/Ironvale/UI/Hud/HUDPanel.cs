using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// What players see over the match. The match speaks to it through static operations, which do nothing where there is
/// none, as on a dedicated server.
/// </summary>
public sealed partial class HUDPanel : Singleton<HUDPanel>
{
    // Fades end a little before what they cover changes.
    private const float k_FadeReserve = 0.5f;

    /// <summary>The match is left.</summary>
    public event Action? OnHide;

    /// <summary>Displays that point at things shall go.</summary>
    public event Action? OnHideIndicator;

    public event Action? OnShowIndicator;

    /// <summary>The line in the middle.</summary>
    public Label? m_Message { get; set; }

    /// <summary>An empty text clears the line.</summary>
    public static void ShowMessager(string text)
    {
        if (Instance?.m_Message is { } message)
            message.Text = text;
    }

    public static void ShowIndicatores() => Instance?.OnShowIndicator?.Invoke();

    public static void HideIndicatores() => Instance?.OnHideIndicator?.Invoke();

    /// <summary>Uncovers the battlefield until shortly before the round begins.</summary>
    public static void RoundStartingFade(float startDelay, int round) { }

    /// <summary>Covers the battlefield, then runs the action.</summary>
    public static void RoundEndingFade(float endDelay, Action covered)
    {
        if (InstanceExists)
            KvQueueRunner.ExecuteAfterTime(endDelay - k_FadeReserve, covered);
    }

    public static void HideEndRoundScreen() { }

    /// <summary>The match is left: hides the display.</summary>
    public void Hide()
    {
        Object.Active = false;
        OnHide?.Invoke();
    }
}
