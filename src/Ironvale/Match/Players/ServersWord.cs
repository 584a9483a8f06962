using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;

namespace Ironvale.Match;

/// <summary>
/// On a client: decides what the match's server can change in the profile of this device's player. The server may be a changed
/// program on another player's device, so only what this device has seen counts, and not more than a match can bring.
/// </summary>
internal static class ServersWord
{
    /// <summary>Seconds after a kill in which the server can report what it means for achievements.</summary>
    private const double k_Fresh = 1;

    // The limits leave twice the room that the best players need. Kills are counted in tanks: lesser units count as their share
    // of a tank's points.
    private static Allowance s_Kills = new();
    private static Allowance s_Coins = new();
    private static Allowance s_Equipment = new();
    private static Allowance s_Wear = new();

    // The tanks that this device's player has just destroyed, with the deeds that each was reported for.
    private static readonly List<(double At, Weapon Weapon, HashSet<Deed> Deeds)> s_Victims = [];

    // What was reported for the end of this match.
    private static readonly HashSet<Deed> s_Ends = [];

    // How many tanks this device's player has destroyed in this match.
    private static int s_Score;

    static ServersWord()
    {
        GameLoop.Resetting += Reset;
        Reset();
    }

    public static void EndMatch()
    {
        s_Victims.Clear();
        s_Ends.Clear();
        s_Score = 0;
    }

    /// <summary>Whether this device's player can have destroyed one more unit.</summary>
    public static bool CanHaveDestroyed(SceneObject unit) =>
        NetServer.IsActive || s_Kills.Take(ScoreManager.CalcPoints(unit) / (double)Math.Max(1, ScoreManager.PointsOfTank));

    /// <summary>Whether this device's player can have collected one more coin.</summary>
    public static bool CanHaveFoundCoin() => NetServer.IsActive || s_Coins.Take();

    /// <summary>Whether this device's player can have found one more piece of equipment on the map.</summary>
    public static bool CanHaveFoundEquipment() => NetServer.IsActive || s_Equipment.Take();

    /// <summary>Whether the vehicle of this device's player wears by one more death.</summary>
    public static bool CanHaveWorn() => NetServer.IsActive || s_Wear.Take();

    /// <summary>Notes that this device's player has destroyed a tank.</summary>
    public static void SeeVictim(Weapon weapon)
    {
        if (NetServer.IsActive)
            return;
        s_Victims.RemoveAll(static victim => Clock.HasPassed(victim.At, k_Fresh));
        s_Victims.Add((Clock.GameTime, weapon, []));
        s_Score++;
    }

    /// <summary>
    /// Whether this device's player can have done what the server reports. Each destroyed tank and each match counts once.
    /// </summary>
    /// <param name="deed">What the player has done.</param>
    /// <param name="deaths">How often the player was destroyed in this match.</param>
    public static bool CanHaveDone(Deed? deed, int deaths) => NetServer.IsActive || deed switch
    {
        Deed.DestroyTank or Deed.DestroyFirstTank => Claim(deed.Value, 1, static _ => true),
        Deed.DestroyWithFire => Claim(deed.Value, 1, static weapon => weapon == Weapon.Fire),
        Deed.DestroyWithMine => Claim(deed.Value, 1, static weapon => weapon == Weapon.TankMine),
        Deed.DestroyTwoAtOnce => Claim(deed.Value, 2, static _ => true),
        // While the device was offline for a moment, a bot may have destroyed some tanks for the player.
        Deed.WinUnbeaten => deaths == 0 && s_Score * 2 >= GameManager.Instance?.rulesProcessor?.ScoreTarget
            && s_Ends.Add(deed.Value),
        Deed.WinMatch or Deed.FinishMatch => s_Ends.Add(deed.Value),
        _ => false,
    };

    private static bool Claim(Deed deed, int count, Predicate<Weapon> isRight)
    {
        var victims = s_Victims.FindAll(victim =>
            !Clock.HasPassed(victim.At, k_Fresh) && isRight(victim.Weapon) && !victim.Deeds.Contains(deed));
        if (victims.Count < count)
            return false;
        foreach (var (_, _, deeds) in victims.Take(count))
            deeds.Add(deed);
        return true;
    }

    private static void Reset()
    {
        s_Kills = new Allowance { Most = 12, PerSecond = 0.15 };
        s_Coins = new Allowance { Most = 600, PerSecond = 6 };
        s_Equipment = new Allowance { Most = 6, PerSecond = 0.1 };
        s_Wear = new Allowance { Most = 4, PerSecond = 0.05 };
        EndMatch();
    }
}
