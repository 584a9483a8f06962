using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>Finds the nearest living enemy that the unit sees. Enemies on preferred layers come first.</summary>
public sealed class CanSeeEnemy : ConditionTask
{
    /// <summary>While this object exists, the task looks for it alone, even if it is a wreck.</summary>
    public Shared<SceneObject>? targetObject;

    /// <summary>The angle of view in degrees, from one side to the other.</summary>
    public Shared<float> fieldOfViewAngle = 90;

    /// <summary>The range of view in metres.</summary>
    public Shared<float> viewDistance = 1000;

    /// <summary>The position of the unit's eye, relative to the unit.</summary>
    public Shared<Vector3> offset = Vector3.Zero;

    /// <summary>The point on the enemy to look at, relative to the enemy.</summary>
    public Shared<Vector3> targetOffset = Vector3.Zero;

    /// <summary>Receives the enemy that was found, or null.</summary>
    public Shared<SceneObject>? returnedObject;

    public Shared<SceneObject>[] ignoreTargets = [];

    /// <summary>The layers on which enemies are searched; 0 for all.</summary>
    public int objectLayerMask;

    /// <summary>Layers that don't block the view.</summary>
    public int ignoreLayerMask = 1 << GameLayers.IgnoreRaycast;

    /// <summary>
    /// Whether the task ignores enemies to which the unit's gun has no free line of fire. The gun's range doesn't matter.
    /// </summary>
    public Shared<bool> ForFire = false;

    /// <summary>
    /// Layer masks in order of preference. Enemies on other layers are ignored; an empty list has no preference.
    /// </summary>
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

    /// <summary>
    /// Finds the nearest visible enemy. The candidates are sorted first, because testing whether one is visible is expensive.
    /// </summary>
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
        // Explosions and other effects are in the list too, but have no health.
        && entity.Get<IHealth>()?.IsDeath() == false
        && GameManager.AreEnemies(Object, entity)
        // A mounted gun that waits for a soldier doesn't count as an enemy.
        && entity.Get<IAttachedWeapon>()?.InUse != false
        && !SpawnProtection.Covers(entity)
        && !Beginners.IsTaken(entity, by: Object);

    private bool Sees(SceneObject target) =>
        Senses.CanSee(
            Object, offset.Value, fieldOfViewAngle.Value, viewDistance.Value, target, targetOffset.Value, ignoreLayerMask,
            friend: Object.Get<IOwner>()?.owner)
        && (!ForFire.Value || Object.Get<AutoFire>()?.shooting?.lineOfFire.IsFree(target) != false);
}
