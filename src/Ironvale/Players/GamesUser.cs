namespace Ironvale.Players;

/// <param name="Id">The player's id, the same on every device.</param>
/// <param name="Name">The name that other players see.</param>
public sealed record GamesUser(string Id, string Name);
