/*
 * Gives fixed texts of menus, messages and settings a property each, so that callers need not
 * spell the keys. Each read goes through GetValue to Texts.Get and stores nothing, so it follows
 * the current language, while a text that a caller keeps stays in the old one. A key without a
 * text gives an empty string, not an error. Placeholders come back unfilled, so a text that has
 * some must still go through FormatWithCulture. Property names and keys often differ, and the key
 * alone decides which text is found.
 */
namespace Ironvale.Localisation;

public static partial class Strings
{
    public static string SelectSavedGame => GetValue("Global.SelectSavedGame");
    public static string SaveGameProgess => GetValue("Global.SaveGameProgess");
    public static string SavedGame => GetValue("Global.SavedGame");
    public static string AutoSavedGame => GetValue("Global.AutoSavedGame");
    public static string NewRecord => GetValue("Global.NewRecord");
    public static string UnableToConnectToGooglePlay => GetValue("Global.UnableToConnectToGooglePlay");
    public static string UnableToConnectToGameCircle => GetValue("Global.UnableToConnectToGameCircle");
    public static string UnableToConnectToGameCenter => GetValue("Global.UnableToConnectToGameCenter");
    public static string UnableToConnect => GetValue("Global.UnableToConnect");
    public static string CheckConnectInternet => GetValue("Global.CheckConnectInternet");
    public static string MsgExit => GetValue("Global.MsgExit");
    public static string MsgUpdateAppMultiPlayer => GetValue("Global.MsgUpdateAppMultiPlayer");
    public static string DecresseLevelMsg => GetValue("Global.DecresseLevelMsg");
    public static string Yes => GetValue("Global.Yes");
    public static string No => GetValue("Global.No");
    /// <summary>
    /// The key ends in "Disconnect", unlike the property's name. Renaming the property leaves the
    /// text alone, but changing the key looks up another text.
    /// </summary>
    public static string AllParticipantsDisconected => GetValue("Global.AllParticipantsDisconnect");
    /// <summary>
    /// ForPlayer compares the reason of an error with this text and, if they are equal, shows
    /// "Global.NoServer" instead. The comparison is by exact wording in the current language, so
    /// the same message in another language is treated as an unknown reason and shown without
    /// markup.
    /// </summary>
    public static string ConnectionFailure => GetValue("Global.ConnectionFail");

    public static string Someone => GetValue("Invitation.Someone");

    public static string Close => GetValue("Gegal.Close");

    public static string MsgNoMatchFound => GetValue("Geral.MsgNoMatchFound");
    public static string MsgMatchSearch => GetValue("Geral.MsgMatchSearch");
    public static string Cancel => GetValue("Geral.Cancel");
    public static string Connecting => GetValue("Geral.Connecting");
    public static string ClientError => GetValue("Geral.ClientError");
    public static string ErrorInitMatch => GetValue("Geral.ErrorInitMatch");
    public static string KickedByServer => GetValue("Geral.KickedByServer");
    public static string MsgNewInvitation => GetValue("Geral.MsgNewInvitation");
    public static string Wins => GetValue("Geral.Wins");
    /// <summary>
    /// Reads the same key as k_Geral_PlayerLeaveGame, but gives the text in this device's language.
    /// A message that each receiver should read in their own language needs the key inside a tag,
    /// which buildMsg then expands.
    /// </summary>
    public static string PlayerLeaveGame => GetValue("Geral.PlayerLeaveGame");
    public static string Coin => GetValue("Geral.Coin");
    public static string Guest => GetValue("Geral.Guest");
    public static string NoVideoRewarded => GetValue("Geral.NoVideoRewarded");

    public static string MatchStartingIn => GetValue("CountdownPanel.MatchStartingIn");

    public static string MsgLoinGPGRequired => GetValue("General.MsgLoinGPGRequired");

