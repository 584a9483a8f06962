namespace Ironvale.Profile;

/// <summary>A reward for a player.</summary>
/// <param name="type">The kind of reward.</param>
/// <param name="Id">
/// The id of the bonus, item or vehicle. Among the possible contents of a reward box it may be empty: then an item or vehicle is
/// chosen at random, and a bonus is coins.
/// </param>
/// <param name="count">The number of coins or boxes.</param>
public sealed record Reward(RewardType type, string Id = "", ushort count = 0);
