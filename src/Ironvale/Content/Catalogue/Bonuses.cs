using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.Content.Catalogue;

/// <summary>Rewards that are neither vehicles nor items. The game knows their ids.</summary>
public static class Bonuses
{
    public static BonusList All { get; } = new(
    [
        Make(GameConsts.k_GOLD_ID, Icons.Coins, 0xC99A2E),
        Make("WOOD_BOX", Icons.Box, 0x9A6B3F),
        Make("IRON_BOX", Icons.Box, 0x5F6A75),
        Make("BRONZE_BOX", Icons.Box, 0x8FA3B5),
    ]);

    private static BonusDetails Make(string id, string icon, int colour) =>
        new() { Id = id, imgResource = IconTile.Make(icon, Color.FromRgb(colour)) };
}
