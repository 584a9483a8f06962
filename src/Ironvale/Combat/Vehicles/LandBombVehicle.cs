/*
 * Lets a behaviour tree decide when the vehicle blows up. The tree raises DelayExplosion with a
 * number of seconds, which goes to the Explosion component, and the explosion in turn stops the
 * tree. View distance and owner are stored in the tree itself, not in fields here.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;

namespace Ironvale.Combat.Vehicles;

/// <summary>A vehicle full of explosives that drives itself to its target.</summary>
public sealed class LandBombVehicle : LandVehicle, IRangeView
{
    /// <summary>Seconds until the behaviour tree starts. By then all other components have started.</summary>
    private const float k_TreeDelay = 0.1f;

    private Explosion? m_Explsion;

    public float addOnRangeView { get; set; }

    /// <summary>How far the behaviour tree searches for enemies, in metres.</summary>
    public float RangeView
    {
        // Without a behaviour tree this reads 0, and a value that is set is dropped.
        get => behaviorTree?.Get<float>(GameConsts.c_Behavior_ViewDistance) ?? 0;
        set => behaviorTree?.Set(GameConsts.c_Behavior_ViewDistance, value);
    }

    public override void Enable()
    {
        base.Enable();
        behaviorTree?.Start();
    }

    public override void Disable()
    {
        base.Disable();
        behaviorTree?.Stop();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_Explsion = Object.Get<Explosion>();
        if (m_Explsion is not null)
            m_Explsion.onExplosion += () => behaviorTree?.Stop();
        // The component is looked up when the event arrives; without one, the event does nothing.
        behaviorTree?.Listen<float>("DelayExplosion", seconds => m_Explsion?.DelayExplosion(seconds));
    }

    protected override void OnServerStart()
    {
        base.OnServerStart();
        ExecuteAfterTime(k_TreeDelay, () => behaviorTree?.Start());
    }

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        // The base call must have left render set, as it isn't checked for null here.
        m_LeaderFlag = render!.leaderFlag;
    }

    /// <summary>
    /// A null leader is passed on too, so it replaces the previous owner in the tree.
    /// </summary>
    protected override void StartBehaviorTreeLeader(SceneObject? leader) =>
        behaviorTree?.Set(GameConsts.c_Behavior_Owner, leader);

    protected override void SetColorLeader(Color pColor)
    {
        base.SetColorLeader(pColor);
        PaintFlag(pColor);
    }
}
