using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Makes the unit aim and fire at an enemy. With a machine gun the task repeats this in each frame until it fails. With other
/// weapons it succeeds immediately, while the unit still aims. It fails when there is no enemy, the weapon isn't ready, the enemy
/// is out of reach, or something stands in the line of fire.
/// </summary>
public sealed class Attack : TreeTask
{
    public Shared<SceneObject>? Enemy;

    /// <summary>
    /// How far ahead of a moving enemy the unit aims: 0 aims at the enemy's present place, 1 at where the enemy will be when the
    /// shot arrives.
    /// </summary>
    public Shared<float> Lead = 0;

    /// <summary>
    /// The least time in seconds for which the unit aims with the same deviation, so that several bullets of a machine gun hit or
    /// miss together. <see cref="Beginners"/> chooses the deviation: shots at new players often miss. It stays the same until the
    /// next shot, because a slow gun beside its enemy would otherwise turn to and fro and never fire.
    /// </summary>
    private const float k_Burst = 0.8f;

    private AutoFire? m_autoFire;
    private double m_missDrawnAt = double.NegativeInfinity;
    private Vector3 m_miss;

    // The enemy for whom the deviation was chosen.
    private SceneObject? m_missed;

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
        if (enemy != m_missed || (Clock.HasPassed(m_missDrawnAt, k_Burst) && aim.shooting?.FiredAt >= m_missDrawnAt))
        {
            m_missed = enemy;
            m_missDrawnAt = Clock.GameTime;
            m_miss = Beginners.DrawMiss(enemy, by: Object);
        }
        var place = aim.shooting?.PlaceToHit(enemy, Lead.Value) ?? GunLaying.AimPointOf(enemy);
        // A shot that should miss is aimed at a place, because guided missiles would follow an enemy.
        return m_miss == Vector3.Zero ? aim.Fire(enemy, place) : aim.Fire(place + m_miss);
    }
}
