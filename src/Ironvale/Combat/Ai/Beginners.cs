using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Makes battles easier for players of the first rank: only one bot at a time attacks such a player, and most of its shots miss.
/// Matches that other players can join are not changed.
/// </summary>
internal static class Beginners
{
    private const int k_FirstRank = 1;

    // The variable in the bots' behaviour tree that holds the enemy a bot attacks.
    private const string k_Enemy = "Enemy";

    /// <summary>
    /// The share of shots that miss, and the least and greatest distance in metres by which they miss. The distance is longer
    /// than the 3 metres that the blast of a shell reaches.
    /// </summary>
    private const float k_WideShots = 0.75f;
    private const float k_LeastMiss = 4;
    private const float k_MostMiss = 6.5f;

    /// <summary>Whether a bot should leave this player alone, because another bot already attacks the player.</summary>
    public static bool IsTaken(SceneObject beginner, SceneObject by)
    {
        if (!AreSpared(beginner, by))
            return false;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { m_IsBot: true, IsAlive: true, behaviorTree: { } mind } && tank.m_Instance != by
                && mind.Declares(k_Enemy) && mind.Get<SceneObject>(k_Enemy) == beginner)
                return true;
        }
        return false;
    }

    /// <summary>Returns by how much the next shot misses the player: zero for a shot that hits.</summary>
    public static Vector3 DrawMiss(SceneObject beginner, SceneObject by)
    {
        var random = RandomSource.Shared;
        if (!AreSpared(beginner, by) || random.Fraction() > k_WideShots)
            return Vector3.Zero;
        // Shots miss to the side, because one that goes too far or falls short could still hit the tank.
        var aside = Vector3.Cross(Vector3.UnitY, beginner.Position - by.Position);
        return aside == Vector3.Zero ? aside
            : Vector3.Normalize(aside) * (random.Between(k_LeastMiss, k_MostMiss) * (random.Fraction() < 0.5f ? -1 : 1));
    }

    private static bool AreSpared(SceneObject beginner, SceneObject by) =>
        beginner.Get<PlayerIdentity>() is { m_LocalID.Value: >= 0, patent: <= k_FirstRank }
        && !GameManager.CanOthersJoin
        && GameManager.FindTankByInstance(by) is { m_IsBot: true };
}
