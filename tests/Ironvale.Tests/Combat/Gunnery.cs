using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Combat;

/// <summary>A gun on a turret, which is a metre up. The muzzle is a metre in front of it and points up by 45 degrees.</summary>
internal static class Gunnery
{
    public static readonly Template Gun = new("test gun", Build);

    public static void Build(SceneObject o)
    {
        o.Add<NetObject>();
        o.Add(new Body { Mass = 1000, UsesGravity = false });
        var turret = new SceneObject("turret", o) { LocalPosition = Vector3.UnitY };
        var muzzle = new SceneObject("muzzle", turret)
        {
            LocalPosition = Vector3.UnitZ,
            LocalRotation = Rotations.FromEuler(-45, 0, 0),
        };
        o.Add(new Shooting
        {
            weapon = Weapon.TankShell,
            minLaunchForce = 10,
            maxLaunchForce = 20,
            maxChargeTime = 0.5f,
            firesPerSecond = 2,
            turret = turret,
            fireTransform = muzzle,
        });
    }
}
