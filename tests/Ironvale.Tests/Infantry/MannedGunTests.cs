/*
 * Puts soldiers with the game's military behaviour tree near a mounted gun and an enemy, and
 * follows who mans it. The tree decides when to take the gun; the tests only step the game until
 * that happens, then kill the gunner or move the enemy. The enemy gets so much health that he
 * lives on as a measure of the damage dealt.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Equipment;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Infantry;
using Ironvale.Tests.Combat.Vehicles;

namespace Ironvale.Tests.Infantry;

public class MannedGunTests : EquipmentTest
{
    [Fact]
    public void One_soldier_mans_a_free_gun_which_is_free_again_when_that_soldier_dies()
    {
        var stand = Pool.Take(GunStand.Template, new Vector3(0, 0, 4)).Require<mg_stand>();
        NetServer.Spawn(stand.Object);
        var enemy = Place(new Vector3(0, 0, 28), SoldierType.Terrorist);
        var mind = TreeAsset.Load(Path.Combine(ContentFile.Folder, "Trees", "military.json"));
        Soldier[] both =
        [
            Place(new Vector3(0, 0, -2), weapon: Weapon.Pistol, mind: mind),
            Place(new Vector3(3, 0, -4), weapon: Weapon.Pistol, mind: mind),
        ];
        enemy.health.startingHealth = enemy.health.currentHealth = 1000;
        // Being attached is not enough: this waits until the gunner's auto fire uses the stand's
        // own gun. With nobody attached the left side is null, so the wait goes on, for at most
        // 1200 steps.
        for (var i = 0; i < 1200 && stand.AttachedSoldier?.autoFire.shooting != stand.GetShooting(); i++)
            GameLoop.Step();
        var first = stand.AttachedSoldier!;
        Assert.Single(both, static one => one.inAttachedWeapon);
        GameLoop.StepFor(2);
        Assert.True(enemy.health.currentHealth < 1000);
        Assert.True(Vector3.Distance(first.Position, stand.firePosition.Position) < 0.3f);

        first.health.TakeDamage(100, null, Weapon.none);
        Assert.False(first.inAttachedWeapon || stand.AttachedSoldier == first);
        Assert.True(both.Single(one => one != first).GoToAttachedWeapon(stand));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_soldier_leaves_a_gun_when_the_enemy_gets_out_of_its_reach_and_fights_on_without_it()
    {
        var stand = Pool.Take(GunStand.Template, new Vector3(0, 0, 4)).Require<mg_stand>();
        NetServer.Spawn(stand.Object);
        var enemy = Place(new Vector3(0, 0, 20), SoldierType.Terrorist);
        enemy.health.startingHealth = enemy.health.currentHealth = 1e6f;
        var mind = TreeAsset.Load(Path.Combine(ContentFile.Folder, "Trees", "military.json"));
        var gunner = Place(new Vector3(0, 0, 1), weapon: Weapon.Pistol, mind: mind);
        for (var i = 0; i < 1200 && !gunner.inAttachedWeapon; i++)
            GameLoop.Step();
        GameLoop.StepFor(1);
        Assert.True(gunner.inAttachedWeapon);
        // From 16 metres ahead of the gun, the enemy goes to 14 metres at its side and 1 behind,
        // about 94 degrees off the first direction. He is no farther away than before, so the
        // angle makes the difference.
        enemy.Object.Require<NavigationAgent>().Teleport(new Vector3(-14, 0, 3));
        GameLoop.StepFor(3);
        Assert.False(gunner.inAttachedWeapon);
        var health = enemy.health.currentHealth;
        GameLoop.StepFor(8);
        Assert.True(enemy.health.currentHealth < health);
    }
}
