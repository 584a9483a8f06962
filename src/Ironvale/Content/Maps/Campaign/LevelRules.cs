using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Profile;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Makes the rules of a level.</summary>
internal static class LevelRules
{
    /// <param name="name">What "singleplayer.json" calls them.</param>
    /// <param name="lives">How often the player's vehicle may come back.</param>
    /// <param name="objectives">Makes them anew: the first decides the level, the others are stars.</param>
    public static Template Make(string name, sbyte lives, Func<Objective[]> objectives) => new(name, rules =>
    {
        var all = objectives();
        all[0].isPrimaryObjective = true;
        foreach (var objective in all)
            rules.Add(objective);
        rules.Add(new SinglePlayerRulesProcessor { m_Objectives = all, m_lives = lives });
    });

    public static Reward Coins(ushort count) => new(RewardType.Bonus, GameConsts.k_GOLD_ID, count);
}
