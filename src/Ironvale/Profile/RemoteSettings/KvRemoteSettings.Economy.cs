using Ironvale.Engine.Services;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

// Settings of advertising, prices, the wear of vehicles, and rewards.
public static partial class KvRemoteSettings
{
    /// <summary>The coins for a video that the player watches to get coins, without those that boosters add.</summary>
    public static int COINS_PER_REWARD => RemoteSettings.GetInt("AD.COINS_PER_REWARD", 50);

    public static bool ADSARDENT_ENABLED => RemoteSettings.GetBool("AD.ADSARDENT_ENABLED", true);
    public static bool ADMOB_ENABLED => RemoteSettings.GetBool("AD.ADMOB_ENABLED", true);
    public static bool ADMOB_BANNER_ENABLED => RemoteSettings.GetBool("AD.ADMOB_BANNER_ENABLED", false);
    public static bool ADBUDDIZ_ENABLED => RemoteSettings.GetBool("AD.ADBUDDIZ_ENABLED", true);

    /// <summary>
    /// This and the following two settings are the positions of the advertising networks in the order in which they are tried.
    /// </summary>
    public static int ADMOB_ORDER => RemoteSettings.GetInt("AD.ADMOB_ORDER", 1);

    public static int ADSARDENT_ORDER => RemoteSettings.GetInt("AD.ADSARDENT_ORDER", 2);
    public static int ADBUDDIZ_ORDER => RemoteSettings.GetInt("AD.ADBUDDIZ_ORDER", 3);
    public static int AD_MAX_PER_SESSION => RemoteSettings.GetInt("AD.MAX_PER_SESSION", 3);

    /// <summary>
    /// The seconds from the first start of the program to the first offer of a video, and from a video to the next offer.
    /// </summary>
    public static int AD_TIME_TO_OFFER => RemoteSettings.GetInt("AD.TIME_TO_OFFER", 180);

    /// <summary>
    /// The seconds between a video that lets the player continue a lost level and the next offer of such a video.
    /// </summary>
    public static int AD_TIME_REPLAY_TO_OFFER => RemoteSettings.GetInt("AD.TIME_TO_REPLAY_OFFER", 600);

    /// <summary>The share of a round's coins and score that a watched video adds.</summary>
    public static float PLUS_LEVELEND_VIDEO_REWARD => RemoteSettings.GetFloat("AD.PLUS_LEVEL_END_VIDEO_REWARD", 0.2f);

    /// <summary>The price of a full repair in coins.</summary>
    public static int RepairCost => RemoteSettings.GetInt("DURABILITY.COINS_PER_REPAIR", 100);

    /// <summary>The durability (of 100) that the vehicle in use loses in each second of a match.</summary>
    public static float DarabilityCostPerMille => RemoteSettings.GetFloat("DURABILITY.COSTPERMILLE", 0.016667f);

    /// <summary>The durability (of 100) that a vehicle loses when it is destroyed.</summary>
    public static float DarabilityCostPerDies => RemoteSettings.GetFloat("DURABILITY.COSTPERDIES", 5);

    /// <summary>The seconds that an unused vehicle needs to recover from 0 to 100.</summary>
    public static float DirabilityTimeToRepair => RemoteSettings.GetFloat("DURABILITY.TIMETOREPAIR", 3600);

    public static float MinDirabilityToUse => RemoteSettings.GetFloat("DURABILITY.MIN_DIRABILITY_TO_USE", 20);

    /// <summary>The lowest durability with which a vehicle can return to a running match.</summary>
    public static float MinDirabilityToContinuelWith => RemoteSettings.GetFloat("DURABILITY.MIN_DIRABILITY_TO_CONTINUE", 2);

    /// <summary>The durability below which a repair is offered.</summary>
    public static float DurabilityToEnableRapair =>
        RemoteSettings.GetFloat("DURABILITY.TO_ENABLE_REPAIR", GameConsts.k_DurabilityToEnableRapair);

    public static int InitialCoins => RemoteSettings.GetInt("TUTORIAL.INITIAL_COINS", 1500);

    /// <summary>The seconds in which the progress to a free box grows from 0 to 100 percent.</summary>
    public static float DayTimeToReward => RemoteSettings.GetFloat("DAYREWARD.TIMETOREWARD", 21600);

    public static bool ShowVideoToDailyReward => RemoteSettings.GetBool("DAYREWARD.SHOWVIDEOTODAILYREWARD", false);

    /// <summary>The highest price of any item, except upgrades of vehicles.</summary>
    public static int MAX_COINS_PER_UPGRADE => RemoteSettings.GetInt("PURCHASE.MAX_COINS_PER_UPGRADE", 1600);

    /// <summary>Whether players can buy items for which their rank is too low.</summary>
    public static bool UpgradeFreePatent => RemoteSettings.GetBool("PURCHASE.UPGRADE_FREE_PATENT", false);

    public static float PatentFator => RemoteSettings.GetFloat("PATENT.FATOR", 1.3f);
    public static int PatentStep => RemoteSettings.GetInt("PATENT.STEP", 4000);
    public static float coinPatentFator => RemoteSettings.GetFloat("PATENT.COIN_FATOR", 0.58f);
    public static int coinPatentStep => RemoteSettings.GetInt("PATENT.COIN_STEP", 100);

    /// <summary>The score at which a player reaches a rank.</summary>
    public static int PatentScore(int pLevel) =>
        RemoteSettings.GetInt($"PATENT.{pLevel}_SCORE", (int)(MathF.Pow(pLevel - 1, PatentFator) * PatentStep));

    /// <summary>The coins that a player gets for reaching a rank.</summary>
    public static int GetAwardCoinsPerLevel(int pLevel) =>
        RemoteSettings.GetInt($"PATENT.{pLevel}_AWARD_COINS", (int)(MathF.Pow(pLevel - 1, coinPatentFator) * coinPatentStep));

    /// <summary>The price of a vehicle: its own setting, otherwise that for all vehicles, otherwise the default.</summary>
    public static int GetTankCost(string id, int cost) =>
        FirstOf($"PURCHASE.COINS_PER_TANK_{id}", "PURCHASE.COINS_PER_TANK", cost);

    public static int GetTankLevel(string id, int level) => RemoteSettings.GetInt($"PURCHASE.LEVEL_TANK_{id}", level);

    /// <summary>The price of an item: its own setting, otherwise that of its family, otherwise the default.</summary>
    public static int GetUpgradeCost(string name, itemFamily family, int cost) => FirstOf(
        $"PURCHASE.COINS_PER_UPGRADE_{name}", $"PURCHASE.COINS_PER_UPGRADE_FAMILY_{family.ToString().ToUpperInvariant()}", cost);

    private static int FirstOf(string own, string shared, int otherwise) =>
        RemoteSettings.GetInt(RemoteSettings.Has(own) ? own : shared, otherwise);
}
