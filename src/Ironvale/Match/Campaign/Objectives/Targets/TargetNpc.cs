namespace Ironvale.Match.Objectives;

/// <summary>A target that can be important for the mission.</summary>
public sealed class TargetNpc : Npc
{
    /// <summary>Whether the target is important. Then its death counts even if the player didn't cause it.</summary>
    public bool isPrimaryObjective { get; set; }

    /// <summary>Whether the part belongs to an important target.</summary>
    public static bool IsPrimary(SceneObject part) => part.GetInAncestors<TargetNpc>() is { isPrimaryObjective: true };

    protected override bool Counts(uint pNetIDByEnemy) => isPrimaryObjective || base.Counts(pNetIDByEnemy);
}
