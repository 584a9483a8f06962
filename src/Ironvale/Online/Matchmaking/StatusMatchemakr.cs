namespace Ironvale.Online.Matchmaking;

/// <summary>The state of a quick match.</summary>
public enum StatusMatchemakr
{
    FailedToStart = -1,

    /// <summary>The players wait for others.</summary>
    Preparations = 0,

    /// <summary>No machine can start another game server now, so one is being rented.</summary>
    AllocResources = 1,

    StartingGameServer = 2,
    GameInProgress = 3,
}
