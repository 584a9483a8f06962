using Ironvale.Combat.Vehicles;

namespace Ironvale.Match;

/// <summary>Places helicopters that take off by themselves and then patrol in search of enemies.</summary>
public sealed class NetworkSpawnHeliAttack : NetworkSpawnPrefabInChield
{
    /// <summary>The object whose children are the points of the patrol.</summary>
    public SceneObject? m_PatrolPoints { get; set; }

    public SceneObject? m_BasePosition { get; set; }

    /// <summary>The layers that the helicopters search for enemies.</summary>
    public int m_objectLayerMask { get; set; } = Enemies.All;

    protected override void InternalOnSpawn(SceneObject what)
    {
        var heli = what.Require<Heli>();
        if (m_PatrolPoints is { } round && heli.behaviorTree is { } tree)
        {
            tree.Set(GameConsts.c_Behavior_BasePosition, m_BasePosition);
            tree.Set(GameConsts.c_Behavior_WayPoints, round.Children.ToList());
            Enemies.Set(tree, m_objectLayerMask);
        }
        heli.autoStartBehaviorTree = true;
        base.InternalOnSpawn(what);
    }
}
