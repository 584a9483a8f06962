using Ironvale.Combat.Damage;

namespace Ironvale.Match.Objectives;

/// <summary>
/// A mark above a target or place of the mission. While it is off the screen, an arrow at the screen's edge points towards it.
/// </summary>
public sealed class MissionMark : Component
{
    static MissionMark() => GameLoop.Resetting += s_List.Clear;

    /// <summary>All marks that are shown.</summary>
    public static List<MissionMark> s_List { get; } = [];

    /// <summary>
    /// The mark's targets. It follows the first living one, and is destroyed when none is left. Empty for a mark at a fixed
    /// place.
    /// </summary>
    [NotAuthored] public List<HealthCustom> Targets { get; } = [];

    /// <summary>
    /// The route of a target that drives. The player can wait for the target anywhere along it. Empty for other targets.
    /// </summary>
    [NotAuthored] public List<Vector3> Way { get; } = [];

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

    protected override void OnEnabled() => s_List.Add(this);

    protected override void OnDisabled() => s_List.Remove(this);

    protected override void OnLateFrame()
    {
        if (Targets.Count == 0)
            return;
        if (Target is { } target)
            Position = target.Position;
        else
            Object.Destroy();
    }
}
