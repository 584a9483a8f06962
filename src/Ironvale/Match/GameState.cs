namespace Ironvale.Match;

/// <summary>Where a match stands. The numbers travel.</summary>
public enum GameState
{
    Inactive = 0,

    /// <summary>Some time passes, then the match's next state begins.</summary>
    TimedTransition = 1,

    /// <summary>Waits for all clients.</summary>
    StartUp = 2,

    Preplay = 3,

    /// <summary>A lost mission goes on.</summary>
    Continue = 4,

    Preround = 5,
    Playing = 6,
    RoundEnd = 7,
    EndGame = 8,
    PostGame = 9,

    /// <summary>One side has no players left.</summary>
    EveryoneBailed = 10,
}
