/*
 * Lines up a player's tank on the left, three turrets that belong to it in front, and two enemy
 * tanks on the right that face them. The turrets get their owner and their artefact type while
 * they are placed.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Content.Equipment;
using Ironvale.Content.Models;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A player's turrets fight two tanks.</summary>
public class Turrets : Exhibit
{
    public override string About => "gun stands and rocket launchers at work";

    public override float SecondsBeforePicture => 4.4f;

    public override void Show()
    {
        Battlefield.Begin(7.5f, new Vector3(1, 0, 0));
        var owner = Battlefield.AddTank(Badger.Model, new(-9, 0, 0), 90, 0x2F8BFF);
        // One enemy per model, at z -4 and 4. Each has 4000 as both starting and current health.
        foreach (var (z, model) in new[] { (-4, Boar.Model), (4, Lynx.Model) })
        {
            var enemy = Battlefield.AddTank(model, new(12, 0, z), -90, 0xE0523C);
            enemy.Require<Health>().startingHealth = enemy.Require<Health>().currentHealth = 4000;
        }
        Place(GunStand.Template, ArtefactType.MgStand, new(-3, 0, -4.5f));
        Place(RocketLauncher.Small, ArtefactType.TurretMissile, new(-4, 0, 0.2f));
        Place(RocketLauncher.Twin, ArtefactType.TurretMissile2, new(-3, 0, 5));

        // The type is set in the callback that Battlefield.Place receives, because a template
        // alone does not tell which artefact the turret counts as here.
        void Place(Template what, ArtefactType kind, Vector3 at) => Battlefield.Place(
            what, at, 70, owner, turret => turret.Require<artefactUnit>().artefactType = kind);
    }
}
