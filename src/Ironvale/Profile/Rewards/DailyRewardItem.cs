using System.ComponentModel.DataAnnotations;

namespace Ironvale.Profile;

/// <summary>The definition of the reward boxes of one material, such as wood.</summary>
/// <param name="level">The highest rank whose players get these boxes.</param>
/// <param name="dailyReward">The possible contents.</param>
public sealed record DailyRewardItem(int level, [MinLength(1)] DailyReward[] dailyReward);
