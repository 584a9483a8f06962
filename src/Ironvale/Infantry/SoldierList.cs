using Ironvale.Combat.Items;

namespace Ironvale.Infantry;

/// <summary>A list of soldiers. It can also contain soldiers that wait in their pool to be used again.</summary>
public sealed class SoldierList : List<Soldier>
{
    /// <summary>Makes all soldiers leave a destroyed gun, or give up their walk to it.</summary>
    public void NotifiAttachedWeaponDestroyed(IAttachedWeapon weapon)
    {
        foreach (var soldier in this)
        {
            if (soldier.inAttachedWeapon && soldier.attachedWeapon == weapon)
                soldier.CancelAttachedWeapon();
        }
    }

    /// <summary>Lists the living soldiers, except the given soldier, that man a gun or walk to one.</summary>
    public void GetSoldiersInAttachedWeapon(Soldier except, List<Soldier> found)
    {
        found.Clear();
        foreach (var soldier in this)
        {
            if (soldier != except && soldier.inAttachedWeapon && !soldier.health.IsDeath())
                found.Add(soldier);
        }
    }
}
