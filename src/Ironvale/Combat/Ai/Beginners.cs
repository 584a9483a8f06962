using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Combat.Ai;

/// <summary>
/// Makes battles easier for players of the first ranks: bots drive and fire more slowly, only one at a time attacks such a
/// player, and most of its shots miss. Matches that other players can join are not changed.
/// </summary>
internal static class Beginners
{
    private const int k_LastRank = 2;

    // The variable in the bots' behaviour tree that holds the enemy a bot attacks.
    private const string k_Enemy = "Enemy";

    /// <summary>
    /// The share of shots that miss, and the least and greatest distance in metres by which they miss. The distance is longer
    /// than the 3 metres that the blast of a shell reaches.
    /// </summary>
    private const float k_WideShots = 0.75f;
    private const float k_LeastMiss = 4;
    private const float k_MostMiss = 6.5f;

    // A beginner who has less than this share of the full health, and hasn't fired for this many seconds, hides and isn't spared.
    // Such a player would wait for a long time before somebody ends this life.
    private const float k_LittleHealth = 0.4f;
    private const double k_Hiding = 10;

    // How fast bots fire, and how fast they drive and aim, relative to a player in the same vehicle. Beginners hardly hit
    // anything that drives as fast as they do.
    private const float k_Pace = 0.5f;
    private const float k_Speed = 0.6f;

    // The same while the player has to watch until the round ends.
    private const float k_HurriedPace = 3;
    private const float k_HurriedSpeed = 1.5f;

    /// <summary>Sets the pace of all bots anew, because a beginner has come, is out of the round or takes part again.</summary>
    public static void SetPaceOfBots()
    {
        if (!NetServer.IsActive)
            return;
        foreach (var tank in GameManager.Bots)
            SetPace(tank.m_Instance);
    }

    /// <summary>
    /// Slows a bot down if it fights a beginner, and hurries it while it fights only other bots and the player waits for the next
    /// round.
    /// </summary>
    public static void SetPace(SceneObject bot)
    {
        var (pace, speed) = GameManager.CanOthersJoin ? (1, 1)
            : GameManager.Instance?.rulesProcessor is { IsEndAwaited: true } ? (k_HurriedPace, k_HurriedSpeed)
            : GameManager.s_Tanks.Exists(static tank => tank.isHumanPlayer && IsBeginner(tank.m_PlayerIdentity)) ? (k_Pace, k_Speed)
            : (1, 1);
        bot.Require<Shooting>().addFiresPerSecond = pace - 1;
        bot.Require<LandVehicle>().addOnSpeed = speed - 1;
    }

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
        // Shots miss to the side, because one that goes too far or falls short could still hit the tank. It is the side on which
        // the gun already points, because a slow gun beside the tank would take seconds to turn to the other one.
        var aside = Vector3.Cross(Vector3.UnitY, beginner.Position - by.Position);
        var gun = by.Get<Shooting>()?.turret.Alive() ?? by;
        var side = Vector3.Dot(gun.Forward, aside) < 0 ? -1 : 1;
        return aside == Vector3.Zero ? aside : Vector3.Normalize(aside) * (side * random.Between(k_LeastMiss, k_MostMiss));
    }

    private static bool IsBeginner(PlayerIdentity? player) => player is { m_LocalID.Value: >= 0, patent: <= k_LastRank };

    private static bool AreSpared(SceneObject beginner, SceneObject by) =>
        IsBeginner(beginner.Get<PlayerIdentity>())
        && !GameManager.CanOthersJoin
        && !Hides(beginner)
        && GameManager.FindTankByInstance(by) is { m_IsBot: true };

    // In levels nobody has to be found, and each life counts.
    private static bool Hides(SceneObject beginner) =>
        GameManager.IsMultiPlayerMode
        && beginner.Get<HealthCustom>() is { } health && health.currentHealth < health.startingHealth * k_LittleHealth
        && beginner.Get<Shooting>() is { } gun && Clock.HasPassed(gun.FiredAt, k_Hiding);
}
