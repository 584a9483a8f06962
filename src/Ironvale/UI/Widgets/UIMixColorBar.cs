using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>Colours the bar on its object by how full it is.</summary>
public sealed class UIMixColorBar : Component
{
    private Slider? m_Slider;

    public Color m_ZeroHealthColor { get; set; } = new(1, 0, 0);

    public Color m_FullHealthColor { get; set; } = new(0, 1, 0);

    /// <summary>Colours it now. What counts is the bar's own value.</summary>
    public void SetHealthUI(float value) => m_Slider?.Colour(m_ZeroHealthColor, m_FullHealthColor, m_Slider.Maximum);

    protected override void OnCreated()
    {
        m_Slider = Object.Require<Slider>();
        m_Slider.Changed.Add(SetHealthUI);
    }

    protected override void OnEnabled() => SetHealthUI(0);
}
