namespace Ironvale.Match.Objectives;

/// <summary>A boss whose death is an objective of a campaign level, whoever causes it.</summary>
public sealed class TargetBos : Npc
{
    protected override bool Counts(uint pNetIDByEnemy) => true;
}
