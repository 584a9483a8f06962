using System.ComponentModel.DataAnnotations;

namespace Ironvale.Profile;

/// <summary>The boxes of one material.</summary>
/// <param name="level">The last rank whose players earn them.</param>
/// <param name="dailyReward">What may lie in them.</param>
public sealed record DailyRewardItem(int level, [MinLength(1)] DailyReward[] dailyReward);
