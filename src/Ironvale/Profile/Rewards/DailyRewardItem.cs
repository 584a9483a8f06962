using System.ComponentModel.DataAnnotations;

namespace Ironvale.Profile;

/// <summary>The definition of the reward boxes of one material, such as wood.</summary>
/// <param name="level">
/// The highest rank whose players get these boxes. It has no effect for steel boxes, which all players above the ranks of the
/// other materials get.
/// </param>
/// <param name="dailyReward">The possible contents.</param>
public sealed record DailyRewardItem(int level, [MinLength(1)] DailyReward[] dailyReward);
