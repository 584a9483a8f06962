using Ironvale.Combat.Items;
using Ironvale.Engine.Services;

namespace Ironvale.Profile;

// Scores, addresses, and the switches of maps, vehicles and items.
public static partial class KvRemoteSettings
{
    private const string k_Scene = "SCENE";

    public static bool FriendlyFire => RemoteSettings.GetBool("GAME.FRIENDLY_FIRE", false);

    /// <summary>Whether all levels of the campaign are open.</summary>
    public static bool SinglePlayerFree => RemoteSettings.GetBool("SINGLEPLAYER.FREE", false);

    public static bool ShowVideoToPlaySingle => RemoteSettings.GetBool("SINGLEPLAYER.SHOWVIDEOTOPLAYER", false);

    public static bool ErrorSaveOnAnallytics => RemoteSettings.GetBool("ERROR.SAVE_ON_ANALLYTICS", true);

    /// <summary>Whether errors in the log that aren't exceptions are reported too.</summary>
    public static bool ErrorNoFatalSaveOnAnallytics => RemoteSettings.GetBool("ERROR.SAVE_NO_FATAL_ON_ANALLYTICS", true);

    public static bool AirDropEnabled => RemoteSettings.GetBool("AIRDROP.ENABLED", true);

    /// <summary>The seconds between air drops. The settings for air drops have fixed names, but nothing uses them.</summary>
    public static int AirDropTime => RemoteSettings.GetInt("AIRDROP.TIME", 360);

    public static int AirDropWeightMetal => RemoteSettings.GetInt("ARIDROP.WEIGHT_METAL", 2);
    public static int AirDropWeightSteel => RemoteSettings.GetInt("ARIDROP.WEIGHT_STEEL", 1);
    public static int AirDropWeightWood => RemoteSettings.GetInt("ARIDROP.WEIGHT_WOOD", 4);

    public static int MasterServerPort => RemoteSettings.GetInt("GAME.MASTER_SERVER_PORT", 5000);

    /// <summary>The address of the master server. Each version of the game can have one of its own.</summary>
    public static string MasterServerDns =>
        RemoteSettings.GetText(ForThisVersion("GAME.MASTER_SERVER_DNS")) is { Length: > 0 } own
            ? own
            : RemoteSettings.GetText("GAME.MASTER_SERVER_DNS", "localhost");

    /// <summary>
    /// Whether the settings name a master server. Otherwise the game only looks for one on this machine, which most players don't
    /// run.
    /// </summary>
    public static bool NamesMaster => RemoteSettings.GetText(ForThisVersion("GAME.MASTER_SERVER_DNS")).Length > 0
        || RemoteSettings.GetText("GAME.MASTER_SERVER_DNS").Length > 0;

    /// <summary>The address of a page that returns only the caller's public IP address.</summary>
    public static string ServerGetExternalIPAddress =>
        RemoteSettings.GetText("GAME.EXTERNAL_IP_ADDRESS", "https://api.ipify.org");

    /// <summary>The address of a service that tells the caller's continent; empty for none.</summary>
    public static string GeoService => RemoteSettings.GetText("GAME.GEO_SERVICE");

    /// <summary>The address of the folder with the news; it ends in a slash.</summary>
    public static string RSSUrl
    {
        get
        {
            var url = RemoteSettings.GetText(ForThisVersion("GAME.RSS_URL")).Trim();
            if (url.Length == 0)
                url = RemoteSettings.GetText("GAME.RSS_URL", "http://localhost:8079/rss/").Trim();
            return url.EndsWith('/') ? url : url + "/";
        }
    }

    /// <summary>How old news may be to be shown, as a negative number of months: -1 for one month.</summary>
    public static int MaxRSSMonths => RemoteSettings.GetInt("GAME.MAX_RSS_MONTHS", -1);

    public static string NtpServer => RemoteSettings.GetText("CONFIG.NTPSERVER", "pool.ntp.org");

    /// <summary>The points for destroying a target of a kind, such as "SOLDIER".</summary>
    public static int GetPointsPerItem(string key, int poins) => RemoteSettings.GetInt($"POINTS.POINTS_PER_{key}", poins);

    public static int GetPointsPerAterfact(ArtefactType artefactType, int poins) =>
        GetPointsPerItem($"ARTEFACT_{artefactType.ToString().ToUpperInvariant()}", poins);

    public static bool DecalEnable(string name, bool enabled) => IsEnabled("DECAL", name, enabled);

    public static bool SkinEnable(string name, bool enabled) => IsEnabled("SKIN", name, enabled);

    public static bool ConsumableEnable(string name, bool enabled) => IsEnabled("CONSUMABLE", name, enabled);

    public static bool NonConsumableEnable(string name, bool enabled) => IsEnabled("NONCONSUMABLE", name, enabled);

    public static bool GetVehicleEnable(string id, bool enabled) => IsEnabled("VEHICLE", id, enabled);

    public static bool GetSceneEnable(string scene, bool enabled) =>
        RemoteSettings.GetBool(GetSceneConfigKey(k_Scene, scene, "ENABLE"), enabled);

    /// <summary>The greatest number of soldiers that the first team has at the same time.</summary>
    public static int GetSceneSoldierMaxTeamA(string scene, int most) =>
        RemoteSettings.GetInt(GetSceneConfigKey(k_Scene, scene, "SOLDIE_MAX_TEAM_A"), most);

    public static int GetSceneSoldierMaxTeamB(string scene, int most) =>
        RemoteSettings.GetInt(GetSceneConfigKey(k_Scene, scene, "SOLDIE_MAX_TEAM_B"), most);

    private static string GetSceneConfigKey(string section, string scene, string property) => $"{section}.{scene}_{property}";

    private static bool IsEnabled(string section, string name, bool enabled) =>
        RemoteSettings.GetBool($"{section}.{name}_ENABLED", enabled);

    private static string ForThisVersion(string key) => $"{key}_{Device.Version.Replace('.', '-')}";
}
