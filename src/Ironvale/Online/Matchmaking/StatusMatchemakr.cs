namespace Ironvale.Online.Matchmaking;

/// <summary>How far a quick match has come.</summary>
public enum StatusMatchemakr
{
    FailedToStart = -1,

    /// <summary>Waiting for more players.</summary>
    Preparations = 0,

    /// <summary>Every machine is busy, and another one is being rented.</summary>
    AllocResources = 1,

    StartingGameServer = 2,
    GameInProgress = 3,
}
