using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Match;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;
using Ironvale.UI.Options;

namespace Ironvale.UI.Framework;

/// <summary>
/// Opens the panels that other code asks for by name, with what they are to show. Most lie over the current panel, which stays
/// in view. A panel that nobody has filled yet doesn't open.
/// </summary>
public sealed partial class WindowsManager
{
    /// <summary>Shows a long text, which appears a moment after the panel.</summary>
    public void ShowReadme(string text)
    {
        var readme = m_ReadmePanel!.Object.Require<UIReadMePanel>();
        readme.textReadme = "";
        KvQueueRunner.ExecuteAfterTime(0.1f, () => readme.textReadme = text);
        ChangeTo(m_ReadmePanel, saveHistory: true, hideCurrentPanel: false);
    }

    /// <summary>Offers coins for a video.</summary>
    public void showAdOffer() => Open<UIAdOffer>(m_AdOfferPanel);

    /// <summary>Offers a box for a video.</summary>
    /// <param name="onAdSucessResult">Runs when it was watched to its end.</param>
    public void showAdRewardBox(Action onAdSucessResult) =>
        Open<UIAdOfferBox>(m_AdOfferBoxPanel, offer => offer.onSucesssAdResult = onAdSucessResult);

    /// <summary>Opens the boxes of one kind.</summary>
    /// <param name="material">What they are made of, as a number.</param>
    /// <param name="showVideoReward">Whether a video is offered first.</param>
    public void ChangeToDailyReward(int material, bool showVideoReward) => Open<UIDailyReward>(m_DailyReward, boxes =>
    {
        boxes.materialEnum = (Profile.MaterialEnum)material;
        boxes.showVideoReward = showVideoReward;
    });

    /// <summary>Who plays.</summary>
    public void ChangeToUsePanel() => ChangeTo(m_CPGPanel, saveHistory: true);

    /// <summary>The best players.</summary>
    public void ShowLeaderboards() => Open<UILeaderboards>(m_LeaderboardPanel);

    /// <summary>Lets the player choose a saved game.</summary>
    /// <param name="title">What it is for.</param>
    /// <param name="canChange">Whether games can be added and thrown away.</param>
    /// <param name="chosen">Gets a game without a name for a new one, and null when the player goes back.</param>
    public void ShowSavedGames(string title, bool canChange, Action<SavedGame?> chosen) =>
        Open<UISavedGames>(m_SavedGamesPanel, games =>
        {
            games.m_Title.Text = title;
            games.canChange = canChange;
            games.ResultSelection = chosen;
        });

    /// <summary>How far it is to the next rank.</summary>
    public void ChangeToNextLevelPanel() => ChangeTo(m_NextLevelPanel, saveHistory: true, hideCurrentPanel: false);

    /// <summary>Celebrates a new rank and what comes with it.</summary>
    public void ChangeToLevelUpPanel(int level, int coins, int itemCount, Sprite? item)
    {
        if (ShowSplash(m_LevelUpPanel, hidesCurrentPanel: currentPanel == m_MainPanel, level, coins, itemCount, item))
            return;
        var title = Strings.GetValue("LevelUp.tx_Title", Strings.GetPatent(level));
        Toast($"{title}  +{Strings.FormatWithCulture(Strings.Coin, coins)}", 6);
    }

    /// <summary>Celebrates coins or items that came without a new rank.</summary>
    public void ShowBonusPanel(int level, int coins, int itemCount, Sprite? item) =>
        ShowSplash(m_UIBonusPanel, hidesCurrentPanel: false, level, coins, itemCount, item);

    public void ShowRSS() => Open<UIRss>(m_RSSPanel);

    /// <summary>Asks the player to rate the game.</summary>
    public void ShowFormRate() =>
        Open<UIRate>(m_RatePanel, backAction: () => m_RatePanel!.Object.Require<UIRate>().OnClickBack());

