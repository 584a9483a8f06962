using Ironvale.Combat.Items;

namespace Ironvale.Infantry;

/// <summary>Soldiers, those in their pool among them.</summary>
public sealed class SoldierList : List<Soldier>
{
    /// <summary>Has all let go who man that gun or walk to it.</summary>
    public void NotifiAttachedWeaponDestroyed(IAttachedWeapon weapon)
    {
        foreach (var soldier in this)
        {
            if (soldier.inAttachedWeapon && soldier.attachedWeapon == weapon)
                soldier.CancelAttachedWeapon();
        }
    }

    /// <summary>Lists the living who man a gun or walk to one, but for one of them.</summary>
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
