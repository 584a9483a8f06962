using System.ComponentModel.DataAnnotations;

namespace Ironvale.Profile;

/// <summary>What may lie in a box.</summary>
/// <param name="reward">What the player gets.</param>
/// <param name="weight">How often, compared with the others; 0 for never.</param>
public sealed record DailyReward(Reward reward, [Range(0, 1000)] int weight);
