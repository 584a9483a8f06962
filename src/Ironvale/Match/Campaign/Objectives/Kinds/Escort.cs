namespace Ironvale.Match.Objectives;

/// <summary>The target that the level marks as its primary one has to reach a zone alive.</summary>
public sealed class Escort : Objective
{
    public override string objectiveDescription => Strings.GetValue("Escort.Description");

    public override string objectiveSummary => Strings.GetValue("Escort.Summary");

    public override bool IsAbout(SceneObject target) => TargetNpc.IsPrimary(target);

    protected override void EntersZone(SceneObject zoneObject, TargetZone zone)
    {
        if (TargetNpc.IsPrimary(zoneObject))
            Achieved();
    }

    protected override void DestroyNpc(Npc npc)
    {
        if (npc is TargetNpc { isPrimaryObjective: true })
            Failed();
    }
}
