namespace Ironvale.Match;

/// <summary>
/// What destroyed the player's tank. For each value there is a text with advice, whose key is "LevelEndPlayer.by" followed by the
/// value's name, such as "LevelEndPlayer.byTank".
/// </summary>
public enum LossCause
{
    /// <summary>A tank, and everything that has no value of its own, such as a jet, a train or deep water.</summary>
    Tank,

    Soldier,
    Mine,

    /// <summary>A gun stand or rocket launcher.</summary>
    GunPost,

    Helicopter,

    /// <summary>Fire, including that of barrels and fuel lorries.</summary>
    Fire,
}
