namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The rules of a lobby. They are set when it is created.</summary>
public sealed class LobbyConfig
{
    public bool EnableTeamSwitching { get; set; } = true;

    /// <summary>
    /// Whether the members can prepare another game after a game or a failed start. If false, the lobby keeps the state in which
    /// its game has ended.
    /// </summary>
    public bool PlayAgainEnabled { get; set; } = true;

    /// <summary>
    /// Tells clients whether to show which members are ready. The game's own client ignores it. The lobby records which members
    /// are ready in any case.
    /// </summary>
    public bool EnableReadySystem { get; set; } = true;

    public bool AllowJoiningWhenGameIsLive { get; set; } = true;

    /// <summary>Whether only one member, the game master, can start the game and change the lobby's properties.</summary>
    public bool EnableGameMasters { get; set; } = true;

    public bool StartGameWhenAllReady { get; set; }

    public bool EnableManualStart { get; set; } = true;

    public bool KeepAliveWithZeroPlayers { get; set; }

    /// <summary>
    /// Seconds for which the lobby exists after its last member has left; with 0 it ends immediately. Without effect if
    /// <see cref="KeepAliveWithZeroPlayers"/> is true.
    /// </summary>
    public uint DelayDestroyWithZeroPlayers { get; set; }

    public bool AllowPlayersChangeLobbyProperties { get; set; } = true;
}
