using Ironvale.Combat.Ai;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Lets a gun that gets an owner also fire at enemies on the layer "Military", such as soldiers, and lets the owner drive through
/// it. Both are undone before the gun is reused.
/// </summary>
public abstract partial class TurretRenderBase
{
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
        LetThrough(former, false);
        LetThrough(present, true);
    }

    private void LetThrough(SceneObject? vehicle, bool isLet)
    {
        var hull = vehicle.Alive()?.GetAllInTree<Collider>(includeInactive: true) ?? [];
        foreach (var own in Object.GetAllInTree<Collider>(includeInactive: true))
        {
            foreach (var part in hull)
                own.Ignore(part, isLet);
        }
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
