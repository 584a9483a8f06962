/*
 * Sets two rows of three tanks against each other on a plain, with five barrels among them.
 * AddTank gives each tank its weapon and a Gunner, which picks a living enemy whenever the gun is
 * ready and passes it to AutoFire. When a tank dies, its Gunner runs the routine that brings it
 * back, so the fight goes on without end.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Tanks fight with shells, missiles and machine guns. Destroyed ones come back after a while.</summary>
public class FiringRange : Exhibit
{
    private static readonly int[] Paints = [0x4E8AD0, 0xDE5B44];

    // For the three tanks on each side: the weapon, its shots a second, and the lowest and highest speed of a shot.
    private static readonly (Weapon Kind, float Rate, float Slowest, float Fastest)[] Guns =
        [(Weapon.TankShell, 0.6f, 12, 30), (Weapon.MidleTrackMissile, 0.35f, 34, 34), (Weapon.MachineGun, 8, 45, 45)];

    public override string About => "tanks that aim, fire, burn and burst";

    public override float SecondsBeforePicture => 7;

    public override void Show()
    {
        Battlefield.Begin(halfHeight: 10.5f);
        // The remainder picks the side, and the half picks both the gun and the place in the row.
        // Tank 5 is on side 1 with the machine gun at z 8.5.
        for (var i = 0; i < 6; i++)
            AddTank(i % 2, new Vector3(i % 2 == 0 ? -11 : 11, 0, (i / 2 - 1) * 8.5f), Guns[i / 2]);
        for (var i = 0; i < 5; i++)
            NetServer.Spawn(Explosives.Barrel.Place(new Vector3(i % 2 * 0.9f + 7, 0, i * 0.8f + 1.2f)));
    }

    private static void AddTank(int side, Vector3 at, (Weapon Kind, float Rate, float Slowest, float Fastest) weapon)
    {
        // The callback runs before the tank is spawned on the network, so its weapon is already
        // set by then.
        var tank = Battlefield.AddTank(Badger.Model, at, turn: side == 0 ? 90 : -90, Paints[side], tank =>
        {
            tank.Require<Health>().m_ExplosionPrefab = Blasts.VehicleDeath;
            var gun = tank.Require<Shooting>();
            gun.weapon = weapon.Kind;
            gun.firesPerSecond = weapon.Rate;
            gun.minLaunchForce = weapon.Slowest;
            gun.maxLaunchForce = weapon.Fastest;
            // Only the machine gun fires more than once a second, so it alone gets no retreat.
            gun.retreat = weapon.Rate > 1 ? 0 : 20;
            gun.fireRecoilMagnitude = 0.35f;
            gun.fireRecoilSpeed = 2.5f;
            gun.fireRecoilCurve = new Curve(new CurveKey(0, 0), new CurveKey(0.12f, 1), new CurveKey(1, 0));
            tank.Add(new Gunner { Side = side });
        });
        // Bullets fly straight, so their guns are level.
        if (weapon.Kind == Weapon.MachineGun)
            tank.Require<Shooting>().fireTransform!.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Fires at enemies, which it chooses at random.</summary>
    private sealed class Gunner : Component
    {
        private const float TimeDead = 4;

        private AutoFire aim = null!;
        private Health health = null!;

        public int Side { get; set; }

        protected override void OnCreated()
        {
            aim = Object.Require<AutoFire>();
            health = Object.Require<Health>();
            // The handler is added once and stays, so it serves each later death as well.
            health.onDeath += (_, _) => StartRoutine(ComeBack());
        }

        protected override void OnFrame()
        {
            // Does nothing while the tank is dead, while an earlier target is still being sought,
            // or until the gun can fire again.
            if (health.IsDeath() || aim.seekTarget || !aim.CanFire)
                return;
            // The search also finds this gunner and its allies; comparing sides leaves them out.
            var enemies = Scenes.FindAll<Gunner>().FindAll(other => other.Side != Side && !other.health.IsDeath());
            if (enemies.Count > 0)
                aim.Fire(RandomSource.Shared.Pick(enemies).Object);
        }

        private IEnumerator<Wait?> ComeBack()
        {
            // The vehicle is enabled again before its health is reset, after four seconds out of
            // the fight.
            var vehicle = Object.Require<LandVehicle>();
            vehicle.Disable();
            yield return Wait.Seconds(TimeDead);
            vehicle.Enable();
            health.SetDefaults();
        }
    }
}
