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

    // Another exit is chosen only if the way to it is shorter than this share of the way to the present one. Otherwise the arrows
    // would turn to and fro between two ramps.
    private const float Shorter = 0.75f;

    // Gorges and quarries are deeper than this height in metres. Water that tanks can drive through, and leave anywhere, isn't.
    private const float Deep = -1.4f;

    // The distance in metres within which an enemy is worth staying for.
    private const float Duel = 20;

    private readonly NavigationPath path = new();
    private readonly Approach way = new();
    private Vector3? exit;
    private double fallenAt;
    private double comparedAt;

    /// <summary>The upper ends of the ramps.</summary>
    public IReadOnlyList<Vector3> Exits { get; set; } = [];

    /// <summary>The object of the <see cref="WayTrail"/>.</summary>
    public SceneObject Trail { get; set; } = null!;

    /// <summary>Places the arrows into a battle.</summary>
    public static void Place(IReadOnlyList<Vector3> exits)
    {
        var guide = new WayOut { Exits = exits, Trail = new SceneObject("WayTrail", active: false) };
        guide.Trail.Add(new WayTrail { Way = () => guide.way });
        new SceneObject("Guide").Add(guide);
    }

    protected override void OnFrame()
    {
        if (GameManager.OwnTank is not { } own)
            return;
        // Keeps up with changes of the map one by one. Many at once would take long when the way is needed.
        _ = WayGround.Mesh;
        var place = own.m_Instance.Position;
        if (!own.IsAlive || !FirmGround.IsLow(place) || (exit is null && place.Y > Deep))
        {
            fallenAt = Clock.GameTime;
            exit = null;
        }
        else if (Clock.HasPassed(fallenAt, Patience))
        {
            Compare(place);
        }
        if (exit is { } goal)
            way.To(goal);
        Trail.Active = exit is not null && !IsInDuel(own.m_Instance);
    }

    /// <summary>Whether an enemy is down here, too. The arrows would lead away from the fight.</summary>
    private static bool IsInDuel(SceneObject player) => GameManager.s_Tanks.Exists(other =>
        other.IsAlive && GameManager.AreOpponents(player, other.m_Instance) && FirmGround.IsLow(other.m_Instance.Position)
        && Vector3.Distance(player.Position, other.m_Instance.Position) < Duel);

    private void Compare(Vector3 player)
    {
        if (!Clock.HasPassed(comparedAt, Interval))
            return;
        comparedAt = Clock.GameTime;
        var least = exit is { } present ? LengthTo(present) * Shorter : float.PositiveInfinity;
        foreach (var place in Exits)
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
}
