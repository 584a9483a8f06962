namespace Ironvale.Match.Objectives;

/// <summary>The player has to reach a zone.</summary>
public sealed class GetToLocation : Objective
{
    public override string objectiveDescription => Strings.GetValue("GetToLocation.Description");

    protected override void EntersZone(SceneObject zoneObject, TargetZone zone) => Achieved();
}
