namespace Ironvale.Match.Objectives;

/// <summary>A target of which the mission may depend.</summary>
public sealed class TargetNpc : Npc
{
    /// <summary>Then its death counts also if the player didn't cause it.</summary>
    public bool isPrimaryObjective { get; set; }

    /// <summary>Whether the mission depends on the thing to which that part belongs.</summary>
    public static bool IsPrimary(SceneObject part) => part.GetInAncestors<TargetNpc>() is { isPrimaryObjective: true };

    protected override bool Counts(uint pNetIDByEnemy) => isPrimaryObjective || base.Counts(pNetIDByEnemy);
}
