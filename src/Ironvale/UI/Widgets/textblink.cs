using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Lets the text on its object blink when it appears.</summary>
public sealed class textblink : Component
{
    private const float k_faintest = 10 / 255f;

    private Tween? m_Sequence;
    private Label? m_Text;

    /// <summary>Roughly the time that one blink takes, in seconds.</summary>
    public float m_time { get; set; } = 1;

    /// <summary>The number of blinks, at least one; negative for no end.</summary>
    public int m_repeat { get; set; }

    public void play() => m_Sequence?.Play();

    public void pause() => m_Sequence?.Pause();

    /// <summary>Stops the blinking and shows the text completely. The next blink starts from the beginning.</summary>
    public void stop()
    {
        m_Sequence?.Stop();
        m_Text?.Color = m_Text.Color.WithAlpha(1);
    }

    protected override void OnEnabled()
    {
        m_Text ??= Object.Require<Label>();
        m_Sequence ??= MakeBlink(m_Text);
        m_Sequence.Restart();
    }

    protected override void OnDisabled() => pause();

    private Tween MakeBlink(Label text)
    {
        Tween Fade(Tween tween, float to, float seconds) =>
            tween.To(() => text.Color.A, alpha => text.Color = text.Color.WithAlpha(alpha), to, seconds);
        return Fade(Fade(Tween.Of(this), k_faintest, m_time * 0.001f), 1, m_time * 0.9f)
            .Loop(m_repeat < 0 ? 0 : Math.Max(1, m_repeat));
    }
}
