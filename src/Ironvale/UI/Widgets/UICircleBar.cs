using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>The parts of a round bar. Fixed names that nothing uses.</summary>
public sealed class UICircleBar : Component
{
    public Image m_BackImage { get; set; } = null!;

    public Image m_CircleBarImage { get; set; } = null!;

    public Label m_innerText { get; set; } = null!;

    public Label m_OuterText { get; set; } = null!;
}
