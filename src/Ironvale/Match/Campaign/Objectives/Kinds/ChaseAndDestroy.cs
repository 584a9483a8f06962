namespace Ironvale.Match.Objectives;

/// <summary>
/// The player has to destroy several targets before the most important one reaches the zone to which it drives.
/// </summary>
public sealed class ChaseAndDestroy : TargetNpcKillLimit
{
    public override string objectiveDescription => Strings.GetValue("ChaseAndDestroy.Description");

    public override string objectiveSummary => Strings.GetValue("ChaseAndDestroy.Summary");

    protected override void EntersZone(SceneObject zoneObject, TargetZone zone)
    {
        if (TargetNpc.IsPrimary(zoneObject))
            Failed();
    }
}
