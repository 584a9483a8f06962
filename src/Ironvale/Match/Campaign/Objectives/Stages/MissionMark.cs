using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;

namespace Ironvale.Match.Objectives;

/// <summary>
/// A mark above a target or place of the mission. While it is off the screen, an arrow at the screen's edge shows the way to it.
/// Marks in about the same direction share one arrow.
/// </summary>
public sealed class MissionMark : Component
{
    // The speed in metres per second at which the player is expected to drive.
    private const float k_PlayerSpeed = 3.5f;

    // The player needs no way to a mark within this many metres, if nothing is between.
    private const float k_Near = 20;

    // The height in metres at which scenery hides a target, and the greatest difference in height that isn't a cliff.
    private const float k_EyeHeight = 2;
    private const float k_Step = 2;

    // The way to a goal that isn't shot at ends at most this many metres from it.
    private const float k_Reached = 4;

    private static readonly Approach s_way = new();

    static MissionMark() => GameLoop.Resetting += static () =>
    {
        s_List.Clear();
        s_way.Forget();
    };

    /// <summary>All marks that are shown.</summary>
    public static List<MissionMark> s_List { get; } = [];

    /// <summary>
    /// The mark's targets. It follows the first living one, and is destroyed when none is left. Empty for a mark at a fixed
    /// place.
    /// </summary>
    public List<HealthCustom> Targets { get; } = [];

    /// <summary>
    /// The route of a target that drives. The player can wait for the target anywhere along it. Empty for other targets.
    /// </summary>
    public List<Vector3> Way { get; } = [];

    /// <summary>
    /// The speed in metres per second of a target that the player has to stop on its <see cref="Way"/>; 0 for all others.
    /// </summary>
    public float Speed { get; set; }

    /// <summary>The way that all signs show to the player.</summary>
    public static Approach Approach
    {
        get
        {
            s_way.To(s_List);
            return s_way;
        }
    }

    /// <summary>
    /// Whether a player at this place needs no way to the mark. An enemy can be shot at from here, and a unit that the player
    /// protects is near. The way to any other goal is short and straight.
    /// </summary>
    public bool IsBefore(Vector3 place) => Target?.Object is not { } target
        ? IsNear(place, Position) && WayGround.IsOpen(place, Position)
        : GameManager.OwnTank is { m_Instance: var own } && !GameManager.AreOpponents(target, own)
            ? IsNear(place, Position)
            : CanShootAt(target, place);

    /// <summary>Whether a player at this place sees a unit and can shoot at it.</summary>
    public static bool CanShootAt(SceneObject unit, Vector3 place)
    {
        var above = Vector3.UnitY * k_EyeHeight;
        var at = unit.Get<RagdollManager>()?.BodyPosition ?? unit.Position;
        return IsNear(place, unit.Get<Heli>() is null ? at : at with { Y = place.Y })
            && !Probe.IsBlocked(place + above, at + above, GameLayers.Scenery);
    }

    // A cliff lies between places of different heights.
    private static bool IsNear(Vector3 one, Vector3 other) =>
        Vector3.Distance(one, other) < k_Near && MathF.Abs(one.Y - other.Y) < k_Step;

    /// <summary>The target that the mark follows now.</summary>
    public HealthCustom? Target => Targets.Find(static one => one.IsAlive() && one.Object.ActiveInTree && !one.IsDeath());

    /// <summary>The metres that the target still has to drive to the end of its way; null if it has none.</summary>
    public float? WayLeft => Way.Count > 0 ? LeftFrom(Position) : null;

    private float LeftFrom(Vector3 place)
    {
        var next = Enumerable.Range(1, Way.Count - 1)
            .MinBy(corner => Vector3.Distance(Approach.NearestOn(Way, corner, place), place));
        return Approach.LengthOf([place, .. Way.Skip(next)]);
    }

    /// <summary>Removes each mark whose targets all fail the condition. Marks at fixed places stay.</summary>
    public static void KeepThose(Predicate<SceneObject> matter)
    {
        foreach (var mark in s_List.FindAll(mark => mark.Targets.Count > 0 && !mark.Targets.Exists(one => matter(one.Object))))
            mark.Object.Destroy();
    }

    /// <summary>
    /// Returns the way from the player to the mark. It ends where the player can first shoot at the target. To a target that
    /// escapes, it leads to the first point at which the player can still meet it.
    /// </summary>
    internal List<Vector3> FindWay(Vector3 player)
    {
        if (Speed > 0 && WayLeft is { } left)
        {
            foreach (var point in Way.Where(point => LeftFrom(point) < left))
            {
                if (WayGround.FindWay(player, point) is var way && CanMeet(point, Approach.LengthOf(way)))
                    return way;
            }
        }
        return UntilInSight(WayGround.FindWay(player, Position));
    }

    /// <summary>Whether a way still leads to the mark, which may have moved since.</summary>
    internal bool IsServedBy(Approach way) => Target is null
        ? Vector3.Distance(way.Corners[^1], Position) < k_Reached
        : IsBefore(way.Corners[^1]) || (Speed > 0 && CanMeet(way.Corners[^1], way.Length));

    private bool CanMeet(Vector3 place, float drive) => drive / k_PlayerSpeed < (WayLeft - LeftFrom(place)) / Speed;

    private List<Vector3> UntilInSight(List<Vector3> way)
    {
        if (Target is null)
            return way;
        for (var i = 1; i < way.Count; i++)
        {
            var length = Vector3.Distance(way[i - 1], way[i]);
            for (var metres = 0f; metres < length; metres++)
            {
                if (Vector3.Lerp(way[i - 1], way[i], metres / length) is var place && IsBefore(place))
                    return [.. way.Take(i), place];
            }
        }
        return way;
    }

    protected override void OnEnabled() => s_List.Add(this);

    protected override void OnDisabled() => s_List.Remove(this);

    protected override void OnLateFrame()
    {
        if (Targets.Count == 0)
            return;
        if (Target is { } target)
            Position = target.Object.Get<RagdollManager>()?.BodyPosition ?? target.Position;
        else
            Object.Destroy();
    }
}
