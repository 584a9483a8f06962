using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Infantry;

namespace Ironvale.Tests.Infantry;

public class SoldierTests : InfantryTest
{
    [Fact]
    public void A_soldier_walks_where_he_is_sent_and_looks_there()
    {
        var soldier = Place();
        GameLoop.StepFor(0.2);
        soldier.Go(new Vector3(10, 0, 0), pUsingTree: false);
        GameLoop.StepFor(1);
        Assert.InRange(soldier.currentSpeed.Length(), 2, 5);
        GameLoop.StepFor(4);
        Assert.Equal(10, soldier.Position.X, 0.5f);
        Assert.True(soldier.Object.Forward.X > 0.9f);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void He_shoots_his_enemy_dead()
    {
        var soldier = Place(weapon: Weapon.AK47);
        var enemy = Place(new Vector3(0, 0, 12), SoldierType.Terrorist);
        GameLoop.StepFor(0.3);
        for (var i = 0; i < 40 && !enemy.health.IsDeath(); i++)
        {
            soldier.autoFire.Fire(enemy.Object);
            GameLoop.StepFor(0.5);
        }
        Assert.True(enemy.health.IsDeath());
        Assert.Empty(Complaints);
    }
}
