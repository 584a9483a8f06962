using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Bots go easy on players of the first rank: one at a time takes them on, and most of its shots go wide. Whoever fights well
/// leaves that rank after a battle or two. Where people play together all are treated alike.
/// </summary>
internal static class Beginners
{
    private const int k_FirstRank = 1;

    // The variable of the bots' tree.
    private const string k_Enemy = "Enemy";

    /// <summary>The share of shots that go wide, and by how many metres: a shell's blast reaches 3.</summary>
    private const float k_WideShots = 0.75f;
    private const float k_LeastMiss = 4;
    private const float k_MostMiss = 6.5f;

    /// <summary>Whether that unit is a bot that would better leave this one alone, since another bot fights him already.</summary>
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

    /// <summary>How far beside him the next shot goes.</summary>
    public static Vector3 DrawMiss(SceneObject beginner, SceneObject by)
    {
        var random = RandomSource.Shared;
        if (!AreSpared(beginner, by) || random.Fraction() > k_WideShots)
            return Vector3.Zero;
        // What goes too far or not far enough meets him all the same.
        var aside = Vector3.Cross(Vector3.UnitY, beginner.Position - by.Position);
        return aside == Vector3.Zero ? aside
            : Vector3.Normalize(aside) * (random.Between(k_LeastMiss, k_MostMiss) * (random.Fraction() < 0.5f ? -1 : 1));
    }

    private static bool AreSpared(SceneObject beginner, SceneObject by) =>
        beginner.Get<PlayerIdentity>() is { m_LocalID.Value: >= 0, patent: <= k_FirstRank }
        && !GameManager.CanOthersJoin
        && GameManager.FindTankByInstance(by) is { m_IsBot: true };
}
