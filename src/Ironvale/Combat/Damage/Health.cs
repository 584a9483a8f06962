namespace Ironvale.Combat.Damage;

/// <summary>The health of a vehicle: with a bar above it, smoke when it is badly damaged and an explosion at its death.</summary>
public sealed partial class Health : HealthCustom
{
    /// <summary>Where smoke comes out; the vehicle itself unless its look says otherwise.</summary>
    [NotAuthored] public SceneObject? smokePos { get; set; }

    /// <summary>Plays when it dies.</summary>
    public Template? m_ExplosionPrefab { get; set; }

    public Template? m_PrefabHealthBar { get; set; }
}
