using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Moves the unit between random places within its area until it sees or hears an enemy. Then the task succeeds. It takes the
/// first enemy that it notices; another task, <see cref="CanSeeEnemy"/>, finds the nearest one.
/// </summary>
public sealed partial class SearchEnemy : NavigationTask
{
    /// <summary>The distance to each next place in metres.</summary>
    public Shared<float> wanderDistance = 10;

    /// <summary>How much the direction changes: 0 goes straight on, large values allow any direction.</summary>
    public Shared<float> wanderRate = 1;

    /// <summary>The full angle of the field of view, in degrees.</summary>
    public Shared<float> fieldOfViewAngle = 90;

    /// <summary>The range of view in metres.</summary>
    public Shared<float> viewDistance = 30;

    public Shared<bool> senseAudio = true;

    /// <summary>The range of hearing in metres.</summary>
    public Shared<float> hearingRadius = 30;

    /// <summary>The position of the unit's eye, relative to the unit.</summary>
    public Shared<Vector3> offset = Vector3.Zero;

    /// <summary>The point on an enemy to look at, relative to the enemy.</summary>
    public Shared<Vector3> targetOffset = Vector3.Zero;

    /// <summary>Further layers of enemies, besides <see cref="objectLayerMask"/>.</summary>
    public Shared<int> externalLayerMask = 0;

    /// <summary>How loud a sound must be to be heard, from 0 to 1.</summary>
    public Shared<float> audibilityThreshold = 0.05f;

    /// <summary>Receives the enemy that was noticed.</summary>
    public Shared<SceneObject>? returnedObject;

    /// <summary>
    /// The area in which the unit may move, seen from above; empty for anywhere. The task fails when it finds no place to go to
    /// in this area.
    /// </summary>
    public Shared<Rect> MaxBound = default(Rect);

    /// <summary>Seconds without progress after which the unit is stuck if there is a wall in front of it.</summary>
    public Shared<float> TimeCheckArrestede = 1.5f;

    /// <summary>Seconds without progress after which the unit is stuck wherever it is.</summary>
    public Shared<float> MaxStopedTime = 7;

    /// <summary>The distance in metres that counts as progress.</summary>
    public Shared<float> DistanceForArrestede = 0.5f;

    public Shared<SceneObject>[] ignoreTargets = [];

    /// <summary>Layers that don't block the view.</summary>
    public int ignoreLayerMask = 1 << GameLayers.IgnoreRaycast;

    /// <summary>
    /// The layers on which enemies are searched. If this and <see cref="externalLayerMask"/> are 0, all layers are.
    /// </summary>
    public int objectLayerMask;

    /// <summary>Seconds between two searches for enemies.</summary>
    private const float k_Blink = 0.15f;

    private readonly KvoNavMesh m_KvoNavMesh = new();
    private double m_noticedAt;

    protected override void OnWake()
    {
        base.OnWake();
        m_KvoNavMesh.OnAwake(Object);
    }

    protected override void OnStart()
    {
        if (Agent is { IsRunning: true, IsOnMesh: false } && !ReturnToMesh())
            return;
        base.OnStart();
        m_noticedAt = double.NegativeInfinity;
        GoTo(FindTarget());
        m_KvoNavMesh.TimeCheckArrestede = TimeCheckArrestede.Value;
        m_KvoNavMesh.MaxStopedTime = MaxStopedTime.Value;
        m_KvoNavMesh.DistanceForArrestede = DistanceForArrestede.Value;
        m_KvoNavMesh.OnStart();
    }

    protected override TaskResult OnTick()
    {
        if (!CanMove)
            return TaskResult.Failure;
        if (HasArrived() || Agent!.RemainingDistance < Agent.Radius || m_KvoNavMesh.IsArrested())
        {
            var target = FindTarget();
            if (!IsWithinBounds(target))
                return TaskResult.Failure;
            GoTo(target);
        }
        if (!Clock.HasPassed(m_noticedAt, k_Blink))
            return TaskResult.Running;
        m_noticedAt = Clock.GameTime;
        var noticed = Notice();
        returnedObject?.Value = noticed!;
        return noticed is null ? TaskResult.Running : TaskResult.Success;
    }

    private SceneObject? Notice()
    {
        var layers = objectLayerMask | externalLayerMask.Value;
        foreach (var entity in GameManager.s_EntityInPlay)
        {
            if (entity == Object || ignoreTargets.Holds(entity)
                || (layers != 0 && !Layers.Contains(layers, entity.Layer)))
                continue;
            var distance = Vector3.Distance(entity.Position, Object.Position);
            if ((distance > viewDistance.Value && distance > hearingRadius.Value) || !GameManager.AreEnemies(Object, entity)
                || !IsWorthIt(entity))
                continue;
            if (distance <= viewDistance.Value && Senses.CanSee(
                Object, offset.Value, fieldOfViewAngle.Value, viewDistance.Value, entity, targetOffset.Value, ignoreLayerMask))
                return entity;
            if (senseAudio.Value && distance <= hearingRadius.Value
                && Senses.CanHear(Object.Position, entity, audibilityThreshold.Value))
                return entity;
        }
        return null;
    }

    /// <summary>
    /// Whether the unit may notice an object. Explosions and other effects are ignored, since they have no health, and so are
    /// tanks that have just entered the battle. Dead units only count if externalLayerMask contains their layer, as it does
    /// when the searching unit is a zombie.
    /// </summary>
    private bool IsWorthIt(SceneObject entity) => entity.Get<IHealth>() is { } health
        && (!health.IsDeath() || Layers.Contains(externalLayerMask.Value, entity.Layer))
        && !SpawnProtection.Covers(entity);

    /// <summary>
    /// Puts the unit back onto the navigation mesh. If there is no mesh near, the unit is destroyed, since it could never move
    /// again.
    /// </summary>
    private bool ReturnToMesh()
    {
        var place = Vector3.Zero;
        if (!KVONavMeshUtil.GetRandomPosition(
            min: 1, max: 1.5f, Object.Position, ref place, destination: null, sampleDistance: 3, isValid: null, m_NavMeshPath))
        {
            Object.Get<IHealth>()?.TakeDamage(float.MaxValue, null, Weapon.none);
            return false;
        }
        Agent!.Enabled = false;
        Object.Position = place;
        Agent.Enabled = true;
        return true;
    }
}
