using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;

namespace Ironvale.Match.Objectives;

/// <summary>
/// A mark above a target or place of the mission. While it is off the screen, an arrow at the screen's edge shows the way to it.
/// Marks in about the same direction share one arrow.
/// </summary>
public sealed class MissionMark : Component
{
    // Seconds from one search for a place from which the player can attack the target to the next, and the speed in metres per
    // second at which the player is expected to drive there.
    private const double k_PostInterval = 1.2;
    private const float k_PlayerSpeed = 3.5f;

    // The longest time in seconds that the player should have to wait for a target. During a longer wait, other enemies
    // would come.
    private const float k_LongestWait = 12;

    // For FindView. k_ViewRange: the distance in metres between the target and a place from which the player shoots at it.
    // k_Views: the number of such places that are tried, on a circle around the target. k_Detour: the player drives to such a
    // place only if this saves more than this many metres.
    private const float k_ViewRange = 15;
    private const int k_Views = 12;
    private const float k_Detour = 6;

    // The player has reached such a place at this distance in metres.
    private const float k_Reached = 3;

    // For IsBefore and IsInPicture, in metres. k_Before: the greatest distance between a player and a mark. k_InRange: the
    // greatest distance if the mark is in the picture. k_EyeHeight: the height at which scenery hides a target. k_Step: the
    // greatest difference in height, which a tank can drive up.
    private const float k_Before = 18;
    private const float k_InRange = 26;
    private const float k_EyeHeight = 2;
    private const float k_Step = 2;

    // Another mark becomes the nearest one only when the way to it is shorter than this share of the way to the present one.
    // Otherwise arrows would turn to and fro between two marks.
    private const float k_Shorter = 0.75f;

    // The way to a target that drives to and fro counts as this many times longer.
    private const float k_Elusive = 2.5f;

    private static MissionMark? s_nearest;

    private readonly NavigationPath m_Path = new();
    private double m_PostFoundAt = double.NegativeInfinity;
    private Vector3? m_Post;

