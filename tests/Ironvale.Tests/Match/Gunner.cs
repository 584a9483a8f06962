using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Match;

/// <summary>Shoots from Alice's tank at Bob's, and watches on Alice's screen whether the shell hits.</summary>
internal static class Gunner
{
    // A shell has hit a tank if it explodes within this many metres of the tank's middle.
    private const float Near = 2.5f;
    private const float ShellSpeed = 20;

    private static readonly HashSet<Explosion> Watched = [];
    private static bool hasHit;

    private static SceneObject Target => Front.Tank("Bob").m_Instance;

    public static void Begin()
    {
        Watched.Clear();
        hasHit = false;
    }

    /// <summary>Fires at the place where Bob's tank will be.</summary>
    public static void Fire()
    {
        var gun = Front.Tank("Alice").m_Instance;
        // This upgrade lets the turret turn separately from the hull, so that the tank can also aim while it drives.
        gun.Require<LandVehicle>().enableMoveTurrent = true;
        var seconds = Vector3.Distance(Target.Position, gun.Position) / ShellSpeed + 0.1f;
        gun.Require<AutoFire>().Fire(Target, GunLaying.AimPointOf(Target) + Target.Require<Body>().Velocity * seconds);
    }

    /// <summary>Fires as after a tap, even if something is in the way.</summary>
    public static void FireAnyway()
    {
        Fire();
        Front.Tank("Alice").m_Instance.Require<AutoFire>().isTapped = true;
    }

    /// <summary>On this device: places a wall before Alice's tank, on the way to Bob's.</summary>
    public static void PlaceWall()
    {
        var wall = new SceneObject("Wall") { Layer = GameLayers.Environment };
        var gun = Front.Tank("Alice").m_Instance.Position;
        var way = Vectors.AlongGround(Target.Position - gun);
        wall.SetPose(gun + way * 6, Rotations.Look(way));
        wall.Add(new BoxCollider { Size = new Vector3(8, 10, 0.5f) });
    }

    /// <summary>Whether a shell has struck Bob's tank since the last call.</summary>
    public static bool HasHit()
    {
        foreach (var shell in Scenes.FindAll<Explosion>().Where(Watched.Add))
            shell.onExplosion += () => hasHit |= Vector3.Distance(shell.Position, Target.Position) < Near;
        var answer = hasHit;
        hasHit = false;
        return answer;
    }
}
