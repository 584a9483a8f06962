using System.ComponentModel.DataAnnotations;

namespace Ironvale.Profile;

/// <summary>One possible content of a reward box.</summary>
/// <param name="reward">The reward that the player gets.</param>
/// <param name="weight">The probability relative to the other entries; 0 for never.</param>
public sealed record DailyReward(Reward reward, [Range(0, 1000)] int weight);
