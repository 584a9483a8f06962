namespace Ironvale.Content.Maps.Campaign;

/// <summary>What the destruction of an enemy means for a level. All but helpers are marked by arrows.</summary>
public enum Role
{
    /// <summary>Counts only for stars, and only if the player destroys it.</summary>
    Helper,

    /// <summary>A target of its stage, a part of the level. It counts whatever destroys it.</summary>
    StageTarget,

    /// <summary>A target of the level. It counts whatever destroys it.</summary>
    Target,

    Boss,
}
