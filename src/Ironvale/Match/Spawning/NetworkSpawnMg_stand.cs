using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;

namespace Ironvale.Match;

/// <summary>Places machine guns that soldiers can man.</summary>
public sealed class NetworkSpawnMg_stand : NetworkSpawnPrefabInChield
{
    /// <summary>How far the guns can turn to each side, in degrees; 180 or more for all directions.</summary>
    public float m_MaxRotation { get; set; } = 360;

    public float m_StartingHealth { get; set; } = 100;

    protected override void InternalOnSpawn(SceneObject what)
    {
        what.Require<mg_stand>().maxRotation = m_MaxRotation;
        var health = what.Require<HealthCustom>();
        health.startingHealth = health.currentHealth = m_StartingHealth;
        base.InternalOnSpawn(what);
    }
}
