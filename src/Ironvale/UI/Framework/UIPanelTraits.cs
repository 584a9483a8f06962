namespace Ironvale.UI.Framework;

/// <summary>Sets the traits of the panel on its object. Panels without this component have none.</summary>
public sealed class UIPanelTraits : Component
{
    public PanelTraits Traits { get; set; }
}
