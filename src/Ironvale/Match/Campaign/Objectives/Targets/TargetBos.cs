namespace Ironvale.Match.Objectives;

/// <summary>A boss. Its death counts even if the player didn't cause it.</summary>
public sealed class TargetBos : Npc
{
    protected override bool Counts(uint pNetIDByEnemy) => true;
}
