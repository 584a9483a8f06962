namespace Ironvale.Online.Matchmaking;

/// <summary>
/// The codes of the game's own messages to and from the master server. The master server's general messages begin at 32,000.
/// </summary>
public static class CustomOpCodes
{
    public const short RequestMatchmakerGame = 1;
    public const short CancelMatchmakerGame = 2;

    /// <summary>From the master server: a match is ready. The content is the 16 bytes of its id.</summary>
    public const short MatchmakerGameReady = 3;

    public const short MatchmakerGetRoomAccess = 4;
    public const short ProfileSetMyClientData = 5;
    public const short GetSpawnDetails = 6;

    /// <summary>From the master server, to players who wait for a quick match: the state of its preparation.</summary>
    public const short MatchmakerStatus = 7;

    /// <summary>
    /// To the master server: the regions, separated by semicolons, of a quick match that will be requested soon. There is no
    /// answer.
    /// </summary>
    public const short PreInitMatch = 8;

    public const short GetMasterDetails = 9;
}
