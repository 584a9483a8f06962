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
        o.Add<Body>(body =>
        {
            body.Mass = 1000;
            body.UsesGravity = false;
        });
        var turret = new SceneObject("turret", o) { LocalPosition = Vector3.UnitY };
        var muzzle = new SceneObject("muzzle", turret) { LocalPosition = Vector3.UnitZ, LocalRotation = Rotations.FromEuler(-45, 0, 0) };
        o.Add<Shooting>(gun =>
        {
            gun.weapon = Weapon.TankShell;
            gun.minLaunchForce = 10;
            gun.maxLaunchForce = 20;
            gun.maxChargeTime = 0.5f;
            gun.firesPerSecond = 2;
            gun.turret = turret;
            gun.fireTransform = muzzle;
        });
    }
}
