/*
 * Keeps a battle going without a player. Show places five tanks, each with a Wanderer that steers
 * it from frame to frame and revives it after death, and one Sower that goes on putting mines and
 * items on the ground. The two components do not know each other; they meet only through the
 * objects on the field. The centre of the world is the centre of the scene, since tanks steer back
 * to it and things are strewn around it.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Content.Mines;
using Ironvale.Content.Models;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Tanks drive round and round over ground on which new mines and items keep appearing.</summary>
public class Minefield : Exhibit
{
    /// <summary>
    /// One colour per tank: Show counts to 5 and uses the number as index, so both must change
    /// together.
    /// </summary>
    private static readonly int[] Paints = [0x4E8AD0, 0xDE5B44, 0xE8B23A, 0x8C6BB8, 0x4FA38C];

    public override string About => "tanks among mines, pick-ups and the coins of the dead";

    public override float SecondsBeforePicture => 9.2f;

    public override void Show()
    {
        Battlefield.Begin(halfHeight: 9.5f);
        for (var i = 0; i < 5; i++)
            AddTank(i);
        new SceneObject("Sower").Add<Sower>();
    }

    private static void AddTank(int number)
    {
        // The tanks stand on a spiral, 72 degrees and one unit of radius apart: number 0 is 4 from
        // the centre, number 4 is 8 from it at 288 degrees. The extra 90 degrees in the heading
        // point each tank across its radius, so it starts by circling.
        var at = Vector3.Transform(new(0, 0, 4 + number), Rotations.FromEuler(0, number * 72, 0));
        Battlefield.AddTank(Badger.Model, at, turn: number * 72 + 90, Paints[number], static tank =>
        {
            tank.Require<Health>().m_ExplosionPrefab = Blasts.VehicleDeath;
            tank.Add<Wanderer>();
        });
    }

    /// <summary>Drives about and comes back after each death.</summary>
    private sealed class Wanderer : Component
    {
        private const float TimeDead = 3;

        protected override void OnCreated() => Object.Require<Health>().onDeath += (_, _) => StartRoutine(ComeBack());

        protected override void OnFrame()
        {
            // Inputs are written anew in each frame. Beyond 9 units from the centre, a tank that
            // heads more than 20 degrees away from it turns hard; otherwise it weaves gently, with
            // its Id shifting the sine so that tanks do not sway in step.
            var vehicle = Object.Require<LandVehicle>();
            vehicle.m_MovementInputValue = 0.6f;
            var home = Rotations.Angle(Object.Forward, -Position);
            // The centre lies at -Position, so a negative product with Position means that it is
            // on the right.
            var isRight = Vector3.Dot(Object.Right, Position) < 0;
            vehicle.m_TurnInputValue = Position.Length() > 9 && home > 20
                ? isRight ? 0.6f : -0.6f
                : 0.1f * MathF.Sin((float)Clock.GameTime + Object.Id);
        }

        private IEnumerator<Wait?> ComeBack()
        {
            var vehicle = Object.Require<LandVehicle>();
            vehicle.Disable();
            yield return Wait.Seconds(TimeDead);
            vehicle.Enable();
            Object.Require<Health>().SetDefaults();
        }
    }

    /// <summary>Places new mines and items.</summary>
    private sealed class Sower : Component
    {
        private static readonly Template[] Kinds =
        [
            MineTemplates.TankMine, MineTemplates.MineMagnetic, MineTemplates.MineSeek, MineTemplates.MineProximity,
            PickupTemplates.Ammunition, PickupTemplates.Shield,
        ];

        protected override void OnFirstFrame() => StartRoutine(Sow());

        private static IEnumerator<Wait?> Sow()
        {
            for (var i = 0; ; i++)
            {
                var pool = Pool.Require(Util.k_Pool);
                // The disc is flat, so its Y becomes the z of the world.
                var spot = RandomSource.Shared.InDisc() * 12;
                var thing = pool.Take(Kinds[i % Kinds.Length], new(spot.X, 0, spot.Y));
                // Things without an Explosion component pass through here unchanged.
                thing.Get<Explosion>()?.ActivateWeapon();
                NetServer.Spawn(thing);
                // The first twelve come one per frame, which is two of each of the six kinds;
                // later ones follow every 0.8 seconds.
                yield return i < 12 ? null : Wait.Seconds(0.8);
            }
        }
    }
}
