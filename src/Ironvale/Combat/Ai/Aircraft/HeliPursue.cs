using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Engine.Navigation;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Makes a helicopter fly an attack: over its target to a place beyond it, or, when it is near the target already, to another
/// place around the target. It fires on the way. Succeeds when it arrives.
/// </summary>
public sealed class HeliPursue : Pursue
{
    /// <summary>
    /// The helicopter flies to places within about this distance of its target in metres, even if its guns reach farther, so that
    /// players see what fires at them.
    /// </summary>
    private const float k_FightingDistance = 15;

    private readonly NavigationPath m_nvm = new();
    private AutoFire? m_autoFire;
    private Heli? m_heli;
    private Vector3 m_destination;

    protected override void OnWake()
    {
        base.OnWake();
        m_autoFire = Object.Get<AutoFire>();
        m_heli = Object.Get<Heli>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!CanMove || Target?.Value.Alive() is not { } target)
            return;
        m_destination = target.Position;
        KVONavMeshUtil.GetRandomPosition(k_FightingDistance, k_FightingDistance, target.Position, ref m_destination, m_nvm);
        GoTo(m_destination);
    }

    protected override TaskResult OnTick()
    {
        var result = base.OnTick();
        if (result == TaskResult.Running && m_heli is not null && m_autoFire is { seekTarget: false } aim)
        {
            aim.m_minDifAngleToFire = 15;
            HeliGuns.Fire(m_heli, aim, Target!.Value, missileTime: 2);
        }
        return result;
    }

    // While the helicopter is far from the target, its destination is a place beyond the target.
    protected override Vector3 FindTarget()
    {
        var prediction = base.FindTarget();
        var way = (prediction - Object.Position) with { Y = 0 };
        if (way.Length() > k_FightingDistance * 1.5f)
            m_destination = prediction + Vector3.Normalize(way) * k_FightingDistance;
        return m_destination;
    }
}
