using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Colours the bar on its object by its value.</summary>
public sealed class UIMixColorBar : Component
{
    private Slider? m_Slider;

    public Color m_ZeroHealthColor { get; set; } = new(1, 0, 0);

    public Color m_FullHealthColor { get; set; } = new(0, 1, 0);

    /// <summary>Updates the colour. The argument is ignored; the bar's value is used.</summary>
    public void SetHealthUI(float value) => m_Slider?.Colour(m_ZeroHealthColor, m_FullHealthColor, m_Slider.Maximum);

    protected override void OnCreated()
    {
        m_Slider = Object.Require<Slider>();
        m_Slider.Changed.Add(SetHealthUI);
    }

    protected override void OnEnabled() => SetHealthUI(0);
}
