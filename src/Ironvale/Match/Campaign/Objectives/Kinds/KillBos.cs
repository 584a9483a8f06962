namespace Ironvale.Match.Objectives;

/// <summary>The boss has to be destroyed, no matter by whom.</summary>
public sealed class KillBos : KillLimit<TargetBos>
{
    public override string objectiveDescription => Strings.GetValue("KillBos.Description");

    public override string objectiveSummary => Strings.GetValue("KillBos.Summary");
}
