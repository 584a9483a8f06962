using Ironvale.Combat.Scenery;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.UI.Hud;

/// <summary>
/// Finds the side from which the camera sees the player's tank best while the results of a level lie over the picture: with no
/// house or tree before it, open ground around it, and its front, a wreck and a building in the picture.
/// </summary>
internal sealed class PartyView
{
    private const int k_sides = 16;

    // A ray in the direction of the view checks whether the camera sees a point. It begins this many metres before the point,
    // higher than everything on the maps.
    private const float k_far = 60;

    // A point counts as visible if the ray ends less than this many metres before it, so that low things hide nothing.
    private const float k_low = 0.8f;

    // The metres between two points that are checked.
    private const float k_step = 1.6f;

    // The distance in metres within which trees can hide the tank and what is around it, and the least height of such a tree.
    private const float k_treeReach = 20;
    private const float k_treeHeight = 1.8f;

    // The farthest wreck that still belongs in the picture, in metres.
    private const float k_wreckReach = 10;

    // The least height in metres of a building that makes the view worth more.
    private const float k_landmarkHeight = 2.5f;

    // Buildings make the view worth more only where the title and the stars of the results don't cover them: at least this far
    // from the tank, in metres to the side and upwards.
    private static readonly Vector2 s_background = new(4.5f, 3.5f);

    private const int k_scenery = GameLayers.Scenery | 1 << GameLayers.Default;

    private readonly Vector3 m_tank;
    private readonly Vector3 m_front;
    private readonly List<Vector3> m_wrecks;

    // Trees and other tall things that vehicles run over. Their colliders are only as wide as their trunks.
    private readonly List<Bounds> m_trees;

    private PartyView(SceneObject tank, IEnumerable<Vector3> wrecks)
    {
        m_tank = tank.Position;
        m_front = tank.Forward;
        m_wrecks = [.. wrecks.Where(place => Vector3.Distance(place, m_tank) < k_wreckReach)];
        m_trees =
        [
            .. Scenes.FindAll<ImpactedEfect>()
                .Where(tree => Vector3.Distance(tree.Position, m_tank) < k_treeReach)
                .Select(static tree => tree.Object.Get<MeshRenderer>()?.WorldBounds ?? Bounds.Empty)
                .Where(static tree => tree.Size.Y > k_treeHeight),
        ];
    }

    /// <param name="tank">The tank.</param>
    /// <param name="usual">The present rotation of the camera.</param>
    /// <param name="wrecks">The places of all wrecks.</param>
    /// <param name="area">What the picture shows around the tank, in metres to the right and upwards.</param>
    /// <returns>The angle in degrees by which the camera turns about the upright axis.</returns>
    public static float Find(SceneObject tank, Quaternion usual, IEnumerable<Vector3> wrecks, Rect area)
    {
        var view = new PartyView(tank, wrecks);
        var best = 0f;
        var most = float.NegativeInfinity;
        for (var side = 0; side < k_sides; side++)
        {
            var angle = side * 360f / k_sides;
            angle = angle > 180 ? angle - 360 : angle;
            // The farther the camera must turn to a side, the less the side is worth.
            var worth = view.Judge(Rotations.FromEuler(0, angle, 0) * usual, area) - MathF.Abs(angle) / 90;
            if (worth <= most)
                continue;
            most = worth;
            best = angle;
        }
        return best;
    }

    private float Judge(Quaternion rotation, Rect area)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        var ahead = Vector3.Normalize(forward with { Y = 0 });
        // The tank looks best when it faces the viewer at a slight angle.
        var worth = 3 - 4 * MathF.Abs(Vector3.Dot(m_front, -ahead) - 0.75f);
        var landmark = 0f;
        for (var x = area.X; x <= area.MaxX; x += k_step)
        {
            for (var y = area.Y; y <= area.MaxY; y += k_step)
            {
                var place = m_tank + right * x + ahead * (y / Vector3.Dot(ahead, up));
                var isOpen = IsOpen(place, forward, out var seen);
                if (MathF.Abs(x) > s_background.X && y > s_background.Y && IsLandmark(seen))
                    landmark++;
                else if (!isOpen || IsBehindTree(place, right, up))
                    worth -= WeightOf(new Vector2(x, y));
            }
        }
        worth += MathF.Min(4, landmark);
        foreach (var wreck in m_wrecks)
        {
            var at = new Vector2(Vector3.Dot(wreck - m_tank, right), Vector3.Dot(wreck - m_tank, up));
            // The best place of a wreck is to the left of the tank, and a little lower.
            if (area.Contains(at) && IsOpen(wreck, forward, out _))
                worth += 6 - Vector2.Distance(at, new Vector2(-5.5f, -1)) * 0.8f;
        }
        return worth;
    }

    /// <summary>
    /// How much it matters that a point is hidden, by its distance from the tank on the screen. Far points are mostly behind the
    /// title and the stars of the results.
    /// </summary>
    private static float WeightOf(Vector2 seen) => seen.Length() switch
    {
        < 3.5f => 6,
        < 6 => 1.5f,
        _ => 0.4f,
    };

    private bool IsBehindTree(Vector3 place, Vector3 right, Vector3 up)
    {
        foreach (var tree in m_trees)
        {
            var foot = tree.Centre with { Y = tree.Min.Y };
            var aside = Vector3.Dot(place - foot, right);
            var above = Vector3.Dot(place - foot, up);
            if (MathF.Abs(aside) < tree.Size.X / 2 && above > 0 && above < tree.Size.Y * up.Y)
                return true;
        }
        return false;
    }

    private static bool IsLandmark(Collider? thing) =>
        thing?.Object.Get<MeshRenderer>()?.WorldBounds.Size.Y > k_landmarkHeight;

    /// <summary>Whether the camera sees the ground at a point, and not something that stands in front of it.</summary>
    /// <param name="place">The point.</param>
    /// <param name="forward">The direction in which the camera looks.</param>
    /// <param name="seen">What the camera sees there; null for nothing.</param>
    private static bool IsOpen(Vector3 place, Vector3 forward, out Collider? seen)
    {
        var isHit = Probe.Ray(place - forward * k_far, forward, 2 * k_far, k_scenery, out var hit, triggers: false);
        seen = isHit ? hit.Collider : null;
        return isHit && hit.Distance > k_far - k_low;
    }
}