    /// <summary>Shows a page of the web.</summary>
    /// <param name="html">The page itself; empty to load it.</param>
    /// <param name="urlBase">Where the page's links begin, or where it is loaded from.</param>
    /// <param name="hideCurrentPanel">Otherwise it lies over the current panel.</param>
    /// <param name="onPressBackButton">Runs when the player goes back, but not when the panel is closed otherwise.</param>
    public void showWebView(string html, string urlBase, bool hideCurrentPanel, Action? onPressBackButton)
    {
        if (m_WebViewPanel?.Object.Get<UIPanelWebView>()?.m_KvWebView is not { } view)
            return;
        Open<UIPanelWebView>(m_WebViewPanel, hidesCurrentPanel: hideCurrentPanel, backAction: () =>
        {
            if (IsPressBackButton)
                onPressBackButton?.Invoke();
            view.Hide();
        });
        if (html.Length > 0)
            view.loadString(html, urlBase);
        else if (urlBase.Length > 0)
            view.loadURL(urlBase);
    }

    /// <summary>Where players of a common game get ready.</summary>
    public void ChangeToNetworkLobbyPlayerPanel(bool savesInHistory, bool isGoingBack)
    {
        // Until there is a lobby to see, nobody is led into it.
        if (m_PlayNetworkLobbyPlayerPanel is { Object.Children.Count: > 0 } lobby)
            ChangeToPanel(lobby, savesInHistory, isGoingBack);
    }

    /// <summary>Shows how a level of the campaign went.</summary>
    /// <param name="delay">Seconds until it shows anything.</param>
    public void ShowSinglePlayerLevelEndPanel(float delay) =>
        Open<UILevelEndPanel>(m_LevelEndPlayer, end => end.showDalay = delay);

    /// <summary>
    /// Lets a destroyed tank come back when the time is over, with another vehicle if the player chooses one meanwhile.
    /// </summary>
    /// <param name="tank">The player's.</param>
    /// <param name="seconds">Until it can come back.</param>
    /// <param name="respawn">Gets vehicle, decal, skin and durability; an empty vehicle means the same again.</param>
    public void ShowRespawnPanel(TankManager tank, float seconds, Action<string, string, string, byte> respawn)
    {
        if (m_RespawnPanel?.Object.Get<UISpawnPanel>() is not { } panel)
        {
            RespawnUnasked(tank, seconds, respawn);
            return;
        }
        if (panel.Object.Active)
            return;
        panel.tankManager = tank;
        panel.TimeToSpawn = seconds;
        panel.ActionToRespawn = respawn;
        panel.Object.Active = true;
    }

    public void CloseRespawnPanel() => m_RespawnPanel?.Object.Active = false;

    /// <summary>Gives a panel what it is to show, and opens it.</summary>
    private bool Open<T>(
        UiRect? panel, Action<T>? fill = null, bool hidesCurrentPanel = false, Action? backAction = null) where T : Component
    {
        if (panel?.Object.Get<T>() is not { } content)
            return false;
        fill?.Invoke(content);
        ChangeTo(panel, saveHistory: true, hidesCurrentPanel, backAction);
        return true;
    }

    // False when there is no such panel.
    private bool ShowSplash(UiRect? panel, bool hidesCurrentPanel, int level, int coins, int itemCount, Sprite? item) =>
        (panel is not null && panel == currentPanel) || Open<UIPatentUpPanel>(panel, splash =>
        {
            splash.level = level;
            splash.coins = coins;
            splash.countItem = itemCount;
            splash.spriteItem = item;
        }, hidesCurrentPanel);

    private static void RespawnUnasked(TankManager tank, float seconds, Action<string, string, string, byte> respawn) =>
        KvQueueRunner.ExecuteAfterTime(seconds, () =>
        {
            if (tank.m_PlayerIdentity is { } player && player.IsAlive())
                respawn("", player.decal, player.skin, player.durability);
        });
}
