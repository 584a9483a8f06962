/*
 * Stages a tank of 5000 health between two manned gun stands: Battlefield.Place puts each stand
 * down and its result goes straight to Battlefield.Man.
 */
using Ironvale.Combat.Damage;
using Ironvale.Content.Equipment;
using Ironvale.Content.Models;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Soldiers man free guns and fire at a tank that stands still.</summary>
public class GunPosts : Exhibit
{
    public override string About => "soldiers at gun stands";

    public override float SecondsBeforePicture => 9f;

    public override void Show()
    {
        Battlefield.Begin(4.5f, new Vector3(0, 0.5f, 0));
        var tank = Battlefield.AddTank(Lynx.Model, new(9, 0, 5), 230, 0x2F8BFF);
        // Both fields get 5000, so the current health equals the starting health when the fight
        // begins.
        tank.Require<Health>().startingHealth = tank.Require<Health>().currentHealth = 5000;
        Battlefield.Man(Battlefield.Place(GunStand.Template, new(-3, 0, 1.5f), 70));
        Battlefield.Man(Battlefield.Place(GunStand.Template, new(1, 0, -2.5f), 50));
    }
}
