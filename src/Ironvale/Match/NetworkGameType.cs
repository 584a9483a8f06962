namespace Ironvale.Match;

/// <summary>
/// The kind of game that this process plays. All multiplayer matches are set up as <see cref="Matchmaking"/>, none as
/// <see cref="Direct"/>.
/// </summary>
public enum NetworkGameType { Matchmaking, Direct, Singleplayer, Tutorial }
