using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Has the unit aim and fire at an enemy. A machine gun keeps this task running as long as it can begin a burst; anything
/// else succeeds at once, while the unit still aims. Fails when it isn't ready or the enemy is out of reach.
/// </summary>
public sealed class Attack : TreeTask
{
    public Shared<SceneObject>? Enemy;

    private AutoFire? m_autoFire;

    protected override void OnWake() => m_autoFire = Object.Get<AutoFire>();

    protected override TaskResult OnTick()
    {
        if (Enemy?.Value.Alive() is not { } enemy || m_autoFire is null || !m_autoFire.Fire(enemy))
            return TaskResult.Failure;
        return weaponsConst.MachineGuns.Contains(m_autoFire.Weapon) ? TaskResult.Running : TaskResult.Success;
    }
}
