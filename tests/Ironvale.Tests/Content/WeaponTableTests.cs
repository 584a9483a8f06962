/*
 * Compares the sorted weapon types of the table with the enum's values except two, so a missing,
 * surplus or repeated entry fails.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Content.Weapons;

namespace Ironvale.Tests.Content;

public class WeaponTableTests : GameTest
{
    [Fact]
    public void The_weapon_table_names_only_things_that_exist()
    {
        Weapon[] without = [Weapon.none, Weapon.randomForSoldier];
        Assert.Equal(
            Enum.GetValues<Weapon>().Except(without), WeaponEntry.ReadAll().itemList.Select(item => item.m_WeaponType).Order());
    }
}
