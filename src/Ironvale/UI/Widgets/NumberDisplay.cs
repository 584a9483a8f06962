using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>A text that counts to a number in steps.</summary>
public sealed class NumberDisplay : Component
{
    private float m_Start;
    private float m_Current;
    private float m_Target;
    private float m_Duration;
    private float m_Timer;
    private float m_DurationTimer;
    private string m_format = "{0}";
    private Action? m_OnComplete;
    private Action<float, float>? m_onUpdate;

    public float m_SecondsBetweenUpdate { get; set; } = 0.125f;

    /// <summary>By default the text on its own object.</summary>
    public Label? m_TextBox { get; set; }

    /// <param name="startAmount">Shown at once.</param>
    /// <param name="target">Where it ends.</param>
    /// <param name="format">With one placeholder.</param>
    /// <param name="duration">Seconds.</param>
    /// <param name="onComplete">Runs when the target is shown; not when that is the start already.</param>
    /// <param name="onUpdate">Gets each number shown and the share of the time that has passed.</param>
    public void SetTargetValue(
        float startAmount, float target, string format, float duration, Action? onComplete = null,
        Action<float, float>? onUpdate = null)
    {
        m_TextBox ??= Object.Require<Label>();
        m_Start = startAmount;
        m_Current = startAmount;
        m_Target = target;
        m_Duration = duration;
        m_DurationTimer = 0;
        m_format = format;
        m_OnComplete = onComplete;
        m_onUpdate = onUpdate;
        Show();
    }

    protected override void OnFrame()
    {
        if (m_Current == m_Target)
            return;
        m_Timer += Clock.FrameTime;
        if (m_Timer < m_SecondsBetweenUpdate)
            return;
        m_Timer -= m_SecondsBetweenUpdate;
        m_DurationTimer += m_SecondsBetweenUpdate;
        // The last step lands on the target, also when the duration is no multiple of a step.
        var share = MathF.Min(1, m_DurationTimer / m_Duration);
        m_Current = share == 1 ? m_Target : m_Start + share * (m_Target - m_Start);
        Show();
        m_onUpdate?.Invoke(m_Current, share);
        if (m_Current == m_Target)
            m_OnComplete?.Invoke();
    }

    private void Show() => m_TextBox!.Text = Strings.FormatWithCulture(m_format, m_Current);
}
