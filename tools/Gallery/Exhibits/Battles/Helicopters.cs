/*
 * Sets a player's tank, five drones that are given that tank as owner, and one attack helicopter
 * on the same field. The helicopter's behaviour tree is marked to start by itself, so nothing here
 * steers the fight afterwards.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Models;

namespace Ironvale.Gallery.Exhibits;

/// <summary>An attack helicopter hunts a player's tank, which drones defend.</summary>
public class Helicopters : Exhibit
{
    public override string About => "an attack helicopter against a tank and its drones";

    public override float SecondsBeforePicture => 12;

    public override void Show()
    {
        Battlefield.Begin(9, new Vector3(0, 2, 0));
        var owner = Battlefield.AddTank(Badger.Model, new(-5, 0, -3), 60, 0x2F8BFF);
        owner.Require<Health>().startingHealth = owner.Require<Health>().currentHealth = 4000;
        var kinds = new[] { Drones.Scout, Drones.Battle, Drones.Fast, Drones.Missile, Drones.Collector };
        // Drones stand 3.6 apart in a zigzag: i = 0 gives (-9, -7), i = 1 gives (-5.4, -5) and i =
        // 4 gives (5.4, -7) for x and z.
        for (var i = 0; i < kinds.Length; i++)
            Battlefield.Place(kinds[i], new(-9 + i * 3.6f, 0, -7 + i % 2 * 2), 40, owner);
        var helicopter = Battlefield.Place(AttackHelicopter.Template, new(7, 0, 6), 230);
        helicopter.Require<Health>().startingHealth = helicopter.Require<Health>().currentHealth = 400;
        helicopter.Require<Heli>().autoStartBehaviorTree = true;
    }
}
