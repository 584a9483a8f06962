/*
 * Lists button paths to the panels for playing with others. The way to Repair first calls
 * Wear(30), which takes 70 durability off the selected tank, so that the way exists.
 */
namespace Ironvale.Tests.UI.MenuMap;

public partial class MenuMapTests
{
    private static readonly Way[] together =
    [
        new("Online", "QuickPlay"),
        new("Online > Garage", "Garage"),
        new("Online > Upgrades", "Upgrades"),
        new("Online > Repair", "Payment", static () => Wear(30)),
        new("Online > More", "Multiplayer"),
        new("Online > More > OpenGames", "ServerList"),
        new("Online > More > OpenGames > NewRoom", "NewRoom"),
        new("Online > More > NewGame", "NetworkChoice"),
        new("Online > More > NewGame > LocalNetwork", "NewRoom"),
        new("Friends", "NewRoom"),
        new("Friends > More", "ServerList"),
    ];
}