    static MissionMark() => GameLoop.Resetting += static () =>
    {
        s_List.Clear();
        s_nearest = null;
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

    /// <summary>
    /// Whether the target drives to and fro. The player is led to it only if it is much nearer than everything else, because the
    /// arrows on the ground would turn with it.
    /// </summary>
    public bool IsElusive { get; set; }

    /// <summary>
    /// The way on which the player can drive to the mark. To a target that drives away, it leads where the player can wait for it
    /// if that is nearer. To an enemy behind water or mines, it leads where the player can shoot at the enemy.
    /// </summary>
    public Approach Approach { get; } = new();

    /// <summary>
    /// The mark to which the player has the shortest way to drive; null if there are no marks. As long as this mark exists, it is
    /// only replaced by one with a clearly shorter way. After the call, the mark's <see cref="Approach"/> is up to date.
    /// </summary>
    public static MissionMark? Nearest
    {
        get
        {
            s_List.ForEach(static mark => mark.FindApproach());
            var nearest = s_List.MinBy(static mark => mark.Remoteness);
            if (s_nearest is null || !s_List.Contains(s_nearest)
                || nearest!.Remoteness < s_nearest.Remoteness * k_Shorter)
                s_nearest = nearest;
            return s_nearest;
        }
    }

    private float Remoteness => Approach.Length * (IsElusive ? k_Elusive : 1);

    /// <summary>Brings the mark's <see cref="Approach"/> up to date.</summary>
    public void FindApproach()
    {
        if (Clock.HasPassed(m_PostFoundAt, k_PostInterval))
        {
            m_PostFoundAt = Clock.GameTime;
            m_Post = Speed > 0 ? FindMeeting() : FindView();
        }
        Approach.To(m_Post ?? Position);
    }

    /// <summary>
    /// Whether the mark is in the picture and near a player at this place, whatever lies between. A mark above or below a cliff
    /// doesn't count, because cliffs are hard to see from above.
    /// </summary>
    public bool IsInPicture(Vector3 place) => Vector3.Distance(Position, place) < k_InRange
        && MathF.Abs(Position.Y - place.Y) < k_Step && Camera.Main?.Shows(Position) == true;

    /// <summary>
    /// Whether the mark is close to a player at this place, with nothing but open ground between, so that the player needs no
    /// other sign. A target that the player sees may be farther away and behind a railing, because it can be shot at from here. A
    /// unit that the player protects may be behind anything, because it is enough to stay close to it.
    /// </summary>
    public bool IsBefore(Vector3 place)
    {
        var isShot = Target is not null && IsInPicture(place);
        if (isShot && Vector3.Distance(Position, place) < k_Before && GameManager.OwnTank is { m_Instance: var own }
            && !GameManager.AreOpponents(Target!.Object, own))
            return true;
        return Vector3.Distance(Position, place) < (isShot ? k_InRange : k_Before) && MathF.Abs(Position.Y - place.Y) < k_Step
            && !(isShot ? IsHidden(place) : DrivableGround.IsWallBetween(place, Position));
    }

    /// <summary>The target that the mark follows now.</summary>
    public HealthCustom? Target => Targets.Find(static one => one.IsAlive() && one.Object.ActiveInTree && !one.IsDeath());

    /// <summary>The distance in metres from a place to the mark or to the way of its target.</summary>
    public float DistanceTo(Vector3 place) =>
        Way.Select(point => Vector3.Distance(point, place)).Append(Vector3.Distance(Position, place)).Min();

    /// <summary>The metres that the target still has to drive to the end of its way; null if it has none.</summary>
    public float? WayLeft
    {
        get
        {
            var nearest = float.PositiveInfinity;
            float? left = null;
            var behind = 0f;
            for (var i = Way.Count - 2; i >= 0; i--)
            {
                var (from, to) = (Way[i], Way[i + 1]);
                var length = Vector3.Distance(from, to);
                var share = Math.Clamp(Vector3.Dot(Position - from, to - from) / MathF.Max(length * length, 1e-4f), 0, 1);
                var aside = Vector3.Distance(Vector3.Lerp(from, to, share), Position);
                if (aside < nearest)
                {
                    nearest = aside;
                    left = behind + length * (1 - share);
                }
                behind += length;
            }
            return left;
        }
    }

    /// <summary>Removes each mark whose targets all fail the condition. Marks at fixed places stay.</summary>
    public static void KeepThose(Predicate<SceneObject> matter)
    {
        foreach (var mark in s_List.FindAll(mark => mark.Targets.Count > 0 && !mark.Targets.Exists(one => matter(one.Object))))
            mark.Object.Destroy();
    }

    /// <summary>
    /// Returns a point of the target's way where the player can wait for the target, arriving shortly before it. Of several such
    /// points it is the one with the shortest drive. Null if there is none, or if the drive to the target itself is shorter.
    /// </summary>
    private Vector3? FindMeeting()
    {
        Vector3? meeting = null;
        if (GameManager.OwnTank is not { IsAlive: true, m_Instance.Position: var player } || WayLeft is not { } left)
            return meeting;
        var least = LengthFrom(player, Position);
        var behind = 0f;
        for (var i = Way.Count - 1; i >= 0 && behind < left; i--)
        {
            var length = LengthFrom(player, Way[i]);
            var wait = (left - behind) / Speed - length / k_PlayerSpeed;
            if (length < least && wait is > 0 and < k_LongestWait)
            {
                least = length;
                meeting = Way[i];
            }
            behind += i > 0 ? Vector3.Distance(Way[i - 1], Way[i]) : 0;
        }
        return meeting;
    }

    /// <summary>
    /// Returns the place with the shortest drive from which the player can shoot at the target. Null if the drive to the target
    /// itself is hardly longer, if the player can shoot from here, or if the target is no enemy. A former place is kept until the
    /// player has reached it, sees the target from nearer than there, or has a clearly shorter drive to another one.
    /// </summary>
    private Vector3? FindView()
    {
        if (Target is not { } target || GameManager.OwnTank is not { IsAlive: true, m_Instance: var own }
            || !GameManager.AreOpponents(target.Object, own))
            return null;
        var player = own.Position;
        // The player shoots at the target before the end of the way to it.
        var least = LengthFrom(player, Position) - k_ViewRange - k_Detour;
        if (least <= Vector3.Distance(player, Position) - k_ViewRange || IsView(player, k_Before))
            return null;
        Vector3? best = null;
        if (m_Post is { } former && Vector3.Distance(player, former) > k_Reached && IsView(former, k_InRange)
            && !IsView(player, Vector3.Distance(former, Position)))
        {
            least = MathF.Min(least + k_Detour, LengthFrom(player, former) - k_Detour);
            best = FirstView(former);
        }
        for (var i = 0; i < k_Views; i++)
        {
            var (x, z) = MathF.SinCos(i * MathF.Tau / k_Views);
            var wanted = Position + new Vector3(x, 0, z) * k_ViewRange;
            if (!WayGround.Mesh.FindNearest(wanted, k_Step, out var place, WayGround.Girth)
                || Vector3.Distance(player, place) >= least || !IsView(place, k_Before))
                continue;
            var length = LengthFrom(player, place);
            if (length >= least)
                continue;
            least = length;
            best = FirstView(place);
        }
        return best;
    }

    /// <summary>Returns the first place on the way found last from which the target can be shot at, or else its end.</summary>
    private Vector3 FirstView(Vector3 end)
    {
        for (var i = 1; i < m_Path.Corners.Count; i++)
        {
            var (from, to) = (m_Path.Corners[i - 1], m_Path.Corners[i]);
            var length = Vector3.Distance(from, to);
            for (var metres = 0f; metres < length; metres++)
            {
                if (Vector3.Lerp(from, to, metres / length) is var place && IsView(place, k_Before))
                    return place;
            }
        }
        return end;
    }

    /// <summary>
    /// Whether the target is less than a number of metres away from a place, at about the same height, with nothing but railings
    /// between.
    /// </summary>
    private bool IsView(Vector3 place, float range) => Vector3.Distance(place, Position) < range
        && MathF.Abs(place.Y - Position.Y) < k_Step && !IsHidden(place);

    private bool IsHidden(Vector3 place)
    {
        var above = Vector3.UnitY * k_EyeHeight;
        return Probe.IsBlocked(place + above, Position + above, GameLayers.Scenery);
    }

    private float LengthFrom(Vector3 player, Vector3 place) =>
        WayGround.Mesh.FindPath(player, place, m_Path, radius: WayGround.Girth) == PathStatus.Complete
            ? m_Path.Length
            : float.PositiveInfinity;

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
