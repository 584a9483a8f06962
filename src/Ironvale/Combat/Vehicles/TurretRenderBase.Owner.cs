using Ironvale.Combat.Ai;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Lets a gun that gets an owner also fire at enemies on the layer "Military", such as soldiers, and lets the owner drive through
/// it. Both are undone before the gun is reused.
/// </summary>
public abstract partial class TurretRenderBase
{
    // The pairs of colliders of the gun and of its owner that pass through each other.
    private readonly List<(Collider Own, Collider OfOwner)> m_LetThrough = [];
    private CanSeeEnemy? m_refcanSeeEnemy;
    private int m_objectLayerMaskBkp;

    public override void resetInstance()
    {
        base.resetInstance();
        if (m_refcanSeeEnemy is not null)
            m_refcanSeeEnemy.objectLayerMask = m_objectLayerMaskBkp;
        m_refcanSeeEnemy = null;
    }

    /// <summary>A player's own gun, which is placed close behind the tank, could otherwise shut it in.</summary>
    protected override void OnOwnerChanged(SceneObject? former, SceneObject? present)
    {
        // The former owner may have another model now, so the colliders of the old one are remembered.
        foreach (var (own, part) in m_LetThrough)
            own.Ignore(part, ignore: false);
        m_LetThrough.Clear();
        var hull = present.Alive()?.GetAllInTree<Collider>(includeInactive: true) ?? [];
        foreach (var own in Object.GetAllInTree<Collider>(includeInactive: true))
            m_LetThrough.AddRange(hull.Select(part => (own, part)));
        foreach (var (own, part) in m_LetThrough)
            own.Ignore(part);
    }

    protected override void StartBehaviorTreeLeader(SceneObject? leader)
    {
        if (m_refcanSeeEnemy is null && behaviorTree?.FindTask<CanSeeEnemy>() is { } sight)
        {
            m_refcanSeeEnemy = sight;
            m_objectLayerMaskBkp = sight.objectLayerMask;
            sight.objectLayerMask |= 1 << GameLayers.Military;
        }
        base.StartBehaviorTreeLeader(leader);
    }
}
