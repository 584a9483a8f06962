namespace Ironvale.Match.Objectives;

/// <summary>What has become of an objective.</summary>
public enum LockState
{
    Locked = 0,

    /// <summary>Achieved in an earlier play of the level, for good.</summary>
    PreviouslyUnlocked = 1,

    /// <summary>Achieved in this play, or not yet failed.</summary>
    NewlyUnlocked = 2,
}
