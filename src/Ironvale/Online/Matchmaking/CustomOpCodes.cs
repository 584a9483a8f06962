namespace Ironvale.Online.Matchmaking;

/// <summary>The game's own questions to the master and what it tells unasked. The framework's numbers begin at 32,000.</summary>
public static class CustomOpCodes
{
    public const short RequestMatchmakerGame = 1;
    public const short CancelMatchmakerGame = 2;

    /// <summary>From the master: 16 bytes with the match's id.</summary>
    public const short MatchmakerGameReady = 3;

    public const short MatchmakerGetRoomAccess = 4;
    public const short ProfileSetMyClientData = 5;
    public const short GetSpawnDetails = 6;

    /// <summary>From the master: how far a quick match has come.</summary>
    public const short MatchmakerStatus = 7;

    /// <summary>Regions with semicolons between, a little before a quick match is asked for. There is no answer.</summary>
    public const short PreInitMatch = 8;

    public const short GetMasterDetails = 9;
}
