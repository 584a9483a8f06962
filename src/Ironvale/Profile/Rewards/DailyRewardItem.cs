using System.ComponentModel.DataAnnotations;

namespace Ironvale.Profile;

/// <summary>The definition of the reward boxes of one material, such as wood.</summary>
/// <param name="level">
/// The highest rank at which free boxes are of this material. It has no effect for steel, the material at all ranks above those
/// of the others.
/// </param>
/// <param name="dailyReward">The possible contents.</param>
public sealed record DailyRewardItem(int level, [MinLength(1)] DailyReward[] dailyReward);
