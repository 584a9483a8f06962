/*
 * Prepares a plain with two tanks and hands over to a component whose routine places smoke
 * grenades at the origin. Show places no jet itself. The picture is taken after 6.1 seconds,
 * before the second grenade is due.
 */
using Ironvale.Combat.Damage;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// Green smoke rises beside two tanks and calls a jet, which drops bombs there. New smoke follows every ten seconds.
/// </summary>
public class AirStrike : Exhibit
{
    public override string About => "green smoke, a jet and its bombs";

    public override float SecondsBeforePicture => 6.1f;

    public override void Show()
    {
        Battlefield.Begin(11, new Vector3(0, 3, 0));
        foreach (var (x, z) in ((float, float)[])[(3.5f, 1), (-5, -4)])
        {
            var tank = Battlefield.AddTank(Badger.Model, new(x, 0, z), 200, 0xE0523C);
            // Both values are set, so the tanks start with full health at the higher limit.
            tank.Require<Health>().startingHealth = tank.Require<Health>().currentHealth = 1000;
        }
        new SceneObject("Caller").Add<Caller>();
    }

    private sealed class Caller : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Call());

        private static IEnumerator<Wait?> Call()
        {
            // The loop has no end of its own; the wait in it hands control back between grenades.
            while (true)
            {
                Battlefield.Place(Projectiles.GreeSmokeGranade, Vector3.Zero, 0);
                yield return Wait.Seconds(10);
            }
        }
    }
}
