using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Makes a helicopter aim and fire at an enemy from where it is. The task succeeds when the helicopter begins to aim a missile;
/// with the machine gun, it runs on to the next tick. It fails when the helicopter is still aiming since an earlier tick, or when
/// neither of its guns can fire at the enemy.
/// </summary>
public sealed class HeliAttack : TreeTask
{
    public Shared<SceneObject>? Enemy;

    private AutoFire? m_autoFire;
    private Heli? m_heli;

    protected override void OnWake()
    {
        m_autoFire = Object.Get<AutoFire>();
        m_heli = Object.Get<Heli>();
    }

    protected override TaskResult OnTick()
    {
        if (Enemy?.Value.Alive() is not { } enemy || m_heli is null || m_autoFire is not { seekTarget: false } aim
            || HeliGuns.Fire(m_heli, aim, enemy, missileTime: 5) is not { } gun)
            return TaskResult.Failure;
        return gun == m_heli.m_Missele ? TaskResult.Success : TaskResult.Running;
    }
}
