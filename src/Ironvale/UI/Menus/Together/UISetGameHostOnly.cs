namespace Ironvale.UI.Menus;

/// <summary>Lets a button that leads to the new room say whether the player only wants to host.</summary>
public sealed class UISetGameHostOnly : Component
{
    public void SetGameHostOnly(bool pHostOnly) => UIPlayNetworkNewRoom.SetGameHostOnly(pHostOnly);
}
