namespace Ironvale.Match.Objectives;

/// <summary>Targets on which the mission may depend. Whoever else falls doesn't count, and so the text tells them apart.</summary>
public class TargetNpcKillLimit : KillLimit<TargetNpc>
{
    public override string objectiveDescription =>
        m_IsSecondaryEnemy ? base.objectiveDescription : Strings.GetValue("TargetNpcKillLimit.Description", m_KillsForSuccess);
}
