namespace Ironvale.Match.Objectives;

/// <summary>The state of an objective.</summary>
public enum LockState
{
    Locked = 0,

    /// <summary>The profile had the objective as achieved when the level was loaded. This state never changes.</summary>
    PreviouslyUnlocked = 1,

    /// <summary>
    /// Achieved in this play. An objective about something that must not happen has this state until it happens.
    /// </summary>
    NewlyUnlocked = 2,
}
