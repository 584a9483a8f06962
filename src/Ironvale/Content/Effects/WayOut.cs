using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Effects;

/// <summary>
/// Shows a battle's player the way out of a gorge or quarry, with arrows on the ground. Tanks fall in easily, and the ramps are
/// hard to see from below.
/// </summary>
internal sealed class WayOut : Component
{
    // The arrows appear after this many seconds. Whoever drives straight through needs none.
    private const double Patience = 3;

    // Seconds from one comparison of the ways to the next.
    private const double Interval = 1;

    // The arrows lead to one of this many spawn points, those that are nearest as the crow flies.
    private const int Exits = 4;

    // Another exit is chosen only if the way to it is shorter than this share of the way to the present one. Otherwise the arrows
    // would turn to and fro between two ramps.
    private const float Shorter = 0.75f;

    // Nobody needs arrows who can drive straight up to higher ground, such as out of shallow water, in one of so many directions
    // and within so many metres.
    private const int Directions = 12;
    private const float Bank = 14;

    private readonly NavigationPath path = new();
    private readonly Approach way = new();
    private Vector3? exit;
    private double fallenAt;
    private double comparedAt;

    /// <summary>The object of the <see cref="WayTrail"/>.</summary>
    public SceneObject Trail { get; set; } = null!;

    /// <summary>Places the arrows into a battle.</summary>
    public static void Place()
    {
        var guide = new WayOut { Trail = new SceneObject("WayTrail", active: false) };
        guide.Trail.Add(new WayTrail { Way = () => guide.way });
        new SceneObject("Guide").Add(guide);
    }

    protected override void OnFrame()
    {
        if (GameManager.OwnTank is not { } own)
            return;
        // Keeps up with changes of the map one by one. Many at once would take long when the way is needed.
        _ = WayGround.Mesh;
        if (!own.IsAlive || !FirmGround.IsLow(own.m_Instance.Position))
        {
            fallenAt = Clock.GameTime;
            exit = null;
        }
        else if (Clock.HasPassed(fallenAt, Patience))
        {
            Compare(own.m_Instance.Position);
        }
        if (exit is { } place)
            way.To(place);
        Trail.Active = exit is not null;
    }

    private void Compare(Vector3 player)
    {
        if (!Clock.HasPassed(comparedAt, Interval))
            return;
        comparedAt = Clock.GameTime;
        if (exit is null && Enumerable.Range(0, Directions).Any(turn => IsBankAt(player, turn * 360f / Directions)))
            return;
        var least = exit is { } present ? LengthTo(present) * Shorter : float.PositiveInfinity;
        foreach (var place in SpawnManager.Instance!.Places.OrderBy(place => Vector3.Distance(place, player)).Take(Exits))
        {
            var length = LengthTo(place);
            if (length >= least)
                continue;
            least = length;
            exit = place;
        }

        float LengthTo(Vector3 place) =>
            WayGround.Mesh.FindPath(player, place, path, radius: WayGround.Girth) == PathStatus.Complete
                ? path.Length
                : float.PositiveInfinity;
    }

    private static bool IsBankAt(Vector3 player, float heading)
    {
        var wanted = player + Vector3.Transform(Vector3.UnitZ * Bank, Rotations.FromEuler(0, heading, 0));
        return WayGround.Mesh.FindNearest(wanted, Bank / 2, out var place, WayGround.Girth) && !FirmGround.IsLow(place)
            && !WayGround.Mesh.IsBlocked(player, place, WayGround.Girth);
    }
}
