using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Repeats the click of the button on its object while it is held, also while the game is paused.</summary>
public sealed class ButtonRepeat : Component, IUiListener
{
    private Button? m_button;
    private double m_lastTrigger;
    private bool m_isHeld;

    /// <summary>The seconds before the first repetition.</summary>
    public float m_repeatDelay { get; set; } = 1;

    /// <summary>The seconds between further repetitions.</summary>
    public float m_repeatRetriggerInterval { get; set; } = 0.1f;

    public void Hear(UiEvent happened)
    {
        if (happened.Kind == UiEventKind.Press)
        {
            m_isHeld = true;
            m_lastTrigger = Clock.RealTime;
        }
        else if (happened.Kind == UiEventKind.Release)
            m_isHeld = false;
    }

    protected override void OnDisabled() => m_isHeld = false;

    protected override void OnFrame()
    {
        if (!m_isHeld || Clock.RealTime - m_lastTrigger < m_repeatDelay)
            return;
        m_lastTrigger = Clock.RealTime - (m_repeatDelay - m_repeatRetriggerInterval);
        (m_button ??= Object.Require<Button>()).Submit();
    }
}
