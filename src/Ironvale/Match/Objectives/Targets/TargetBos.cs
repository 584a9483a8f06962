namespace Ironvale.Match.Objectives;

/// <summary>A boss, whose death counts whoever killed it.</summary>
public sealed class TargetBos : Npc
{
    protected override bool Counts(uint pNetIDByEnemy) => true;
}
