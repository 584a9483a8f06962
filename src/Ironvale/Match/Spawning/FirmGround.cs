using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Scenery;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match.Objectives;

namespace Ironvale.Match;

/// <summary>
/// Finds a place for a tank that begins a round, or returns after its destruction, at its present position instead of a spawn
/// point. The tank gets another place nearby if the present one is in deep water, under fire, in a gorge, or close to a goal or
/// to an item that the tank would pick up.
/// </summary>
internal static class FirmGround
{
    // The distance between two rings of places and the radius of the largest ring, in metres, and the number of places on a ring.
    private const float k_Stride = 3;
    private const float k_Farthest = 30;
    private const int k_Directions = 12;

    // Half the width of a tank, and the greatest difference in height of the ground below it, both in metres.
    private const float k_Girth = 2;
    private const float k_Step = 0.8f;

    // Lower ground than this, in metres, belongs to a gorge, quarry or lake on every map.
    private const float k_Low = -0.5f;

    // The greatest height of a bridge or pier above the ground below it that is still found, in metres.
    private const float k_Bridge = 2;

    // Water of at least this depth in metres counts as deep.
    private const float k_Depth = 0.3f;

    // The least distance in metres between the tank's place and a goal.
    private const float k_GoalRoom = 18;

    // The least distance in metres between the tank's place and a mine.
    private const float k_MineRoom = 5;

    // Two vehicles whose middles are at least this many metres apart don't touch, however they are turned.
    private const float k_VehicleRoom = 5.5f;

    // The least distance in metres between the tank's place and an item that it would pick up.
    private const float k_ItemRoom = 5;

    // The straight way to the nearest goal should be free for this many metres.
    private const float k_Ahead = 10;

    // A returning tank looks in a direction in which it can drive on for this many metres.
    private const float k_View = 8;

    // The danger that is added for a place where that way is blocked, for example by a wall.
    private const float k_Walled = 0.1f;

    private static readonly NavigationPath s_Way = new();

    /// <summary>The position of the match's first spawn point.</summary>
    private static Vector3? Start => SpawnManager.Instance?.GetSpawnPointByIndex(0).Position;

    /// <summary>
    /// Returns the place itself if a tank can stand there without danger, or else such a place nearby. If there is none, returns
    /// the one with the least danger.
    /// </summary>
    /// <param name="place">The place where the tank is.</param>
    /// <param name="perilAt">Rates the danger at a place; 0 means none.</param>
    public static Vector3 Near(Vector3 place, Func<Vector3, float> perilAt)
    {
        var mesh = NavigationMesh.Current;
        var best = place;
        var least = float.PositiveInfinity;
        // The tank may stay beside a mine that a living unit has laid, such as its own, but not beside other mines.
        if (mesh.FindNearest(place, k_Girth, out var below) && MathF.Abs(below.Y - place.Y) < k_Step
            && !HasMine(place, static mine => !mine.m_Explosion.owner.IsAlive()) && IsSafe(place))
            least = perilAt(place);
        var start = Start ?? place;
        for (var away = k_Stride; away <= k_Farthest && least > 0; away += k_Stride)
        {
            foreach (var wanted in Ring(place, away).OrderBy(one => Vector3.Distance(one, start)))
            {
                if (!mesh.FindNearest(AtGround(wanted), k_Stride, out var found, k_Girth))
                    continue;
                var peril = perilAt(found);
                if (peril < least && IsWalledOff(found))
                    peril += k_Walled;
                if (peril >= least || HasMine(found) || !IsSafe(found))
                    continue;
                best = found;
                least = peril;
                if (least == 0)
                    break;
            }
        }
        return best;
    }

    /// <summary>Whether a place lies in a gorge, quarry or lake.</summary>
    public static bool IsLow(Vector3 place) => place.Y < k_Low;

    /// <summary>Whether a tank that appears at a place would be close to a mine.</summary>
    public static bool HasMine(Vector3 place) => HasMine(place, static _ => true);

    /// <summary>Whether a vehicle that appears at a place could stand in another one.</summary>
    /// <param name="place">The place.</param>
    /// <param name="comer">The vehicle that appears, if it is in the match already.</param>
    public static bool HasVehicle(Vector3 place, SceneObject? comer = null) => GameManager.s_Vehicles.Exists(one =>
        one != comer && one.ActiveInTree && Vector3.Distance(one.Position, place) < k_VehicleRoom);

