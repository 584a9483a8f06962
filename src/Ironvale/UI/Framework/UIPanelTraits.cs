namespace Ironvale.UI.Framework;

/// <summary>
/// Sets the traits of the panel on its object, such as whether it hides the top bar. Panels without this component have none.
/// </summary>
public sealed class UIPanelTraits : Component
{
    public PanelTraits Traits { get; set; }
}
