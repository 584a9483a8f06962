using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

/// <summary>Decides which reward boxes players get and what they contain.</summary>
public sealed partial class DailyRewards(DailyRewardItem wood, DailyRewardItem iron, DailyRewardItem steel)
{
    // The coins that a player gets if no item can be drawn, or if the drawn one doesn't exist any more.
    private const ushort k_Consolation = 100;

    /// <summary>A definition whose boxes are all of wood and empty.</summary>
    public static readonly DailyRewards None = new(new(int.MaxValue, []), new(int.MaxValue, []), new(int.MaxValue, []));

    private static readonly itemFamily[] k_Equipment = [itemFamily.Drone, itemFamily.MgStand, itemFamily.Mine, itemFamily.Radar];

    public DailyRewardItem Wood { get; } = wood;

    public DailyRewardItem iron { get; } = iron;

    public DailyRewardItem steel { get; } = steel;

    /// <summary>The material of the free box for players of a rank.</summary>
    public MaterialEnum getTypeReward(int level) =>
        level <= Wood.level ? MaterialEnum.wood
        : level > iron.level ? MaterialEnum.steel
        : MaterialEnum.iron;

    /// <summary>Draws the content of a box.</summary>
    /// <param name="material">The box's material.</param>
    /// <param name="count">The number of rewards to draw. Each is drawn for itself, so the same one may come twice.</param>
    /// <param name="playerLevel">The player's rank. Items and vehicles that are chosen at random don't need a higher one.</param>
    public Reward[] getRewards(MaterialEnum material, int count, int playerLevel)
    {
        var table = TableOf(material);
        var sum = table.Sum(static entry => entry.weight);
        var drawn = new Reward[count];
        for (var i = 0; i < count; i++)
            drawn[i] = Decide(table.WeightedSelection(sum, static entry => entry.weight).reward, playerLevel);
        return drawn;
    }

    private DailyReward[] TableOf(MaterialEnum material) => material switch
    {
        MaterialEnum.wood => Wood.dailyReward,
        MaterialEnum.iron => iron.dailyReward,
        MaterialEnum.steel => steel.dailyReward,
        _ => [],
    };

    /// <summary>Chooses the item or vehicle at random if the table doesn't name it.</summary>
    private static Reward Decide(Reward reward, int level)
    {
        if (reward.Id.Length > 0 || reward.type == RewardType.None)
            return reward;
        var id = reward.type switch
        {
            RewardType.Bonus => GameConsts.k_GOLD_ID,
            RewardType.Consumable => Draw(UpgradeLibrary.ConsumableList.GetCandidates(
                level, Mine(static data => data.GetMyConsumableItems()))),
            RewardType.NonConsumable =>
                Draw(UpgradeLibrary.nonConsumableList.GetCandidates(
                    level, Mine(static data => data.GetMyNonConsumableItems()), k_Equipment)),
            RewardType.Decal => Draw(UpgradeLibrary.DecalList.GetCandidates(level, [])),
            RewardType.Skin => Draw(UpgradeLibrary.skinList.GetCandidates(level, [])),
            _ => TankLibrary.GetRandomVehicle(level).id,
        };
        if (id.Length > 0)
            return reward with { Id = id };
        Log.Warning($"No {reward.type} is offered at rank {level}, so the box holds coins.");
        return new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, k_Consolation);
    }

    private static string Draw<T>(List<T> candidates) where T : ItemUpgradeBase =>
        candidates.Count == 0 ? "" : RandomSource.Shared.Pick(candidates).itemName;

    private static IReadOnlyList<IItemUpgrade> Mine<T>(Func<PlayerDataManager, List<T>> get) where T : class, IItemUpgrade =>
        PlayerDataManager.Instance is { } data ? get(data) : [];
}
