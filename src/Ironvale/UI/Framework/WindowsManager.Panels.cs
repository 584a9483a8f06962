using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>The panels that can be opened from code. A panel that doesn't exist is null and isn't opened.</summary>
public sealed partial class WindowsManager
{
    // Panels for vehicles and payments.

    /// <summary>The garage.</summary>
    public UiRect? m_UpgradePanel { get; set; }

    /// <summary>The grid with all items of one kind, such as mines and their upgrades, by rank.</summary>
    public UiRect? m_Upgrade_Panel2 { get; set; }

    /// <summary>The question whether to pay a price.</summary>
    public UiRect? m_BayConfirmPanel { get; set; }

    /// <summary>The question whether to use up an item.</summary>
    public UiRect? m_ConfirmPanel { get; set; }

    // Panels on the way into a match with others.

    /// <summary>The panel for quick matches.</summary>
    public UiRect? m_PlayPanel1 { get; set; }

    /// <summary>
    /// The menu with other multiplayer games: a quick game through the online-games service (not the game's own master server),
    /// the list of open games, or a new game.
    /// </summary>
    public UiRect? m_PlayNetworkPanel { get; set; }

    /// <summary>The question whether a new game is for the internet or for the local network.</summary>
    public UiRect? m_PlayNetworkMsgPlayPanel { get; set; }

    public UiRect? m_PlayNetworkNewRoomPanel { get; set; }

    public UiRect? m_PlayNetworkServerListPanel { get; set; }

    public UiRect? m_PlayNetworkLobbyPlayerPanel { get; set; }

    /// <summary>The panel for a vehicle that is too worn. The player repairs it there or chooses another one.</summary>
    public UiRect? m_ReapirPanel { get; set; }

    // Panels for the campaign and over a match.

    public UiRect? m_PlaySinglePanel { get; set; }

    /// <summary>
    /// The panel on which a destroyed player chooses the next vehicle. It lies over a match without being the current panel.
    /// </summary>
    public UiRect? m_RespawnPanel { get; set; }

    /// <summary>The result of a level of the campaign.</summary>
    public UiRect? m_LevelEndPlayer { get; set; }

    // Panels for rewards, ranks and the player.

    /// <summary>The panel where the player opens boxes with rewards.</summary>
    public UiRect? m_DailyReward { get; set; }

    public UiRect? m_AdOfferPanel { get; set; }

    public UiRect? m_AdOfferBoxPanel { get; set; }

    public UiRect? m_MoreCoinsPanel { get; set; }

    /// <summary>The celebration of a new rank.</summary>
    public UiRect? m_LevelUpPanel { get; set; }

    /// <summary>The celebration of coins or items that came without a new rank.</summary>
    public UiRect? m_UIBonusPanel { get; set; }

    /// <summary>The carousel with one card for each rank.</summary>
    public UiRect? m_NextLevelPanel { get; set; }

    /// <summary>The player's career, which shows all ranks at once.</summary>
    public UiRect? m_PerfilPanel { get; set; }

    /// <summary>The player's name, rank and account.</summary>
    public UiRect? m_CPGPanel { get; set; }

    /// <summary>The form in which players sign in.</summary>
    public UiRect? m_SignInPanel { get; set; }

    /// <summary>The form with the names of the players to invite.</summary>
    public UiRect? m_InvitePanel { get; set; }

    /// <summary>The players who meet for a game, and those who are invited.</summary>
    public UiRect? m_WaitingRoomPanel { get; set; }

    /// <summary>The invitations that the player has received.</summary>
    public UiRect? m_InboxPanel { get; set; }

    /// <summary>The leaderboards.</summary>
    public UiRect? m_LeaderboardPanel { get; set; }

    /// <summary>The badges of all achievements.</summary>
    public UiRect? m_AchievementsPanel { get; set; }

    /// <summary>The list of saved games.</summary>
    public UiRect? m_SavedGamesPanel { get; set; }

    public UiRect? m_RatePanel { get; set; }

    // Panels for options and news.

    /// <summary>The list of all options.</summary>
    public UiRect? m_ConfigJoyPanel { get; set; }

    public UiRect? m_ConfigJoytickPanel { get; set; }

    public UiRect? m_ConfigTouchPanel { get; set; }

    public UiRect? m_ConfigAudioPanel { get; set; }

    /// <summary>The options for language and graphics.</summary>
    public UiRect? m_ConfigAdvencedPanel { get; set; }

    /// <summary>The panel with version and licences.</summary>
    public UiRect? m_ConfigPanel { get; set; }

    public UiRect? m_RSSPanel { get; set; }

    public UiRect? m_WebViewPanel { get; set; }

    /// <summary>A message that a gamepad was connected that the game doesn't know.</summary>
    public UiRect? m_UnknownJoystickPanel { get; set; }

    public UiRect? playNetworkNewRoomPanel => m_PlayNetworkNewRoomPanel;

    public UiRect? playNetworkLobbyPlayerPanel => m_PlayNetworkLobbyPlayerPanel;

    public UiRect? upgrade_Panel2 => m_Upgrade_Panel2;
}
