using Ironvale.Combat.Damage;

namespace Ironvale.Match.Objectives;

/// <summary>Hovers above what a level is about. While that is out of the picture, the display points at it.</summary>
public sealed class MissionMark : Component
{
    static MissionMark() => GameLoop.Resetting += s_List.Clear;

    /// <summary>All that are shown.</summary>
    public static List<MissionMark> s_List { get; } = [];

    /// <summary>It follows the first of them that lives, and goes with the last; none for a place.</summary>
    [NotAuthored] public List<HealthCustom> Targets { get; } = [];

    /// <summary>The one that it follows now.</summary>
    public HealthCustom? Target => Targets.Find(static one => one.IsAlive() && one.Object.ActiveInTree && !one.IsDeath());

    /// <summary>Removes the marks of all other targets. Those of places stay.</summary>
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
