using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Shows a number that counts up or down to another one.</summary>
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

    /// <summary>The text for the number; by default the label on this object.</summary>
    public Label? m_TextBox { get; set; }

    /// <param name="startAmount">The first number.</param>
    /// <param name="target">The last number.</param>
    /// <param name="format">The text with a placeholder for the number.</param>
    /// <param name="duration">The duration in seconds.</param>
    /// <param name="onComplete">Called when the last number is shown. It isn't called if both numbers are the same.</param>
    /// <param name="onUpdate">
    /// Called after each step with the number shown and the share of the time that has passed, from 0 to 1.
    /// </param>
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
        // The last step always shows the target, even if the duration isn't a multiple of a step.
        var share = MathF.Min(1, m_DurationTimer / m_Duration);
        m_Current = share == 1 ? m_Target : m_Start + share * (m_Target - m_Start);
        Show();
        m_onUpdate?.Invoke(m_Current, share);
        if (m_Current == m_Target)
            m_OnComplete?.Invoke();
    }

    private void Show() => m_TextBox!.Text = Strings.FormatWithCulture(m_format, m_Current);
}
