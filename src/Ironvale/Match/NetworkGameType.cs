namespace Ironvale.Match;

/// <summary>What kind of game this process plays. Every multiplayer set-up uses <see cref="Matchmaking"/>.</summary>
public enum NetworkGameType { Matchmaking, Direct, Singleplayer, Tutorial }
