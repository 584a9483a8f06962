using Ironvale.Combat.Control;
using Ironvale.Content.Panels.Campaign;
using Ironvale.Content.Panels.Options;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Panels.Rewards;
using Ironvale.Content.Panels.Together;
using Ironvale.Content.Sounds;
using Ironvale.Engine.UI;
using Ironvale.Garage.Links;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Panels;

/// <summary>Builds all panels on one canvas, which stays while the program runs.</summary>
public static partial class Screens
{
    /// <summary>
    /// Builds the panels. The program's first scene calls this after it has created the services that the panels use, such as the
    /// player's data.
    /// </summary>
    public static WindowsManager Place()
    {
        var root = new SceneObject("Screens", active: false);
        var canvas = Ui.MakeCanvas(parent: root);
        var windows = root.Add<WindowsManager>();
        windows.m_BackGround = BackgroundPanel.Build(canvas);
        windows.m_NotificationPanel = Messages.BuildColumn(canvas);
        windows.m_topPanel = TopBar.Build(canvas);
        // The display of a match is added before all panels that are drawn over it.
        windows.m_HUDPanel = MatchDisplay.Build(canvas);
        AddEmptyPanels(windows, canvas);
        windows.m_ConfigPanel = AboutPanel.Build(canvas);
        windows.m_ReadmePanel = ReadMePanel.Build(canvas, windows);
        windows.m_AbandonGamePanel = PausePanel.Build(canvas);
        FillPanels(windows);
        // The main menu has buttons only for panels that already have their content.
        MainPanel.Fill(windows);
        ItemCells.AddNameTip(root);
        windows.m_MenuTutorial = MenuLessons.Place(root, windows);
        windows.m_countdownPanel = Boxes.BuildCountdown(canvas);
        windows.m_WaitPanel = Boxes.BuildWait(canvas);
        windows.m_infoPanel = Boxes.BuildMessage(canvas);
        windows.m_BlockMes = Boxes.BuildMessage(canvas, "Block");
        windows.m_LoadPanel = LoadingPanel.Build(canvas);
        windows.m_notificationPrefab = Messages.Row;
        windows.m_BackClip = InterfaceSounds.Back;
        windows.m_AchievementClip = InterfaceSounds.Achievement;
        root.Add<InputModuleActionAdapter>();
        AddCurtain(root);
        AddLinks(root);
        root.Active = true;
        return windows;
    }

    /// <summary>Adds the handlers of links on web pages.</summary>
    private static void AddLinks(SceneObject root)
    {
        var links = new SceneObject("Links", root);
        links.Add<WebViewDispatcherBack>();
        links.Add<WebViewDispatcherVehicle>();
        links.Add<WebViewDispatcherConsumable>();
        links.Add<WebViewDispatcherNoConsumable>();
        links.Add<WebViewDispatcherDecal>();
        links.Add<WebViewDispatcherSkin>();
        links.Add<WebViewDispatcher>();
    }

    /// <summary>
    /// Adds the curtain that hides the battlefield while the menus' scene is loaded, on a canvas behind all panels.
    /// </summary>
    private static void AddCurtain(SceneObject root)
    {
        var canvas = Ui.MakeCanvas("Curtain", order: -1, root);
        var curtain = canvas.AddPanel("Curtain", Theme.Backdrop);
        curtain.TakesPointer = false;
        canvas.Object.Add(new SceneCurtain { m_Curtain = curtain.Object.Add(new UiGroup { Alpha = 0 }) });
    }

    /// <summary>Fills the empty panels, with one line for each, such as <c>QuickPlayPanel.Fill(windows)</c>.</summary>
    private static void FillPanels(WindowsManager windows)
    {
        // Vehicles and money.
        GaragePanel.Fill(windows);
        UpgradePanel.Fill(windows);
        PaymentPanels.FillPayment(windows);
        PaymentPanels.FillUse(windows);

        // Playing together.
        LobbyPanel.Fill(windows);
        ServerListPanel.Fill(windows);
        NewRoomPanel.Fill(windows);
        MeetingPanels.FillSignIn(windows);
        MeetingPanels.FillInvite(windows);
        MeetingPanels.FillWaitingRoom(windows);
        MeetingPanels.FillInbox(windows);
        MultiplayerPanels.FillNetworkChoice(windows);
        MultiplayerPanels.FillMenu(windows);
        QuickPlayPanel.Fill(windows);

        // The campaign, and the panels that lie over a match.
        RespawnPanel.Fill(windows);
        RepairPanel.Fill(windows);
        CampaignPanel.Fill(windows);
        LevelEndPanel.Fill(windows);

        // Rewards, ranks and the player.
        BoxPanel.Fill(windows);
        OfferPanels.FillMoreCoins(windows);
        OfferPanels.FillCoinOffer(windows);
        OfferPanels.FillBoxOffer(windows);
        OfferPanels.FillRate(windows);
        SplashPanels.FillRankUp(windows);
        SplashPanels.FillBonus(windows);
        RankPanels.FillLadder(windows);
        RankPanels.FillCareer(windows);
        UserPanel.Fill(windows);
        LeaderboardPanel.Fill(windows);
        AchievementsPanel.Fill(windows);
        SavedGamesPanel.Fill(windows);

        // Options and news. The list of all options comes last, because it has buttons only for panels that already have their
        // content.
        DisplayPanel.Fill(windows);
        AudioPanel.Fill(windows);
        GamepadPanel.Fill(windows);
        GamepadPanel.FillNotice(windows);
        TouchPanel.Fill(windows);
        NewsPanels.FillNews(windows);
        NewsPanels.FillWebView(windows);
        OptionsPanel.Fill(windows);
    }
}