    /// <summary>
    /// Returns the tank's rotation if it can drive ahead from a place. If something is in the way, returns that of the free
    /// direction that is nearest to the way to the closest goal.
    /// </summary>
    public static Quaternion Facing(Vector3 place, Quaternion rotation)
    {
        var ahead = Vectors.AlongGround(Vector3.Transform(Vector3.UnitZ, rotation));
        var mesh = WayGround.Mesh;
        if (!mesh.FindNearest(place, k_Girth, out var start, k_Girth) || IsFree(ahead))
            return rotation;
        var wanted = MissionMark.s_List.MinBy(mark => Vector3.Distance(mark.Position, place)) is { Position: var goal }
            ? Vectors.AlongGround(goal - place)
            : ahead;
        var free = Ring(Vector3.Zero, 1).Where(IsFree).ToList();
        return free.Count == 0 ? rotation : Rotations.Look(free.MaxBy(way => Vector3.Dot(way, wanted)));

        bool IsFree(Vector3 way) => !mesh.IsBlocked(start, start + way * k_View, k_Girth);
    }

    /// <summary>
    /// A place on a ring has the height of the tank. This moves it up to the ground there, or down to k_Bridge above the ground,
    /// but no lower, because there may be a bridge or pier.
    /// </summary>
    private static Vector3 AtGround(Vector3 place)
    {
        var above = place with { Y = place.Y + k_Farthest };
        return Probe.Ray(above, -Vector3.UnitY, 2 * k_Farthest, 1 << GameLayers.Ground, out var ground, triggers: false)
            ? place with { Y = Math.Clamp(place.Y, ground.Point.Y, ground.Point.Y + k_Bridge) }
            : place;
    }

    private static IEnumerable<Vector3> Ring(Vector3 middle, float radius)
    {
        for (var i = 0; i < k_Directions; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / k_Directions);
            yield return middle + new Vector3(sine, 0, cosine) * radius;
        }
    }

    /// <summary>Whether a tank can stand at a place and drive away from it, and no item or goal is close.</summary>
    private static bool IsSafe(Vector3 place) => !HasItem(place) && Bears(place) && Shallows.DepthAt(place) < k_Depth
        && !Scenes.FindAll<TargetZone>().Exists(goal => Layers.Contains(goal.Visitors, GameLayers.Players)
            && Vector3.Distance(goal.Position, place) < k_GoalRoom)
        && !IsLow(place)
        && (Start is not { } start || WayGround.Mesh.FindPath(place, start, s_Way, radius: k_Girth) == PathStatus.Complete);

    /// <summary>
    /// Whether the straight way from a place to the nearest goal of the level is blocked near that place, for example by a wall.
    /// </summary>
    private static bool IsWalledOff(Vector3 place) =>
        MissionMark.s_List.MinBy(mark => Vector3.Distance(mark.Position, place)) is { Position: var goal }
        && NavigationMesh.Current.IsBlocked(place, place + Vectors.AlongGround(goal - place) * k_Ahead, k_Girth);

    private static bool HasMine(Vector3 place, Predicate<MineActivation> counts) =>
        MineActivation.s_List.Exists(mine => counts(mine) && Vector3.Distance(mine.Position, place) < k_MineRoom);

    private static bool HasItem(Vector3 place) => Scenes.FindAll<UsingItemBase>()
        .Exists(item => !item.hasUsed && Vector3.Distance(item.Position, place) < k_ItemRoom);

    /// <summary>
    /// Whether there is ground below all corners of a tank. On a frozen lake, the navigation mesh also covers holes in the ice.
    /// </summary>
    private static bool Bears(Vector3 place)
    {
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0, 0), (1, 1), (1, -1), (-1, 1), (-1, -1)])
        {
            var above = place + new Vector3(x * k_Girth, k_Step, z * k_Girth);
            if (!Probe.Ray(above, -Vector3.UnitY, 2 * k_Step, GameLayers.Scenery, out _, triggers: false))
                return false;
        }
        return true;
    }
}
