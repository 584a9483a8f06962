using Ironvale.Profile;

namespace Ironvale.Tests.UI.MenuMap;

public partial class MenuMapTests
{
    private static readonly Way[] vehicles =
    [
        new("Campaign", "Campaign"),
        new("Garage", "Garage"),
        new("Garage > Upgrades", "Upgrades"),
        new("Garage > SelectTank", "Upgrades"),
        new("Garage > Star", "Upgrades"), // "Star" is a sticker that isn't bought yet, so a press on it leads to where it is sold
        new("Garage > SelectTank > INC_Engine1 > Buy", "Payment"),
        new("Play", "Repair", static () => Wear(10)),
        new("Garage > Repair", "Payment", static () => Wear(30)),
    ];

    private static void Wear(float durability)
    {
        var player = PlayerDataManager.Instance!;
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 100 - durability);
    }
}
