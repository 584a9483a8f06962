using Ironvale.Combat.Vehicles;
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

    /// <summary>
    /// How far ahead of a moving enemy it aims: 0 at where he is, 1 at where he will be if he goes on like that.
    /// </summary>
    public Shared<float> Lead = 0;

    private AutoFire? m_autoFire;

    protected override void OnWake() => m_autoFire = Object.Get<AutoFire>();

    protected override TaskResult OnTick()
    {
        if (Enemy?.Value.Alive() is not { } enemy || m_autoFire is null || !Fire(m_autoFire, enemy))
            return TaskResult.Failure;
        return weaponsConst.MachineGuns.Contains(m_autoFire.Weapon) ? TaskResult.Running : TaskResult.Success;
    }

    private bool Fire(AutoFire aim, SceneObject enemy)
    {
        if (Lead.Value <= 0 || enemy.Get<ISpeed>() is not { } mover || aim.shooting is not { } gun)
            return aim.Fire(enemy);
        var place = GunLaying.AimPointOf(enemy);
        return aim.Fire(enemy, place + mover.currentSpeed * (Lead.Value * gun.TimeToHit(place)));
    }
}
