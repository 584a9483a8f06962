using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>Finds the nearest living enemy that the unit sees, those of preferred layers first.</summary>
public sealed class CanSeeEnemy : ConditionTask
{
    /// <summary>When set, only this one is looked for, dead or alive.</summary>
    public Shared<SceneObject>? targetObject;

    /// <summary>Degrees.</summary>
    public Shared<float> fieldOfViewAngle = 90;

    /// <summary>Metres.</summary>
    public Shared<float> viewDistance = 1000;

    /// <summary>The unit's eye.</summary>
    public Shared<Vector3> offset = Vector3.Zero;

    /// <summary>Where on the enemy to look.</summary>
    public Shared<Vector3> targetOffset = Vector3.Zero;

    /// <summary>Gets the enemy, or nothing.</summary>
    public Shared<SceneObject>? returnedObject;

    public Shared<SceneObject>[] ignoreTargets = [];

    /// <summary>The layers of enemies that count; none for all.</summary>
    public int objectLayerMask;

    /// <summary>Layers that one looks through.</summary>
    public int ignoreLayerMask = 1 << GameLayers.IgnoreRaycast;

    /// <summary>Whether only enemies count at whom the unit's gun has a free line of fire.</summary>
    public Shared<bool> ForFire = false;

    /// <summary>Masks: enemies of the first are preferred to those of the second, and so on; others don't count.</summary>
    public int[] PrioritAtck = [];

    private readonly List<(float Distance, int Order, SceneObject Entity)> m_near = [];

    protected override TaskResult OnTick()
    {
        var found = targetObject?.Value.Alive() is { } only ? Sees(only) ? only : null : FindByPriority();
        returnedObject?.Value = found!;
        return found is null ? TaskResult.Failure : TaskResult.Success;
    }

    private SceneObject? FindByPriority()
    {
        if (PrioritAtck.Length == 0)
            return FindNearest(0);
        foreach (var mask in PrioritAtck)
        {
            if (FindNearest(mask) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The nearest are looked for first, since a look costs more than all the rest.</summary>
    private SceneObject? FindNearest(int priority)
    {
        m_near.Clear();
        var range = viewDistance.Value * viewDistance.Value;
        var place = Object.Position;
        var entities = GameManager.s_EntityInPlay;
        for (var i = 0; i < entities.Count; i++)
        {
            var entity = entities[i];
            var distance = Vector3.DistanceSquared(entity.Position, place);
            if (distance <= range && IsEnemy(entity, priority))
                m_near.Add((distance, -i, entity));
        }
        m_near.Sort(static (a, b) => a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : a.Order.CompareTo(b.Order));
        foreach (var (_, _, entity) in m_near)
        {
            if (Sees(entity))
                return entity;
        }
        return null;
    }

    private bool IsEnemy(SceneObject entity, int priority) =>
        entity != Object
        && (objectLayerMask == 0 || Layers.Contains(objectLayerMask, entity.Layer))
        && (priority == 0 || Layers.Contains(priority, entity.Layer))
        && !ignoreTargets.Holds(entity)
        // Flashes and blasts are listed too.
        && entity.Get<IHealth>()?.IsDeath() == false
        && GameManager.AreEnemies(Object, entity)
        // A gun that nobody mans harms nobody.
        && entity.Get<IAttachedWeapon>()?.InUse != false
        && !SpawnProtection.Covers(entity)
        && !Beginners.IsTaken(entity, by: Object);

    private bool Sees(SceneObject target) =>
        Senses.CanSee(
            Object, offset.Value, fieldOfViewAngle.Value, viewDistance.Value, target, targetOffset.Value, ignoreLayerMask)
        && (!ForFire.Value || Object.Get<AutoFire>()?.shooting?.lineOfFire.IsFree(target) != false);
}
