namespace Ironvale.Tests.UI.MenuMap;

public partial class MenuMapTests
{
    private static readonly Way[] together =
    [
        new("Online", "QuickPlay"),
        new("Online > Garage", "Garage"),
        new("Online > Upgrades", "Upgrades"),
        new("Online > Repair", "Payment", static () => Wear(30)),
    ];
}
