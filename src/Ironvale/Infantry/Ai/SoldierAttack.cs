using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Physics;

namespace Ironvale.Infantry.Ai;

/// <summary>
/// Fights an enemy with what is at hand: with the weapon that the soldier carries, with a better gun that stands near, or with
/// his fists. Runs on while he keeps firing, waits or walks to a gun; fails when he can't hit.
/// </summary>
public sealed partial class SoldierAttack : SoldierTask
{
    /// <summary>A soldier knows so many ways to hit.</summary>
    private const int k_Blows = 6;

    public Shared<SceneObject>? Enemy;

    /// <summary>Whether he may use his fists.</summary>
    public Shared<bool> BodyAttack = false;

    private readonly List<Collider> m_colliders = [];
    private readonly List<Soldier> m_SoldiersListInAttachedWeapon = [];

    protected override void OnStart()
    {
        m_colliders.Clear();
        Enemy?.Value.Alive()?.GetAllInTree(m_colliders, includeInactive: true);
    }

    protected override TaskResult OnTick()
    {
        if (Soldier is not { } soldier || soldier.health.IsDeath() || !soldier.Object.ActiveInTree
            || Enemy?.Value.Alive() is not { } enemy)
            return TaskResult.Failure;
        Soldier.s_Soldiers.GetSoldiersInAttachedWeapon(soldier, m_SoldiersListInAttachedWeapon);
        if (soldier is { inAttachedWeapon: true, attachedWeapon: { } gun })
        {
            if (!KeepsGun(soldier, gun, enemy))
            {
                soldier.CancelAttachedWeapon();
                return TaskResult.Running;
            }
        }
        else if (FindBetterGun(soldier, enemy) is { } better && soldier.GoToAttachedWeapon(better))
        {
            return TaskResult.Running;
        }
        return soldier.autoFire.shooting is null ? HitOut(soldier, enemy) : Fire(soldier.autoFire, enemy);
    }

    private static TaskResult Fire(AutoFire aim, SceneObject enemy)
    {
        if (aim.shooting?.lineOfFire.IsFree(enemy) == false)
        {
            aim.CancelAutoFire();
            return TaskResult.Failure;
        }
        if (!aim.Fire(enemy))
            return TaskResult.Failure;
        return weaponsConst.MachineGuns.Contains(aim.Weapon) ? TaskResult.Running : TaskResult.Success;
    }

    private TaskResult HitOut(Soldier soldier, SceneObject enemy)
    {
        if (!BodyAttack.Value)
            return TaskResult.Running;
        if (!m_colliders.ClosestPoint(soldier.Position, out var place))
            place = enemy.Position;
        return soldier.BodyAttack((byte)RandomSource.Shared.Whole(1, k_Blows + 1), place)
            ? TaskResult.Success
            : TaskResult.Failure;
    }
}
