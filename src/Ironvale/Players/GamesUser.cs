namespace Ironvale.Players;

/// <param name="Id">The id of the player's account, profile and scores, the same on every device.</param>
/// <param name="Name">The name that other players see; empty while only one device knows the account.</param>
public sealed record GamesUser(string Id, string Name);
