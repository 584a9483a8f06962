namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy the target before it reaches the zone to which it drives.</summary>
public sealed class Chase : KillLimit<TargetNpc>
{
    public override string objectiveDescription => Strings.GetValue("Chase.Description");

    public override string objectiveSummary => Strings.GetValue("Chase.Summary");

    protected override void EntersZone(SceneObject zoneObject, TargetZone zone)
    {
        if (TargetNpc.IsPrimary(zoneObject))
            Failed();
    }
}
