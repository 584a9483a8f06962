/*
 * Checks how much speed and armour a vehicle loses as its durability falls from 100 to 0, using
 * straight lines as wear curves.
 */
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class WearCostTests
{
    [Theory]
    [InlineData(100, 0, 0)]
    [InlineData(97, 0, 0.225f)] // a loss of 0.09 m/s is too small to count
    [InlineData(50, 1.5f, 3.75f)]
    [InlineData(0, 3, 7.5f)]
    public void A_worn_vehicle_loses_up_to_three_tenths_of_its_speed_and_half_as_much_of_its_armour(
        float durability, float speed, float armor)
    {
        var definition = new TankTypeDefinition { speed = 10, armor = 50 };
        var tank = new UnlockTank { durability = durability };
        var forSpeed = Curve.Line(0, 1);
        var forArmor = Curve.Line(0, 0.5f);
        // At durability 50 half the wear is reached: speed loses 10 * 0.3 * 0.5 = 1.5 and armour
        // 50 * 0.3 * 0.25 = 3.75.
        Assert.Equal(speed, Util.debufferSpeed(forSpeed, forArmor, definition, tank), 0.001f);
        Assert.Equal(armor, Util.debufferArmor(forSpeed, forArmor, definition, tank), 0.001f);
    }
}
