using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

public sealed partial class DailyRewards
{
    private const string k_WoodBox = "WOOD_BOX";
    private const string k_IronBox = "IRON_BOX";
    private const string k_SteelBox = "BRONZE_BOX";

    /// <summary>Grants a reward to the current player; what the player has already is paid at half its price.</summary>
    public static void SaveReward(Reward reward, string source, bool autoSave) => SaveReward(reward, source, "", autoSave);

    /// <param name="reward">What to grant.</param>
    /// <param name="source">What the ledger says about where it came from.</param>
    /// <param name="boxTransactionId">For boxes; empty for a new id.</param>
    /// <param name="autoSave">Whether to save at once.</param>
    public static void SaveReward(Reward reward, string source, string boxTransactionId, bool autoSave)
    {
        if (PlayerDataManager.Instance is not { } data)
            return;
        var transactionId = Guid.NewGuid().ToString();
        var coins = reward.type switch
        {
            RewardType.Bonus => GrantBonus(data, reward, source, boxTransactionId),
            RewardType.Consumable => GrantBooster(data, reward.Id, source),
            RewardType.NonConsumable => GrantUpgrade(data, reward.Id, source),
            RewardType.Decal => GrantDecal(data, reward.Id, source),
            RewardType.Skin => GrantSkin(data, reward.Id, source),
            RewardType.Vehicle => GrantVehicle(data, reward.Id, source, transactionId),
            _ => 0,
        };
        var text = $"{source} - {reward.Id}";
        if (coins > 0)
            data.AddCurrency(coins, text, transactionId, autoSave);
        else
            data.RemoveCurrency(0, text, transactionId, autoSave);
    }

    /// <summary>The bonus that is a box of that material.</summary>
    public static string BonusOf(MaterialEnum material) => material switch
    {
        MaterialEnum.steel => k_SteelBox,
        MaterialEnum.iron => k_IronBox,
        _ => k_WoodBox,
    };

    public static Texture? getRewardImage(Reward reward) => reward.type switch
    {
        RewardType.Bonus => GameSettings.GetBonusList()?.FindByName(reward.Id)?.imgResource,
        RewardType.Consumable => UpgradeLibrary.ConsumableList.FindByName(reward.Id)?.img,
        RewardType.NonConsumable => UpgradeLibrary.nonConsumableList.FindByName(reward.Id)?.img,
        RewardType.Decal => UpgradeLibrary.DecalList.FindByName(reward.Id)?.img,
        RewardType.Skin => UpgradeLibrary.skinList.FindByName(reward.Id)?.img,
        RewardType.Vehicle => TankLibrary.GetTankDataForId(reward.Id).previewTexture,
        _ => null,
    };

    private static int GrantBonus(PlayerDataManager data, Reward reward, string source, string boxTransactionId)
    {
        if (reward.Id == GameConsts.k_GOLD_ID)
            return reward.count;
        if (boxTransactionId.Length == 0)
            boxTransactionId = Guid.NewGuid().ToString();
        switch (reward.Id)
        {
            case k_WoodBox:
                data.addWoodBox(reward.count, source, boxTransactionId, pAutoSave: false);
                break;
            case k_IronBox:
                data.addIronBox(reward.count, source, boxTransactionId, pAutoSave: false);
                break;
            case k_SteelBox:
                data.addSteelBox(reward.count, source, boxTransactionId, pAutoSave: false);
                break;
        }
        return 0;
    }

    private static int GrantBooster(PlayerDataManager data, string name, string source)
    {
        if (UpgradeLibrary.ConsumableList.FindByName(name) is not { } booster)
            return Miss(name);
        data.AddConsumableItems(booster, source, pAutoSave: false);
        return 0;
    }

    private static int GrantUpgrade(PlayerDataManager data, string name, string source)
    {
        if (UpgradeLibrary.nonConsumableList.FindByName(name) is not { } upgrade)
            return Miss(name);
        if (data.HaveNonConsumableItem(name))
            return upgrade.cost / 2;
        IItemUpgrade[] mine = [.. data.GetMyNonConsumableItems()];
        data.AddNonConsumableItems("", upgrade, ref mine, source, pAutoSave: false);
        return 0;
    }

    private static int GrantDecal(PlayerDataManager data, string name, string source)
    {
        if (UpgradeLibrary.DecalList.FindByName(name) is not { } decal)
            return Miss(name);
        if (data.HaveDecalItem(name))
            return decal.cost / 2;
        data.AddDecalItems(decal, source, pAutoSave: false);
        return 0;
    }

    private static int GrantSkin(PlayerDataManager data, string name, string source)
    {
        if (UpgradeLibrary.skinList.FindByName(name) is not { } skin)
            return Miss(name);
        if (data.HaveSkinItem(name))
            return skin.cost / 2;
        data.AddSkinItems(skin, source, pAutoSave: false);
        return 0;
    }

    private static int GrantVehicle(PlayerDataManager data, string id, string source, string transactionId)
    {
        var vehicle = TankLibrary.GetTankDataForId(id);
        if (vehicle.id.Length == 0)
            return Miss(id);
        if (data.IsTankUnlocked(vehicle.id))
            return vehicle.cost / 2;
        data.SetTankUnlocked(vehicle.id, pUnlock: true, source, transactionId, pRestore: false, pAutoSave: false);
        return 0;
    }

    private static int Miss(string name)
    {
        Log.Error($"The reward \"{name}\" doesn't exist any more; the player gets coins for it.");
        return k_Consolation;
    }
}
