/*
 * Achieves the objective when the primary target is destroyed, provided that no other TargetNpc
 * was destroyed earlier in the round.
 */
namespace Ironvale.Match.Objectives;

/// <summary>The important target has to be destroyed before the player destroys any other target.</summary>
public sealed class EscortUntilTargetDies : Objective
{
    /// <summary>
    /// Stays set until the next round starts; until then, destroying the primary target no longer
    /// achieves the objective.
    /// </summary>
    private bool m_FailedObjective;

    public override string objectiveDescription => Strings.GetValue("Escort.Description");

    public override string objectiveSummary => Strings.GetValue("Escort.Summary");

    public override bool IsAbout(SceneObject target) => TargetNpc.IsPrimary(target);

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        m_FailedObjective = false;
    }

    protected override void DestroyNpc(Npc npc)
    {
        // Other kinds of Npc count neither for nor against the player.
        if (npc is not TargetNpc target)
            return;
        if (!target.isPrimaryObjective)
            m_FailedObjective = true;
        else if (!m_FailedObjective)
            Achieved();
    }
}
