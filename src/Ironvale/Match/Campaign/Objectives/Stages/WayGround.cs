using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The navigation mesh for the signs that lead the player. Ways on it go around walls, barrels and gun stands that still stand,
/// and around the mines that the player can know of. They lead through sandbags and other cover,
/// which a tank breaks in a second by driving against it. The mesh for other units also has holes where tanks
/// stand, so a way on it would make detours around the player's own tank and the enemies.
/// </summary>
internal static class WayGround
{
    /// <summary>Half the width of a tank in metres.</summary>
    public const float Girth = 1.8f;

    // Seconds from one search for things in the way to the next.
    private const double k_Interval = 0.25;

    // The height in metres of the blocked column around a mine. A bridge above a mine stays free.
    private const float k_Height = 3;

    // Mines of the player's side that are less than this many metres apart are a barrier against enemies. The player knows it and
    // finds a way between them, while a way around it could be very long.
    private const float k_Barrier = 8;

    // The least distance in metres that the way keeps from a mine, even if the mine goes off only below a vehicle. A player can't
    // follow the way exactly.
    private const float k_MineRange = 2.4f;


    private static readonly HashSet<Thing> s_present = [];
    private static readonly Dictionary<Thing, NavigationShape> s_blocked = [];
    private static readonly NavigationPath s_path = new();
    private static NavigationMesh? s_mesh;
    private static NavigationMesh? s_source;
    private static double s_checkedAt;

    static WayGround()
    {
        GameLoop.Resetting += Forget;
        Scenes.Unloaded += static _ => Forget();
    }

    /// <summary>The ground as it is now. The first call for a map takes about a tenth of a second.</summary>
    public static NavigationMesh Mesh
    {
        get
        {
            if (s_mesh is null || s_source != NavigationMesh.Current)
            {
                s_source = NavigationMesh.Current;
                s_mesh = s_source.WithoutObstacles(Girth);
                s_blocked.Clear();
                s_checkedAt = double.NegativeInfinity;
            }
            if (Clock.HasPassed(s_checkedAt, k_Interval))
            {
                s_checkedAt = Clock.GameTime;
                FindThings();
                Block(s_mesh);
            }
            s_mesh.Update();
            return s_mesh;
        }
    }

    /// <summary>Returns the corners of the way from one place to another, or as near to it as a tank gets.</summary>
    public static List<Vector3> FindWay(Vector3 from, Vector3 to)
    {
        Mesh.FindPath(from, to, s_path, radius: Girth);
        return [from, .. s_path.Corners.Skip(1)];
    }

    /// <summary>Whether a tank can drive straight from one place to another.</summary>
    public static bool IsOpen(Vector3 from, Vector3 to) => Mesh.IsOpen(from, to, Girth);

    private static void Forget()
    {
        s_mesh = s_source = null;
        s_present.Clear();
        s_blocked.Clear();
    }

    private static void FindThings()
    {
        s_present.Clear();
        foreach (var mine in MineActivation.s_List)
        {
            if (!mine.m_Explosion.exploded && IsKnown(mine))
                s_present.Add(new Thing(mine.Position, MathF.Max(k_MineRange, mine.m_SphereCollider?.Radius ?? 0)));
        }
        foreach (var obstacle in Scenes.FindAll<NavigationObstacle>())
        {
            // A barrel that has exploded is still there for some seconds, but it isn't solid any more. A way ends at the free ground
            // next to its goal, which may lie behind a gun stand. So the ground of the goals themselves is free.
            if (obstacle.Object.Get<LandVehicle>() is null && obstacle.Object.Get<Collider>() is { IsRunning: true }
                && obstacle.Object.Get<YieldsToVehicles>() is null
                && !MissionMark.s_List.Exists(mark => mark.Target?.Object == obstacle.Object))
            {
                s_present.Add(new Thing(obstacle.Object.ToWorld(obstacle.Centre), 0, obstacle.Size, obstacle.Rotation));
            }
        }
    }

    /// <summary>
    /// Whether the player should drive around a mine and can know of it: those of the level have no owner, and the player's side
    /// has its own.
    /// </summary>
    private static bool IsKnown(MineActivation mine) => mine.m_Explosion.owner is null
        || (IsOwn(mine) && !MineActivation.s_List.Exists(other =>
            other != mine && IsOwn(other) && Vector3.Distance(other.Position, mine.Position) < k_Barrier));

    private static bool IsOwn(MineActivation mine) => mine.m_Explosion is { exploded: false, owner: { } owner }
        && GameManager.OwnTank is { m_Instance: var player } && !GameManager.AreOpponents(owner, player);

    /// <summary>Blocks the ground of new things, and frees that of things that are gone or have moved.</summary>
    private static void Block(NavigationMesh mesh)
    {
        foreach (var (thing, shape) in s_blocked)
        {
            if (!s_present.Contains(thing))
            {
                mesh.Remove(shape);
                s_blocked.Remove(thing);
            }
        }
        foreach (var thing in s_present)
        {
            if (s_blocked.ContainsKey(thing))
                continue;
            s_blocked[thing] = thing.Radius > 0
                ? NavigationShape.Column(thing.Middle, thing.Radius, k_Height)
                : NavigationShape.Box(thing.Middle, thing.Size, thing.Turned);
            mesh.Add(s_blocked[thing]);
        }
    }

    /// <summary>
    /// Something that the player should drive around: a column if it has a radius, otherwise a box.
    /// </summary>
    private readonly record struct Thing(Vector3 Middle, float Radius, Vector3 Size = default, Quaternion Turned = default);
}
