namespace Ironvale.Combat.Weapons;

public enum trajectoryType
{
    /// <summary>Falls as thrown things do.</summary>
    Oblique = 0,

    /// <summary>Turns towards its target.</summary>
    TreekTarget = 1,
}
