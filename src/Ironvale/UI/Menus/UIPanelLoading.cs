using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>Fills the time while a scene loads.</summary>
public sealed class UIPanelLoading : Component
{
    /// <summary>From 0 to 1, moved by whoever loads.</summary>
    public Slider sliderProgress { get; set; } = null!;
}
