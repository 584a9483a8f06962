using Ironvale.Match.Objectives;
using Ironvale.Profile;

namespace Ironvale.Match.Rules;

/// <summary>
/// Pays for a won level when it ends. The level itself pays for each victory, each star once, and the map when its last star is
/// won.
/// </summary>
public sealed partial class SinglePlayerRulesProcessor
{
    /// <summary>
    /// What the player got for the last play, with the shares of active boosters. The coins of the round aren't included.
    /// </summary>
    public List<Reward> Prizes { get; private set; } = [];

    /// <summary>Whether the last play won the last star that was missing.</summary>
    public bool HasCompletedStars { get; private set; }

    /// <summary>Whether the objective has paid for the last play.</summary>
    public bool Pays(Objective objective) => hasWinner && objective is { CanPay: true, lockState: not LockState.Locked };

    /// <summary>
    /// Gives the player the rewards of this play, and saves them together with the objectives. Otherwise a player who ends the
    /// program then could earn the rewards again.
    /// </summary>
    public void Settle()
    {
        Prizes = [];
        var stars = m_Objectives.Skip(1).ToList();
        HasCompletedStars = hasWinner && stars.TrueForAll(static star => star.lockState != LockState.Locked)
            && stars.Exists(static star => star.lockState == LockState.NewlyUnlocked);
        if (!hasWinner || GameSettings.Instance?.map is not { } map)
            return;
        var id = "BonusLevel_" + map.itemId;
        var due = new List<(Reward Reward, string Id)>();
        foreach (var (i, objective) in m_Objectives.Index())
        {
            if (Pays(objective))
                due.Add((objective.reward, i == 0 ? id : $"{id}_objective_{i}"));
        }
        if (HasCompletedStars)
            due.AddRange(map.reward.Select((reward, i) => (reward, $"{id}_mapReward_{i}")));
        Prizes = [.. due.Select(static one => DailyRewards.WithBoosters(DailyRewards.AsGiven(one.Reward)))];
        foreach (var (reward, transactionId) in due)
            Give(reward, transactionId);
        SaveObjectives();
    }

    private static void Give(Reward reward, string transactionId)
    {
        if (reward.type != RewardType.None)
            DailyRewards.SaveReward(
                reward, GameConsts.k_souceBonusLevel,
                reward.Id.EndsWith("_BOX", StringComparison.Ordinal) ? transactionId : "", autoSave: false);
    }
}
