namespace Ironvale.Match.Objectives;

/// <summary>Several targets have to be destroyed before the first of them is where it wants to be.</summary>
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
