namespace Ironvale.UI.Framework;

/// <summary>Holds the traits of a panel.</summary>
public sealed class UIPanelTraits : Component
{
    public PanelTraits Traits { get; set; }
}
