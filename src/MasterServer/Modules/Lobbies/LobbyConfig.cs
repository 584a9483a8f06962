namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>The rules of one lobby. Its factory makes them.</summary>
public sealed class LobbyConfig
{
    public bool EnableTeamSwitching { get; set; } = true;

    /// <summary>Whether the lobby goes back to its preparations after a game or a failed start, instead of ending.</summary>
    public bool PlayAgainEnabled { get; set; } = true;

    /// <summary>Whether clients show it; the lobby keeps the flags in any case.</summary>
    public bool EnableReadySystem { get; set; } = true;

    public bool AllowJoiningWhenGameIsLive { get; set; } = true;

    /// <summary>Whether one member alone may start the game and change the lobby's properties.</summary>
    public bool EnableGameMasters { get; set; } = true;

    public bool StartGameWhenAllReady { get; set; }

    public bool EnableManualStart { get; set; } = true;

    public bool KeepAliveWithZeroPlayers { get; set; }

    /// <summary>Seconds of game time that an empty lobby waits; 0 ends it at once.</summary>
    public uint DelayDestroyWithZeroPlayers { get; set; }

    public bool AllowPlayersChangeLobbyProperties { get; set; } = true;
}
