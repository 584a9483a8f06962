/*
 * Narrows KillLimit to TargetBos and supplies its two texts, looked up anew at each read.
 */
namespace Ironvale.Match.Objectives;

/// <summary>The boss has to fall.</summary>
public sealed class KillBos : KillLimit<TargetBos>
{
    public override string objectiveDescription => Strings.GetValue("KillBos.Description");

    public override string objectiveSummary => Strings.GetValue("KillBos.Summary");
}
