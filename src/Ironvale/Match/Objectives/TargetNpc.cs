namespace Ironvale.Match.Objectives;

/// <summary>A target of which the mission may depend.</summary>
public sealed class TargetNpc : Npc
{
    /// <summary>Then its death counts whoever killed it.</summary>
    public bool isPrimaryObjective { get; set; }

    protected override bool Counts(uint pNetIDByEnemy) => isPrimaryObjective || base.Counts(pNetIDByEnemy);
}
