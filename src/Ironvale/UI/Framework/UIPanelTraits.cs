namespace Ironvale.UI.Framework;

/// <summary>Stands on the panels that are not treated like most.</summary>
public sealed class UIPanelTraits : Component
{
    public PanelTraits Traits { get; set; }
}
