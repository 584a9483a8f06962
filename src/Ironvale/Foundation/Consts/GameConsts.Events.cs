/*
 * Names the events that parts of the game post and listen for, and one payload value that marks a
 * delivery at program start. Poster and listener meet only through equal strings, so both should
 * use the constant and not its text. The names are distinct and share the prefix "EVT.". An event
 * can be scheduled for the next start, so its name must still mean the same in a later run.
 */
namespace Ironvale.Foundation;

public static partial class GameConsts
{
    /// <summary>
    /// Listeners get this payload when an event is posted that was scheduled for the next start of the program.
    /// </summary>
    public const int k_ON_INIT = -1;

    public const string k_EVENT_CALC_DURABILIT = "EVT.CLC.DURABILIT";
    public const string k_EVENT_CONSUMABLE_ITEM = "EVT.CLC.CONSUMABLE_ITEM";
    public const string k_EVENT_CALC_REWARD_TIME = "EVT.CLC.REWARD_TIME";
    public const string k_EVENT_ADS_OFFER = "EVT.ADS.OFFER";
    public const string k_EVENT_REPLAY_ADS_OFFER = "EVT.ADS.REPLAY.OFFER";
    public const string k_EVENT_REWARD_CHANGE = "EVT.REWARD_CHANGE";
    public const string k_EVENT_USERDATA_MODIFY = "EVT.USERDATA_MODIFY";
    public const string k_EVENT_DESTROY_NPC = "EVT.DESTROY_NPC";
    /// <summary>
    /// C# tells upper and lower case apart, so this constant is reached only with a capital K,
    /// unlike its neighbours with k.
    /// </summary>
    public const string K_EVENT_ZONE_OBJECT = "EVT.ZONE_OBJECT";
    public const string K_EVENT_CFG_CHANGE = "EVT.CFG_CHANGE";
    /// <summary>
    /// The text differs from the constant's name and from "EVT.CFG_CHANGE", so a listener to one of
    /// these two events doesn't hear the other.
    /// </summary>
    public const string K_EVENT_REMOVECONFIGCHANG = "EVT.REMOTE_CFG_CHANGE";
    public const string K_EVENT_LIVES_CHANGE = "EVT.LIVES_CHANGE";
    public const string K_EVENT_USINGITEM = "EVT.USEING_ITEM";
    public const string K_EVENT_CHANGEWINDOW = "EVT.CHANGE_WINDOW";
    public const string k_EVENT_LOBBY_STATE = "EVT.LOBBY_STATE";
    /// <summary>
    /// The text is "EVT.TRY_START", so searching logs or data for START_GAME won't find this event.
    /// </summary>
    public const string k_EVENT_START_GAME = "EVT.TRY_START";
    /// <summary>A fixed name that nothing uses.</summary>
    public const string k_EVENT_START_GAME_CANCEL = "EVT.TRY_START_CANCEL";
    public const string k_EVENT_GAME_END = "EVT.GAME_END";
    public const string k_EVENT_GAME_PRE_ROUND_END = "EVT.GAME_PRE_ROUND_END";
    public const string k_EVENT_GAME_ROUND_END = "EVT.GAME_ROUND_END";
    public const string k_EVENT_GAME_RECONNECT = "EVT.GAME_RECONNECT";
    public const string k_EVENT_GAME_BAY_ITEM = "EVT.GAME_BAY_ITEM";
    public const string k_EVENT_NEW_VERSION_REQUIRED = "EVT.NEW_VERSION_REQUIRED";
    public const string k_EVENT_PLAYER_JOYSTICK_LOST = "EVT.PLAYER_JOYSTICK_LOST";
    public const string k_EVENT_RSS_READ_CHANGE = "EVT.RSS_READ_CHANGE";
    public const string k_EVENT_WEBVIEW_JS_EVENT = "EVT.WEBVIEW_JS_EVENT";
    public const string k_EVENT_INITIAL_TUTORIAL_END = "EVT.INITIAL_TUTORIAL_END";
}
