namespace Ironvale.Match;

/// <summary>The kind of game that this process plays.</summary>
public enum NetworkGameType { Matchmaking, Direct, Singleplayer, Tutorial }
