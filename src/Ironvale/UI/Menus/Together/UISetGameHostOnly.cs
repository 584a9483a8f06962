namespace Ironvale.UI.Menus;

/// <summary>Lets buttons choose whether the player only wants to host, before they open the panel for a new game.</summary>
public sealed class UISetGameHostOnly : Component
{
    public void SetGameHostOnly(bool pHostOnly) => UIPlayNetworkNewRoom.SetGameHostOnly(pHostOnly);
}
