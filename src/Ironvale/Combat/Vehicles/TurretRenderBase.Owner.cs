using Ironvale.Combat.Ai;

namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Lets a gun that gets an owner also fire at enemies on the layer "Military", such as soldiers, and undoes that before the gun
/// is reused.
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
