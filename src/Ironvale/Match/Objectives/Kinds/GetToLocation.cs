namespace Ironvale.Match.Objectives;

/// <summary>A zone has to be reached.</summary>
public sealed class GetToLocation : Objective
{
    public override string objectiveDescription => Strings.GetValue("GetToLocation.Description");

    protected override void EntersZone(SceneObject zoneObject, TargetZone zone) => Achieved();
}
