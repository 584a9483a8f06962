namespace Ironvale.Match.Objectives;

/// <summary>The player has to destroy the boss.</summary>
public sealed class KillBos : KillLimit<TargetBos>
{
    public override string objectiveDescription => Strings.GetValue("KillBos.Description");

    public override string objectiveSummary => Strings.GetValue("KillBos.Summary");
}
