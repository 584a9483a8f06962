namespace Ironvale.Match;

/// <summary>
/// What destroyed the player's tank. For each value there is a text with advice, whose key is "LevelEndPlayer.by" followed by the
/// value's name, such as "LevelEndPlayer.byTank".
/// </summary>
public enum LossCause
{
    /// <summary>A tank, and everything that has no value of its own, such as a jet.</summary>
    Tank,

    /// <summary>Deep water, broken ice or a train.</summary>
    Accident,

    Soldier,
    Mine,

    /// <summary>A gun stand or rocket launcher.</summary>
    GunPost,

    Helicopter,

    /// <summary>Fire, including that of barrels and fuel lorries.</summary>
    Fire,
}
