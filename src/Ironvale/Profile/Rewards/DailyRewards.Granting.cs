using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

public sealed partial class DailyRewards
{
    private const string k_WoodBox = "WOOD_BOX";
    private const string k_IronBox = "IRON_BOX";
    private const string k_SteelBox = "BRONZE_BOX";

    /// <summary>
    /// Gives the current player a reward. For something that the player owns already and can't have twice, the player gets half
    /// its price.
    /// </summary>
    public static void SaveReward(Reward reward, string source, bool autoSave) => SaveReward(reward, source, "", autoSave);

    /// <param name="reward">The reward.</param>
    /// <param name="source">
    /// The source of the reward. It is noted in the ledger, the list of all that the player has earned and paid.
    /// </param>
    /// <param name="boxTransactionId">The id under which boxes are noted in the ledger; empty for a new one.</param>
    /// <param name="autoSave">Whether to save immediately.</param>
    public static void SaveReward(Reward reward, string source, string boxTransactionId, bool autoSave)
    {
        if (PlayerDataManager.Instance is not { } data)
            return;
        var transactionId = Guid.NewGuid().ToString();
        var given = AsGiven(reward);
        var coins = given.type switch
        {
            RewardType.Bonus => GrantBonus(data, given, source, boxTransactionId),
            RewardType.Vehicle => GrantVehicle(data, reward.Id, source, transactionId),
            RewardType.None => 0,
            _ => GrantItem(data, reward, source),
        };
        var text = $"{source} - {reward.Id}";
        if (coins > 0)
            data.AddCurrency(coins, text, transactionId, autoSave);
        else
            data.RemoveCurrency(0, text, transactionId, autoSave);
    }

    /// <summary>
    /// The reward as the current player gets it: coins instead of something that the player owns already and can't have twice.
    /// </summary>
    public static Reward AsGiven(Reward reward)
    {
        if (PlayerDataManager.Instance is not { } data)
            return reward;
        var price = reward.type switch
        {
            RewardType.NonConsumable when data.HaveNonConsumableItem(reward.Id) => FindItem(reward)?.cost,
            RewardType.Decal when data.HaveDecalItem(reward.Id) => FindItem(reward)?.cost,
            RewardType.Skin when data.HaveSkinItem(reward.Id) => FindItem(reward)?.cost,
            RewardType.Vehicle when data.IsTankUnlocked(reward.Id)
                && TankLibrary.GetTankDataForId(reward.Id) is { id.Length: > 0 } vehicle => vehicle.cost,
            _ => null,
        };
        return price is { } full ? new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, (ushort)(full / 2)) : reward;
    }

    /// <summary>The reward with the coins that the player's active boosters add.</summary>
    public static Reward WithBoosters(Reward given) => given.Id == GameConsts.k_GOLD_ID && PlayerDataManager.Instance is { } data
        ? given with { count = (ushort)Math.Min(data.Boost(given.count, 0).Coins, ushort.MaxValue) }
        : given;

    /// <summary>The coins of a reward, with those that the player's active boosters add; 0 for any other reward.</summary>
    public static int CoinsOf(Reward reward) => reward.Id == GameConsts.k_GOLD_ID ? WithBoosters(reward).count : 0;

    /// <summary>The id of the bonus that is a box of this material.</summary>
    public static string BonusOf(MaterialEnum material) => material switch
    {
        MaterialEnum.steel => k_SteelBox,
        MaterialEnum.iron => k_IronBox,
        _ => k_WoodBox,
    };

    public static Texture? getRewardImage(Reward reward) => reward.type switch
    {
        RewardType.Bonus => GameSettings.GetBonusList()?.FindByName(reward.Id)?.imgResource,
        RewardType.Vehicle => TankLibrary.GetTankDataForId(reward.Id).previewTexture,
        _ => FindItem(reward)?.img,
    };

    /// <summary>The name of a reward; empty for coins, which are shown by a picture and a number.</summary>
    public static string GetRewardName(Reward reward) => reward.type switch
    {
        RewardType.Bonus when reward.Id != GameConsts.k_GOLD_ID => Strings.GetValue($"Reward.{reward.Id}"),
        RewardType.None or RewardType.Bonus => "",
        RewardType.Vehicle => Strings.GetValue(TankLibrary.GetTankDataForId(reward.Id).name),
        _ => SplitText(reward)[0],
    };

    /// <summary>What a reward does; empty if its name says everything.</summary>
    public static string GetRewardNote(Reward reward) => reward.type switch
    {
        RewardType.None or RewardType.Bonus or RewardType.Vehicle => "",
        RewardType.Decal or RewardType.Skin => Strings.GetValue($"Reward.{reward.type}"),
        _ => SplitText(reward) is [_, var note] ? note : "",
    };

    // The text is a name, which a colon and a description may follow.
    private static string[] SplitText(Reward reward) => Strings.GetUpgradeText(reward.Id).Split(": ", 2);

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

    private static int GrantItem(PlayerDataManager data, Reward reward, string source)
    {
        if (FindItem(reward) is not { } item)
            return Miss(reward.Id);
        data.Give(item, "", source);
        return 0;
    }

    private static IItemUpgrade? FindItem(Reward reward) => reward.type switch
    {
        RewardType.Consumable => UpgradeLibrary.ConsumableList.FindByName(reward.Id),
        RewardType.NonConsumable => UpgradeLibrary.nonConsumableList.FindByName(reward.Id),
        RewardType.Decal => UpgradeLibrary.DecalList.FindByName(reward.Id),
        RewardType.Skin => UpgradeLibrary.skinList.FindByName(reward.Id),
        _ => null,
    };

    private static int GrantVehicle(PlayerDataManager data, string id, string source, string transactionId)
    {
        var vehicle = TankLibrary.GetTankDataForId(id);
        if (vehicle.id.Length == 0)
            return Miss(id);
        data.NewTank = vehicle.id;
        data.Give(vehicle, source, transactionId);
        return 0;
    }

    private static int Miss(string name)
    {
        Log.Error($"The reward \"{name}\" doesn't exist any more; the player gets coins for it.");
        return k_Consolation;
    }
}
