namespace Ironvale.Profile;

/// <summary>Something that a player gets.</summary>
/// <param name="type">What it is.</param>
/// <param name="Id">Names the bonus, the item or the vehicle. In the table of a box it may be empty: then chance decides.</param>
/// <param name="count">How many coins or boxes.</param>
public sealed record Reward(RewardType type, string Id = "", ushort count = 0);
