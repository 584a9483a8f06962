namespace Ironvale.UI.Framework;

public sealed class UIPanelTraits : Component
{
    public PanelTraits Traits { get; set; }
}
