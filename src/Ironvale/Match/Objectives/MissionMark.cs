using Ironvale.Combat.Damage;

namespace Ironvale.Match.Objectives;

/// <summary>Hovers above what a level is about. While that is out of the picture, the display points at it.</summary>
public sealed class MissionMark : Component
{
    static MissionMark() => GameLoop.Resetting += s_List.Clear;

    /// <summary>All that are shown.</summary>
    public static List<MissionMark> s_List { get; } = [];

    /// <summary>What it follows, for as long as that lives; null for a place.</summary>
    [NotAuthored] public HealthCustom? Target { get; set; }

    protected override void OnEnabled() => s_List.Add(this);

    protected override void OnDisabled() => s_List.Remove(this);

    protected override void OnLateFrame()
    {
        if (Target is null)
            return;
        if (Target.IsAlive() && Target.Object.ActiveInTree && !Target.IsDeath())
            Position = Target.Position;
        else
            Object.Destroy();
    }
}
