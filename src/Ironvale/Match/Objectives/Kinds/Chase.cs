namespace Ironvale.Match.Objectives;

/// <summary>The target has to be destroyed before it is where it wants to be.</summary>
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
