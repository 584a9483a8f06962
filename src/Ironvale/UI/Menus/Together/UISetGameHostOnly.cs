namespace Ironvale.UI.Menus;

/// <summary>
/// Lets the buttons that open the panel for a new game choose whether the panel always creates a game, or first looks for an
/// existing one to join.
/// </summary>
public sealed class UISetGameHostOnly : Component
{
    public void SetGameHostOnly(bool pHostOnly) => UIPlayNetworkNewRoom.SetGameHostOnly(pHostOnly);
}
