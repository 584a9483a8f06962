using Ironvale.Combat.Weapons;
using Ironvale.Content.Weapons;

namespace Ironvale.Tests.Content;

public class WeaponTableTests : GameTest
{
    [Fact]
    public void Every_weapon_is_described_by_what_exists()
    {
        Weapon[] without = [Weapon.none, Weapon.randomForSoldier];
        Assert.Equal(
            Enum.GetValues<Weapon>().Except(without), WeaponEntry.ReadAll().itemList.Select(item => item.m_WeaponType).Order());
    }
}
