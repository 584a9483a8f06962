/*
 * Loads the tables for the wooden, iron and steel boxes and compares them with a finished
 * catalogue, so that a wrong entry stops the loading with an error that names the box.
 */
using Ironvale.Profile;

namespace Ironvale.Content.Catalogue;

/// <summary>The contents of reward boxes, from "Catalogue/boxes.json".</summary>
public static class BoxTables
{
    private const string File = "Catalogue/boxes.json";

    /// <summary>Reads the tables, and checks that everything named there is in the catalogue.</summary>
    public static DailyRewards Read(GameCatalogue catalogue)
    {
        var boxes = ContentFile.Read<DailyRewards>(File);
        Check("wood", boxes.Wood, catalogue);
        Check("iron", boxes.iron, catalogue);
        Check("steel", boxes.steel, catalogue);
        return boxes;
    }

    private static void Check(string material, DailyRewardItem box, GameCatalogue catalogue)
    {
        // An empty box fails here too, because its sum is 0. A single entry may have a weight of 0
        // if others make up for it.
        if (box.dailyReward.Sum(static entry => entry.weight) <= 0)
            throw ContentFile.Fail(File, material, "nothing in it has a weight.");
        foreach (var (reward, _) in box.dailyReward)
        {
            // A reward without an id isn't looked up, whatever its type.
            if (reward.Id.Length > 0 && !Exists(reward, catalogue))
                throw ContentFile.Fail(File, material, $"there is no {reward.type} {reward.Id}.");
        }
    }

    /// <summary>
    /// Bonuses come from their own fixed list, not from the catalogue. A type without a case here
    /// counts as missing, so a new one needs its own line.
    /// </summary>
    private static bool Exists(Reward reward, GameCatalogue catalogue) => reward.type switch
    {
        RewardType.Bonus => Bonuses.All.FindByName(reward.Id) is not null,
        RewardType.Consumable => catalogue.Boosters.FindByName(reward.Id) is not null,
        RewardType.NonConsumable => catalogue.Upgrades.FindByName(reward.Id) is not null,
        RewardType.Decal => catalogue.Stickers.FindByName(reward.Id) is not null,
        RewardType.Skin => catalogue.Paints.FindByName(reward.Id) is not null,
        RewardType.Vehicle => catalogue.Vehicles.Has(reward.Id),
        _ => false,
    };
}
