namespace Ironvale.Match.Objectives;

/// <summary>The state of an objective.</summary>
public enum LockState
{
    Locked = 0,

    /// <summary>Achieved in an earlier play of the level. It stays so.</summary>
    PreviouslyUnlocked = 1,

    /// <summary>
    /// Achieved in this play. An objective about something that must not happen has this state until it happens.
    /// </summary>
    NewlyUnlocked = 2,
}
