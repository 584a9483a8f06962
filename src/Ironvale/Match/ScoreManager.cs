using Ironvale.Combat.Weapons;

namespace Ironvale.Match;

/// <summary>What players earn for what they destroy, and the rank that follows. Kills count only in scenes with one.</summary>
public sealed partial class ScoreManager : Singleton<ScoreManager>
{
    /// <summary>Called on every peer for everything that dies. The points count on the killer's own device.</summary>
    public static void ComputerScoreOnDeath(SceneObject dead, SceneObject? byEnemy, Weapon weapon) { }

    /// <summary>The rank for so many points, from 1 on.</summary>
    public static int CalcLevel(uint points) => throw new NotImplementedException();

    /// <summary>The points for destroying an object.</summary>
    public static uint CalcPoints(SceneObject dead) => throw new NotImplementedException();

    /// <summary>From the first rank on, without the last.</summary>
    public static LevelItemDetail[] getScoreLevels() => throw new NotImplementedException();

    public static void ToNextLevel(
        uint points, out float remainingPercent, out int remainingPoints, out int nextThreshold) =>
        throw new NotImplementedException();
}
