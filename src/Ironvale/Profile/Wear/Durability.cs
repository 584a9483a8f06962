using Ironvale.Combat.Vehicles;
using Ironvale.Match;

namespace Ironvale.Profile;

/// <summary>
/// Every half minute, lowers the durability of the vehicle that the player drives in a match, and raises that of all others. The
/// time while the game is closed counts as repair.
/// </summary>
public static class Durability
{
    private const int k_Period = 30_000;

    // The longest time that counts as a fight, in milliseconds: one period, and some more because timed events can be late.
    private const double k_LongestFight = 2 * k_Period;

    /// <summary>Whether a vehicle with this durability must be repaired before it goes into a match.</summary>
    public static bool IsTooLow(float durability) => durability < KvRemoteSettings.MinDirabilityToUse;

    /// <summary>Whether a destroyed vehicle with this durability must be repaired before it returns to its match.</summary>
    public static bool IsTooLowToReturn(float durability) => durability < KvRemoteSettings.MinDirabilityToContinuelWith;

    public static void Init() => TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, CalcDurabilit);

    public static void ScheduleEvent()
    {
        if (!TimeEventManager.ExistsScheduleEvent(GameConsts.k_EVENT_CALC_DURABILIT))
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_CALC_DURABILIT, k_Period);
    }

    /// <summary>The time that an unused vehicle needs until it is fully repaired.</summary>
    public static TimeSpan GetTimeRemaining(float durability) =>
        TimeSpan.FromSeconds((1 - durability * GameConsts.k_INV_maxDurability) * KvRemoteSettings.DirabilityTimeToRepair);

    public static TimeSpan GetTimeRemaining(string tankId) =>
        GetTimeRemaining(PlayerDataManager.Instance?.GetUnlockedTank(tankId).durability ?? 0);

    private static void CalcDurabilit(object? payload)
    {
        var milliseconds = Convert.ToDouble(payload);
        try
        {
            var isFighting = GameManager.Instance.IsAlive() && GameSettings.Instance?.gameType != NetworkGameType.Tutorial;
            // The first event after a start of the game also covers the time in which the game was closed. Even if a match is
            // already running, that time counts as repair and not as a fight.
            var fought = isFighting ? Math.Min(milliseconds, k_LongestFight) : 0;
            IncDurability(milliseconds - fought, []);
            if (!isFighting)
                return;
            (string, string)[] driven = [.. FindDriven()];
            if (!GameManager.GameInPause())
                DecDurabilit(fought, driven);
            IncDurability(fought, driven);
        }
        finally
        {
            TimeEventManager.ScheduleEvent(GameConsts.k_EVENT_CALC_DURABILIT, k_Period);
        }
    }

    /// <summary>The vehicles that this device's players drive, each with the id of its player.</summary>
    private static IEnumerable<(string User, string Vehicle)> FindDriven()
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank.m_PlayerIdentity is { IsLocalPlayer: true } player && tank.m_Instance.Get<LandVehicle>() is { } vehicle)
                yield return (player.m_UserID, vehicle.vehicleID);
        }
    }

    private static void DecDurabilit(double milliseconds, (string User, string Vehicle)[] driven)
    {
        var worn = (float)(milliseconds / 1000 * KvRemoteSettings.DarabilityCostPerMille);
        foreach (var (user, vehicle) in driven)
            PlayerDataManager.Instance?.decDurabilitySelectTank(vehicle, user, worn);
    }

    private static void IncDurability(double milliseconds, (string User, string Vehicle)[] inUse) =>
        PlayerDataManager.Instance?.incDurabilityAllTank(
            (float)(milliseconds * 0.1 / KvRemoteSettings.DirabilityTimeToRepair), inUse);
}
