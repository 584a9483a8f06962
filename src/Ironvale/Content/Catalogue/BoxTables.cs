using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>What lies in reward boxes, as "Catalogue/boxes.json" describes it.</summary>
public static class BoxTables
{
    private const string File = "Catalogue/boxes.json";

    /// <summary>Reads the tables and checks that everything they name exists. The catalogue must stand.</summary>
    public static DailyRewards Read()
    {
        var boxes = ContentFile.Read<DailyRewards>(File);
        Check("wood", boxes.Wood);
        Check("iron", boxes.iron);
        Check("steel", boxes.steel);
        return boxes;
    }

    private static void Check(string material, DailyRewardItem box)
    {
        if (box.dailyReward.Sum(static entry => entry.weight) <= 0)
            throw ContentFile.Fail(File, material, "nothing in it has a weight.");
        foreach (var (reward, _) in box.dailyReward)
        {
            if (reward.Id.Length > 0 && !Exists(reward))
                throw ContentFile.Fail(File, material, $"there is no {reward.type} {reward.Id}.");
        }
    }

    private static bool Exists(Reward reward) => reward.type switch
    {
        RewardType.Bonus => Bonuses.All.FindByName(reward.Id) is not null,
        RewardType.Consumable => UpgradeLibrary.ConsumableList.FindByName(reward.Id) is not null,
        RewardType.NonConsumable => UpgradeLibrary.nonConsumableList.FindByName(reward.Id) is not null,
        RewardType.Decal => UpgradeLibrary.DecalList.FindByName(reward.Id) is not null,
        RewardType.Skin => UpgradeLibrary.skinList.FindByName(reward.Id) is not null,
        RewardType.Vehicle => TankLibrary.GetTankIndexForId(reward.Id) >= 0,
        _ => false,
    };
}
