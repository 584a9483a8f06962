using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Has the unit aim and fire at an enemy. A machine gun keeps this task running as long as it can begin a burst; anything
/// else succeeds at once, while the unit still aims. Fails when it isn't ready, the enemy is out of reach
/// or something stands in the line of fire.
/// </summary>
public sealed class Attack : TreeTask
{
    public Shared<SceneObject>? Enemy;

    /// <summary>
    /// How far ahead of a moving enemy it aims: 0 at where he is, 1 at where he will be if he goes on like that.
    /// </summary>
    public Shared<float> Lead = 0;

    /// <summary>Seconds for which a machine gun points beside whom it spares.</summary>
    private const float k_Burst = 0.8f;

    private AutoFire? m_autoFire;
    private double m_missDrawnAt = double.NegativeInfinity;
    private Vector3 m_miss;

    protected override void OnWake() => m_autoFire = Object.Get<AutoFire>();

    protected override TaskResult OnTick()
    {
        if (Enemy?.Value.Alive() is not { } enemy || m_autoFire is null || !Fire(m_autoFire, enemy))
            return TaskResult.Failure;
        return weaponsConst.MachineGuns.Contains(m_autoFire.Weapon) ? TaskResult.Running : TaskResult.Success;
    }

    private bool Fire(AutoFire aim, SceneObject enemy)
    {
        if (aim.shooting?.lineOfFire.IsFree(enemy) == false)
        {
            aim.CancelAutoFire();
            return false;
        }
        if (Clock.HasPassed(m_missDrawnAt, k_Burst))
        {
            m_missDrawnAt = Clock.GameTime;
            m_miss = Beginners.DrawMiss(enemy, by: Object);
        }
        var place = GunLaying.AimPointOf(enemy);
        if (Lead.Value > 0 && enemy.Get<ISpeed>() is { } mover && aim.shooting is { } gun)
            place += mover.currentSpeed * (Lead.Value * gun.TimeToHit(place));
        // Guided missiles would follow him all the same.
        return m_miss == Vector3.Zero ? aim.Fire(enemy, place) : aim.Fire(place + m_miss);
    }
}
