namespace Ironvale.Match;

/// <summary>
/// What destroyed the player's tank. The text with the key "LevelEndPlayer.by" and the value's name gives advice.
/// </summary>
public enum LossCause
{
    Tank,
    Soldier,
    Mine,

    /// <summary>A gun stand or rocket launcher.</summary>
    GunPost,

    Helicopter,

    /// <summary>Fire, including that of barrels and fuel lorries.</summary>
    Fire,
}
