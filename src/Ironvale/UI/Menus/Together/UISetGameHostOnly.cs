namespace Ironvale.UI.Menus;

/// <summary>Sets whether the panel for a new game always creates one, or first looks for one to join.</summary>
public sealed class UISetGameHostOnly : Component
{
    public void SetGameHostOnly(bool pHostOnly) => UIPlayNetworkNewRoom.SetGameHostOnly(pHostOnly);
}
