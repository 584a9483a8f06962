namespace Ironvale.Foundation;

/// <summary>Names and numbers on which several parts of the game, its saved files and its servers must agree.</summary>
public static partial class GameConsts
{
    /// <summary>The most players in one match.</summary>
    public static readonly byte k_MaxPlayes = 12;

    /// <summary>The most bytes of an id or a key, such as those of vehicles, models and texts, in a message of a match.</summary>
    public const int k_LongestId = 100;

    /// <summary>Where pooled objects wait for their next use, far from every map.</summary>
    public static readonly Vector3 k_parkPos = new(-9999);

    // The keys of the data with which a player enters a match, such as the vehicle and the name.
    public const string k_VehicleData_vehicleID = "VehicleData.vehicleID";
    public const string k_VehicleData_skin = "VehicleData.skin";
    public const string k_VehicleData_decal = "VehicleData.decal";
    public const string k_VehicleData_durability = "VehicleData.durability";
    public const string k_playerName = "playerName";
    public const string k_playerColor = "playerColor";
    public const string k_patent = "patent";
    public const string k_userID = "userID";
    public const string k_PlayerControllerId = "playerControllerId";

    /// <summary>The key of a match's settings in the properties of its lobby and its game server.</summary>
    public const string k_matchGameProp = "matchGame";

    /// <summary>Seconds for which a player who has lost the connection to a match can return to it.</summary>
    public const float k_waintReconnectionTimout = 60;

    /// <summary>Seconds for which a match that isn't full waits for more players before it starts.</summary>
    public const float k_MinTimeWaitPlayes = 5;

    // Seconds without any input after which a player is warned, and after which the player leaves the match.
    public const float k_AlertInativeTime = 15;
    public const float k_MaxInativeTime = 30;

    /// <summary>The shortest time in seconds for which a menu looks for a game to join before it starts a new one.</summary>
    public const float k_minWaintTime = 2.5f;

    /// <summary>The length in seconds of the countdown after which a player in a lobby counts as ready.</summary>
    public const float k_TimeToAutoJoin = 15;

    /// <summary>Seconds between two requests for the list of games.</summary>
    public const float k_autoRefreshTime = 5;

    /// <summary>Seconds after which a game that no longer announces itself is removed from the lists.</summary>
    public const int k_TimeToDiscardBroadcast = 12;

    /// <summary>A region that answers within this many milliseconds counts as near.</summary>
    public const int k_minPing = 150;

    public const string k_DefaultRegion = "us-central1-a";
    public const string k_InternationalRegion = "International";
    public const string k_MatchmakerLobby = "lobby";
    public const string k_Matchmaker = "matchmaker";

    /// <summary>Stands in place of a map's name and means any map.</summary>
    public const string K_RANDOM_SCENE = "RANDOM";

    public const string k_TutorialMap = "S_TUTORIAL";
    public const string k_DefaultVehicleTutorial = "armorcar";

    public const string PoolName = "pool";
    public const string PoolSceneName = "poolScene";
    public const string PoolPreSmoke = "FX_Smoke";
    public const string DeadLayer = "dead";
    public const string RagdollLayer = "ragdoll";

    /// <summary>A fixed name that nothing uses. <see cref="Strings.CountTips"/> counts the tips for the loading screen.</summary>
    public const int k_MaxTips = 13;

    /// <summary>The largest share of speed and armour that wear takes from a vehicle.</summary>
    public const float k_Debuffer = 0.3f;

    /// <summary>A fixed name that nothing uses.</summary>
    public const bool PlayGamesDebugLogsEnabled = true;
}
