using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>A picture with a text.</summary>
public sealed class UIImageText : Component
{
    public Label text { get; set; } = null!;

    public Image image { get; set; } = null!;
}
