namespace Ironvale.Players;

/// <param name="Name">The name of the slot.</param>
/// <param name="Description">A description for the player.</param>
/// <param name="PlayedTime">The time played so far. Of two versions, the one with the longer time is kept.</param>
/// <param name="Data">The game's data.</param>
/// <param name="Cover">A PNG picture that shows the player which game it is, or null.</param>
public sealed record SavedGame(string Name, string Description, TimeSpan PlayedTime, byte[] Data, byte[]? Cover = null);
