/*
 * Creates the screens that get their content later and stores each in its field of WindowsManager.
 * Screens.Place calls AddEmptyPanels once the match display exists, so these screens are drawn
 * over it, and before the Fill methods, which read the fields without a check for null. What a
 * screen does to the top bar, the background or the back button is chosen here by its traits, not
 * where it is filled.
 */
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Panels;

public static partial class Screens
{
    /// <summary>
    /// The traits are flags joined with |, so a screen created with this value has both of them.
    /// </summary>
    private const PanelTraits Message = PanelTraits.IsMessage | PanelTraits.HoldsMessages;

    /// <summary>
    /// Adds the panels that are filled later, still empty, so that the code that fills one of them can refer to any other.
    /// </summary>
    private static void AddEmptyPanels(WindowsManager windows, UiRect canvas)
    {
        // Created first, but filled after the other screens here, when Place calls MainPanel.Fill.
        windows.m_MainPanel = canvas.AddScreen("Main", PanelTraits.HidesTopBar);

        windows.m_UpgradePanel = canvas.AddScreen("Garage", PanelTraits.IsInHall);
        windows.m_Upgrade_Panel2 = canvas.AddScreen("Upgrades", PanelTraits.IsInHall | PanelTraits.PutsLampOut);
        windows.m_BayConfirmPanel = canvas.AddScreen("Payment", Message);
        // Unlike the payment, this one isn't a message. It gets a trait for the top bar instead.
        windows.m_ConfirmPanel = canvas.AddScreen("UseItem", PanelTraits.RestsTopBar);

        windows.m_PlayPanel1 = canvas.AddScreen("QuickPlay");
        windows.m_PlayNetworkPanel = canvas.AddScreen("Multiplayer");
        windows.m_PlayNetworkMsgPlayPanel = canvas.AddScreen("NetworkChoice");
        windows.m_PlayNetworkNewRoomPanel = canvas.AddScreen("NewRoom");
        windows.m_PlayNetworkServerListPanel = canvas.AddScreen("ServerList");
        windows.m_PlayNetworkLobbyPlayerPanel = canvas.AddScreen("Lobby");
        windows.m_ReapirPanel = canvas.AddScreen("Repair", PanelTraits.BackPauses | PanelTraits.RestsTopBar);

        windows.m_PlaySinglePanel = canvas.AddScreen("Campaign", PanelTraits.IsAtSea);
        windows.m_RespawnPanel = canvas.AddScreen("Respawn");
        // This is the one screen here with BlocksBack. The boxes below hide the background and the
        // top bar too, but leave the back button alone.
        windows.m_LevelEndPlayer = canvas.AddScreen(
            "LevelEnd", PanelTraits.HidesBackground | PanelTraits.HidesTopBar | PanelTraits.BlocksBack);

        windows.m_DailyReward = canvas.AddScreen(
            "Boxes", PanelTraits.HidesBackground | PanelTraits.HidesTopBar | PanelTraits.IsCelebration);
        windows.m_AdOfferPanel = canvas.AddScreen("CoinOffer", Message);
        windows.m_AdOfferBoxPanel = canvas.AddScreen("BoxOffer", Message);
        windows.m_MoreCoinsPanel = canvas.AddScreen("MoreCoins", Message);
        // Mind the similar fields: m_LevelUpPanel gets "RankUp", while m_NextLevelPanel gets the
        // dialog "Ranks".
        windows.m_LevelUpPanel = canvas.AddScreen("RankUp", PanelTraits.RestsTopBar | PanelTraits.IsCelebration);
        windows.m_UIBonusPanel = canvas.AddScreen("Bonus", PanelTraits.RestsTopBar | PanelTraits.IsCelebration);
        windows.m_NextLevelPanel = canvas.AddScreen("Ranks", Message);
        windows.m_PerfilPanel = canvas.AddScreen("Career");
        windows.m_CPGPanel = canvas.AddScreen("User");
        windows.m_SignInPanel = canvas.AddScreen("SignIn", Message);
        windows.m_InvitePanel = canvas.AddScreen("Invite", Message);
        windows.m_WaitingRoomPanel = canvas.AddScreen("WaitingRoom", Message);
        windows.m_InboxPanel = canvas.AddScreen("Inbox", Message);
        windows.m_LeaderboardPanel = canvas.AddScreen("Leaderboards", Message);
        windows.m_AchievementsPanel = canvas.AddScreen("Achievements", Message);
        windows.m_SavedGamesPanel = canvas.AddScreen("SavedGames", Message);
        windows.m_RatePanel = canvas.AddScreen("Rate", Message);

        // Mind the names here as well: m_ConfigJoyPanel gets "Options" and m_ConfigJoytickPanel
        // gets "GamepadOptions". The field m_ConfigPanel isn't set here but in Place, from
        // AboutPanel.
        windows.m_ConfigJoyPanel = canvas.AddScreen("Options");
        windows.m_ConfigJoytickPanel = canvas.AddScreen("GamepadOptions");
        windows.m_ConfigTouchPanel = canvas.AddScreen("TouchOptions");
        windows.m_ConfigAudioPanel = canvas.AddScreen("AudioOptions");
        windows.m_ConfigAdvencedPanel = canvas.AddScreen("DisplayOptions");
        // The news explain by a short message why a page can't be opened.
        windows.m_RSSPanel = canvas.AddScreen("News", PanelTraits.IsMessage);
        windows.m_WebViewPanel = canvas.AddScreen("WebView", Message);
        windows.m_UnknownJoystickPanel = canvas.AddScreen("UnknownGamepad", Message);
    }
}
