namespace Ironvale.Combat.Weapons;

public enum trajectoryType
{
    /// <summary>Flies like a thrown object.</summary>
    Oblique = 0,

    /// <summary>Turns towards its target.</summary>
    TreekTarget = 1,
}
