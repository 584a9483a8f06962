namespace Ironvale.Match;

/// <summary>What destroyed the player. The text "LevelEndPlayer.by" and its name has the advice.</summary>
public enum LossCause
{
    Tank,
    Soldier,
    Mine,

    /// <summary>Gun stands and launchers.</summary>
    GunPost,

    Helicopter,

    /// <summary>Barrels and fuel lorries too.</summary>
    Fire,
}
