/*
 * Lists button paths to the user, career, coin and rank panels, with User and Ranks reachable two
 * ways.
 */
namespace Ironvale.Tests.UI.MenuMap;

public partial class MenuMapTests
{
    private static readonly Way[] rewards =
    [
        new("User", "User"),
        new("User > Career", "Career"),
        new("Options > Coins", "MoreCoins"),
        new("Options > Score", "Ranks"),
        new("User > Career > Next", "Ranks"),
        new("Options > User", "User"),
    ];
}
