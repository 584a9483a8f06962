namespace Ironvale.Online.Names;

/// <summary>The codes of the messages about who may use which name.</summary>
public static class NamesOpCodes
{
    /// <summary>
    /// To the master server, over the connection on which the player is signed in: the id of the connection that the same device
    /// uses for lobbies and games.
    /// </summary>
    public const short Claim = 120;

    /// <summary>From the master server: the name that the player wanted, and the one that other players see instead.</summary>
    public const short Renamed = 121;
}
