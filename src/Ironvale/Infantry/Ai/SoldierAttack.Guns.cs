using Ironvale.Combat.Ai;
using Ironvale.Combat.Items;
using Ironvale.Engine.Navigation;
using Ironvale.Match;

namespace Ironvale.Infantry.Ai;

/// <summary>
/// Decides whether a soldier walks to a gun that stands on the battlefield, and whether the soldier at a gun stays there.
/// </summary>
public sealed partial class SoldierAttack
{
    /// <summary>The greatest squared distance at which a soldier walks to a gun, in square metres.</summary>
    private const float K_SqrMaxDist = 1600;

    /// <summary>
    /// A soldier whose own weapon needs at least this number of seconds until its next shot walks to a gun even if the gun is
    /// weaker than that weapon.
    /// </summary>
    private const float k_Patience = 1.5f;

    private readonly NavigationPath m_nvm = new();
    private readonly List<ResultAvaliableWeapons> m_AvaliableWeapons = [];

    private static bool Covers(IAttachedWeapon gun, SceneObject enemy) =>
        Rotations.Angle(gun.Object.Forward, enemy.Position - gun.Object.Position) <= gun.MaxRotation
        && gun.GetShooting()?.TargetInRange(enemy.Position) == true;

    private bool KeepsGun(Soldier soldier, IAttachedWeapon gun, SceneObject enemy)
    {
        if (!Covers(gun, enemy))
            return false;
        var own = Vector3.DistanceSquared(gun.Object.Position, soldier.Position);
        foreach (var other in m_SoldiersListInAttachedWeapon)
        {
            if (other.attachedWeapon == gun && Vector3.DistanceSquared(gun.Object.Position, other.Position) < own)
                return false;
        }
        return true;
    }

    private IAttachedWeapon? FindBetterGun(Soldier soldier, SceneObject enemy)
    {
        GetAvaliableAttachedWeapons(soldier, enemy, K_SqrMaxDist);
        if (m_AvaliableWeapons.Count == 0)
            return null;
        var own = soldier.autoFire.shooting is { } weapon && weapon.TimeRemainToCanFire() < k_Patience ? weapon.FactorPower : 0;
        return m_AvaliableWeapons[0].m_FactorPower > own ? m_AvaliableWeapons[0].m_AttachedWeapon : null;
    }

    private void GetAvaliableAttachedWeapons(Soldier soldier, SceneObject enemy, float sqrMaxDistance)
    {
        m_AvaliableWeapons.Clear();
        for (var i = GameManager.s_AttachedWeapon.Count - 1; i >= 0; i--)
        {
            var gun = GameManager.s_AttachedWeapon[i];
            var distance = Vector3.DistanceSquared(gun.Object.Position, soldier.Position);
            if (gun.Object.ActiveInTree && distance <= sqrMaxDistance && !gun.InUse && Covers(gun, enemy)
                && IsFirst(soldier, gun))
                m_AvaliableWeapons.Add(new ResultAvaliableWeapons(gun.GetShooting()!.FactorPower, distance, gun));
        }
        m_AvaliableWeapons.Sort();
    }

    /// <summary>Whether no other soldier that walks to the gun has a shorter way.</summary>
    private bool IsFirst(Soldier soldier, IAttachedWeapon gun)
    {
        var shortest = float.PositiveInfinity;
        foreach (var other in m_SoldiersListInAttachedWeapon)
        {
            if (other.attachedWeapon == gun && other.m_NavMeshAgent.IsOnMesh)
                shortest = MathF.Min(shortest, other.m_NavMeshAgent.RemainingDistance);
        }
        return float.IsPositiveInfinity(shortest)
            || KVONavMeshUtil.GetPathLength(m_nvm, soldier.Position, gun.Object.Position, Layers.Everything) < shortest;
    }

    /// <summary>A gun that the soldier could use. The strongest is sorted first, and of equal ones the nearest.</summary>
    private readonly record struct ResultAvaliableWeapons(
        float m_FactorPower, float m_SrqDistance, IAttachedWeapon m_AttachedWeapon) : IComparable<ResultAvaliableWeapons>
    {
        public int CompareTo(ResultAvaliableWeapons other)
        {
            var byPower = other.m_FactorPower.CompareTo(m_FactorPower);
            return byPower != 0 ? byPower : m_SrqDistance.CompareTo(other.m_SrqDistance);
        }
    }
}
