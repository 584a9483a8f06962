/*
 * Lengthens the agent's stopping distance by the target's smallest half size while the task runs,
 * and also accepts arrival by distance to the colliders' surface. OnStart stores the agent's own
 * distance and collects the colliders, HasArrived works with what OnStart prepared, and OnEnd puts
 * the stored distance back.
 */
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Moves the unit to an object and stops close to the object's surface, whatever its size. Fails without a target.
/// </summary>
public sealed class KvoPursue : Pursue
{
    private const float k_Tolerance = 0.001f;

    public Shared<float> stoppingDistance = 0;
    public Shared<float> minStoppingDistance = 0;

    private readonly List<Collider> m_colliders = [];
    private float m_StorestoppingDistance;
    private float m_maxHalfSize;

    protected override void OnStart()
    {
        m_colliders.Clear();
        // Stored before the early return, so that OnEnd doesn't write back a value from an earlier
        // run.
        m_StorestoppingDistance = Agent?.StoppingDistance ?? 0;
        if (Target?.Value.Alive() is not { } target || !Agent.IsAlive())
            return;
        target.GetAllInTree(m_colliders, includeInactive: true);
        var half = m_colliders.EncapsulateBounds(target.Position).Size / 2;
        m_maxHalfSize = MathF.Max(half.X, MathF.Max(half.Y, half.Z));
        // With half sizes 2, 1 and 3 and distances 5 and 0.5, the agent stops at 0.5 + 1 = 1.5.
        Agent.StoppingDistance =
            MathF.Max(0, MathF.Min(stoppingDistance.Value, minStoppingDistance.Value))
                + MathF.Min(half.X, MathF.Min(half.Y, half.Z));
        base.OnStart();
    }

    protected override bool HasArrived()
    {
        if (!CanMove)
            return false;
        if (base.HasArrived())
            return true;
        if (m_colliders.Count == 0 || Agent!.IsPathPending || Agent.RemainingDistance > m_maxHalfSize + k_Tolerance)
            return false;
        return m_colliders.ClosestPoint(Object.Position, out var nearest)
            && Vector3.Distance(Object.Position, nearest) <= Agent.StoppingDistance + k_Tolerance;
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        Agent?.StoppingDistance = m_StorestoppingDistance;
    }
}
