using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Physics;

namespace Ironvale.Infantry.Ai;

/// <summary>
/// Fights an enemy with the weapon that the soldier carries, with a better gun that stands near, or with bare hands. The task
/// runs while the soldier keeps firing, waits or walks to a gun. It succeeds after a blow or a single shot, and fails if the
/// soldier can't attack now.
/// </summary>
public sealed partial class SoldierAttack : SoldierTask
{
    /// <summary>The number of different blows that a soldier's animations have.</summary>
    private const int k_Blows = 6;

    public Shared<SceneObject>? Enemy;

    /// <summary>Whether the soldier may fight with bare hands.</summary>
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
