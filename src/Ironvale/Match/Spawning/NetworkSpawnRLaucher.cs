/*
 * Gives each launcher that the inherited Spawn places at a child point its search layers and
 * health, before NetServer.Spawn shows it to clients.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;

namespace Ironvale.Match;

/// <summary>Places rocket launchers.</summary>
public sealed class NetworkSpawnRLaucher : NetworkSpawnPrefabInChield
{
    public float m_StartingHealth { get; set; } = 100;

    /// <summary>The layers that the launchers search for enemies.</summary>
    public int m_objectLayerMask { get; set; } = 1 << GameLayers.Vehicles | 1 << GameLayers.Players | 1 << GameLayers.Terrorist;

    protected override void InternalOnSpawn(SceneObject what)
    {
        Enemies.Set(what.Require<TurretRenderBase>().behaviorTree, m_objectLayerMask);
        var health = what.Require<HealthCustom>();
        health.startingHealth = health.currentHealth = m_StartingHealth;
        // Comes last because it raises onSpawn, so listeners get a launcher whose layers and
        // health are set.
        base.InternalOnSpawn(what);
    }
}
