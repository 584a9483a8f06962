using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Colours a slider by its value. A fixed name that nothing uses.</summary>
public sealed class SliderProgressColor : Component
{
    public Slider m_Slider { get; set; } = null!;

    public Color m_ZeroHealthColor { get; set; } = new(1, 0, 0);

    public Color m_FullHealthColor { get; set; } = new(0, 1, 0);

    /// <summary>Updates the colour. The argument is ignored; the slider's value is used.</summary>
    public void SetColorUI(float value) =>
        m_Slider.Colour(m_ZeroHealthColor, m_FullHealthColor, m_Slider.Maximum - m_Slider.Minimum);

    protected override void OnCreated() => m_Slider.Changed.Add(SetColorUI);

    protected override void OnEnabled() => SetColorUI(0);
}
