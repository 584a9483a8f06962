using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat;

/// <summary>A gun on a turret: the pivot is a metre up, the muzzle a metre before it and raised by 45 degrees.</summary>
internal static class Gunnery
{
    public static readonly Template Gun = new("test gun", Build);

    public static void Build(SceneObject o)
    {
        o.Add<NetObject>();
        o.Add<Body>(body => (body.Mass, body.UsesGravity) = (1000, false));
        var turret = new SceneObject("turret", o) { LocalPosition = Vector3.UnitY };
        var muzzle = new SceneObject("muzzle", turret) { LocalPosition = Vector3.UnitZ, LocalRotation = Rotations.FromEuler(-45, 0, 0) };
        o.Add<Shooting>(gun =>
        {
            gun.weapon = Weapon.TankShell;
            (gun.minLaunchForce, gun.maxLaunchForce, gun.maxChargeTime, gun.firesPerSecond) = (10, 20, 0.5f, 2);
            (gun.turret, gun.fireTransform) = (turret, muzzle);
        });
    }
}
