using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Profile;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Makes the templates of levels' rules.</summary>
internal static class LevelRules
{
    /// <summary>How many times the player's vehicle may return in each level.</summary>
    private const sbyte Lives = 5;

    /// <param name="name">The name by which "singleplayer.json" refers to the rules.</param>
    /// <param name="objectives">
    /// Makes new objectives. Each gives a star, and the first one decides whether the level is won.
    /// </param>
    public static Template Make(string name, Func<Objective[]> objectives) => new(name, rules =>
    {
        var all = objectives();
        all[0].isPrimaryObjective = true;
        foreach (var objective in all)
            rules.Add(objective);
        rules.Add(new SinglePlayerRulesProcessor { m_Objectives = all, m_lives = Lives });
    });

    /// <summary>Makes the objective that gives a star to a player who wins the level in time.</summary>
    public static TimedFailure InTime(float seconds, ushort coins) => new()
    {
        m_Timer = seconds,
        m_ObjectiveDescriptionText = "TimedFailure.WinWithin",
        m_ObjectiveSummaryText = "TimedFailure.WinWithin",
        reward = Coins(coins),
    };

    public static Reward Coins(ushort count) => new(RewardType.Bonus, GameConsts.k_GOLD_ID, count);
}
