namespace Ironvale.Match;

/// <summary>The states of a match. The numbers are sent in messages.</summary>
public enum GameState
{
    Inactive = 0,

    /// <summary>Waits for some seconds. Which state follows is decided when the wait begins.</summary>
    TimedTransition = 1,

    /// <summary>Waits for the clients to become ready.</summary>
    StartUp = 2,

    Preplay = 3,

    /// <summary>Continues a lost mission.</summary>
    Continue = 4,

    Preround = 5,
    Playing = 6,
    RoundEnd = 7,
    EndGame = 8,
    PostGame = 9,

    /// <summary>Only one side has tanks left.</summary>
    EveryoneBailed = 10,
}
