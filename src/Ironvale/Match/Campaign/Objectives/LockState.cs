namespace Ironvale.Match.Objectives;

/// <summary>The state of an objective.</summary>
public enum LockState
{
    Locked = 0,

    /// <summary>Achieved in an earlier play of the level. It stays so.</summary>
    PreviouslyUnlocked = 1,

    /// <summary>Achieved in this play; for things that must not happen, also: not failed yet.</summary>
    NewlyUnlocked = 2,
}