    /// <summary>
    /// Shares its key with Waiting below, so a new wording for the key shows in both.
    /// </summary>
    public static string bb_waiting => GetValue("PlayNetworkLobbyPlayersPanel.row.bb_waiting");
    public static string Join => GetValue("PlayNetworkLobbyPlayersPanel.row.bb_join");
    /// <summary>
    /// The key has a capital R after "bb_", unlike those of the neighbouring properties, so it
    /// can't be derived from their pattern.
    /// </summary>
    public static string Reject => GetValue("PlayNetworkLobbyPlayersPanel.row.bb_Reject");
    public static string Waiting => GetValue("PlayNetworkLobbyPlayersPanel.row.bb_waiting");
    public static string Ready => GetValue("PlayNetworkLobbyPlayersPanel.row.bb_ready");

    public static string AutoLanguager => GetValue("ConfigAdvencedPanel.AutoLanguager");
    public static string GraphicQualityAutoAdaptive => GetValue("ConfigAdvencedPanel.GraphicQualityAutoAdaptive");
    public static string GraphicQualityLower => GetValue("ConfigAdvencedPanel.GraphicQualityLower");
    public static string GraphicQualityMidleLower => GetValue("ConfigAdvencedPanel.GraphicQualityMidleLower");
    public static string GraphicQualityMidle => GetValue("ConfigAdvencedPanel.GraphicQualityMidle");
    public static string GraphicQualityHigh => GetValue("ConfigAdvencedPanel.GraphicQualityHigh");
    public static string GraphicQualityUltraHigh => GetValue("ConfigAdvencedPanel.GraphicQualityUltraHigh");

    public static string PressButtonJoystick => GetValue("ConfigJoytickPanel.PressButtonJoystick");
    public static string PressActionJoystick => GetValue("ConfigJoytickPanel.PressActionJoystick");
    public static string JoystickDown => GetValue("ConfigJoytickPanel.JoystickDown");
    public static string JoystickUP => GetValue("ConfigJoytickPanel.JoystickUP");
    public static string JoystickRight => GetValue("ConfigJoytickPanel.JoystickRight");
    public static string JoystickLeft => GetValue("ConfigJoytickPanel.JoystickLeft");
    public static string JoystickTurretLeft => GetValue("ConfigJoytickPanel.JoystickTurretLeft");
    public static string JoystickTurretRight => GetValue("ConfigJoytickPanel.JoystickTurretRight");
    public static string JoystickTurretUp => GetValue("ConfigJoytickPanel.JoystickTurretUp");
    public static string JoystickTurretDown => GetValue("ConfigJoytickPanel.JoystickTurretDown");
    public static string JoystickCenter => GetValue("ConfigJoytickPanel.JoystickCenter");
    public static string JoystickFire => GetValue("ConfigJoytickPanel.JoystickFire");
    public static string JoystickMine => GetValue("ConfigJoytickPanel.JoystickMine");
    public static string JoystickMenu => GetValue("ConfigJoytickPanel.JoystickMenu");
    /// <summary>
    /// Reads the joystick panel's own "MsgExit", while the property MsgExit reads "Global.MsgExit",
    /// so the two questions can be worded differently.
    /// </summary>
    public static string MsgExitJoyConf => GetValue("ConfigJoytickPanel.MsgExit");

    /// <summary>
    /// NameOf puts this text in place of the default name "Player". Only the word is replaced and a
    /// number after it stays, so "Player 2" becomes this text followed by " 2".
    /// </summary>
    public static string NaoLogado => GetValue("MainPanel.bb_user");

    public static string Login => GetValue("UserPanel.bb_login");

    /// <summary>
    /// In this group the property's first underscore stands for the dot in the key:
    /// UpgradePanel_bb_bay2 reads "UpgradePanel.bb_bay2".
    /// </summary>
    public static string UpgradePanel_bb_select => GetValue("UpgradePanel.bb_select");
    public static string UpgradePanel_bb_bay => GetValue("UpgradePanel.bb_bay");
    public static string UpgradePanel_bb_bay2 => GetValue("UpgradePanel.bb_bay2");
    public static string UpgradePanel_bb_bay3 => GetValue("UpgradePanel.bb_bay3");

    public static string NeedMorePatent => GetValue("UILayoutGridUpgrade.bb_needMorePatent");

    /// <summary>
    /// A separate text from CheckConnectInternet, which reads a "Global" key, so changing one
    /// leaves the other as it is.
    /// </summary>
    public static string CheckInternetDisponibility => GetValue("PlayNetworkNewRoomPanel.tx_msgConnection");
}
