using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>The panels that others open by name. Those that nobody has built yet are empty and don't open.</summary>
public sealed partial class WindowsManager
{
    // Vehicles and money.

    /// <summary>The garage.</summary>
    public UiRect? m_UpgradePanel { get; set; }

    /// <summary>All items of one family, by rank.</summary>
    public UiRect? m_Upgrade_Panel2 { get; set; }

    /// <summary>Asks whether to pay a price.</summary>
    public UiRect? m_BayConfirmPanel { get; set; }

    /// <summary>Asks whether to use an item up.</summary>
    public UiRect? m_ConfirmPanel { get; set; }

    // Playing together.

    /// <summary>Quick play.</summary>
    public UiRect? m_PlayPanel1 { get; set; }

    /// <summary>The other ways to meet people.</summary>
    public UiRect? m_PlayNetworkPanel { get; set; }

    /// <summary>Asks whether a new game is for the internet or for this network.</summary>
    public UiRect? m_PlayNetworkMsgPlayPanel { get; set; }

    public UiRect? m_PlayNetworkNewRoomPanel { get; set; }

    public UiRect? m_PlayNetworkServerListPanel { get; set; }

    public UiRect? m_PlayNetworkLobbyPlayerPanel { get; set; }

    /// <summary>The ways out for a vehicle that is too worn.</summary>
    public UiRect? m_ReapirPanel { get; set; }

    // The campaign, and what lies over a match.

    public UiRect? m_PlaySinglePanel { get; set; }

    /// <summary>Lies over a match without being the current panel.</summary>
    public UiRect? m_RespawnPanel { get; set; }

    /// <summary>How a level of the campaign went.</summary>
    public UiRect? m_LevelEndPlayer { get; set; }

    // Rewards, ranks and the player.

    /// <summary>Where boxes are opened.</summary>
    public UiRect? m_DailyReward { get; set; }

    public UiRect? m_AdOfferPanel { get; set; }

    public UiRect? m_AdOfferBoxPanel { get; set; }

    public UiRect? m_MoreCoinsPanel { get; set; }

    /// <summary>Tells of a new rank.</summary>
    public UiRect? m_LevelUpPanel { get; set; }

    /// <summary>Tells of coins or items that came without a new rank.</summary>
    public UiRect? m_UIBonusPanel { get; set; }

    /// <summary>How far it is to the next rank.</summary>
    public UiRect? m_NextLevelPanel { get; set; }

    /// <summary>The whole career on one line.</summary>
    public UiRect? m_PerfilPanel { get; set; }

    /// <summary>Who plays.</summary>
    public UiRect? m_CPGPanel { get; set; }

    /// <summary>The best players.</summary>
    public UiRect? m_LeaderboardPanel { get; set; }

    /// <summary>Asks for one of the saved games.</summary>
    public UiRect? m_SavedGamesPanel { get; set; }

    public UiRect? m_RatePanel { get; set; }

    // Options and news.

    /// <summary>The list of all options.</summary>
    public UiRect? m_ConfigJoyPanel { get; set; }

    public UiRect? m_ConfigJoytickPanel { get; set; }

    public UiRect? m_ConfigTouchPanel { get; set; }

    public UiRect? m_ConfigAudioPanel { get; set; }

    /// <summary>Language and picture.</summary>
    public UiRect? m_ConfigAdvencedPanel { get; set; }

    /// <summary>Version and licences.</summary>
    public UiRect? m_ConfigPanel { get; set; }

    public UiRect? m_RSSPanel { get; set; }

    public UiRect? m_WebViewPanel { get; set; }

    /// <summary>A message box: an unknown pad was attached.</summary>
    public UiRect? m_UnknownJoystickPanel { get; set; }

    public UiRect? playNetworkNewRoomPanel => m_PlayNetworkNewRoomPanel;

    public UiRect? playNetworkLobbyPlayerPanel => m_PlayNetworkLobbyPlayerPanel;

    public UiRect? upgrade_Panel2 => m_Upgrade_Panel2;
}
