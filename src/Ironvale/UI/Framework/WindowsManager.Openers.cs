using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Match;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;
using Ironvale.UI.Options;

namespace Ironvale.UI.Framework;

/// <summary>Opens panels with their content for other code. Most lie over the current panel, which stays visible.</summary>
public sealed partial class WindowsManager
{
    /// <summary>Shows a long text. It appears a moment after the panel.</summary>
    public void ShowReadme(string text)
    {
        var readme = m_ReadmePanel!.Object.Require<UIReadMePanel>();
        readme.textReadme = "";
        KvQueueRunner.ExecuteAfterTime(0.1f, () => readme.textReadme = text);
        ChangeTo(m_ReadmePanel, saveHistory: true, hideCurrentPanel: false);
    }

    /// <summary>Offers the player coins for watching a video.</summary>
    public void showAdOffer() => Open<UIAdOffer>(m_AdOfferPanel);

    /// <summary>Offers the player a reward box for watching a video.</summary>
    /// <param name="onAdSucessResult">Called after the video was watched to its end.</param>
    public void showAdRewardBox(Action onAdSucessResult) =>
        Open<UIAdOfferBox>(m_AdOfferBoxPanel, offer => offer.onSucesssAdResult = onAdSucessResult);

    /// <summary>Opens the panel where the player opens a reward box.</summary>
    /// <param name="material">The box's material as a number.</param>
    /// <param name="showVideoReward">Whether the player must watch a video, if there is one, before getting the content.</param>
    public void ChangeToDailyReward(int material, bool showVideoReward) => Open<UIDailyReward>(m_DailyReward, boxes =>
    {
        boxes.materialEnum = (Profile.MaterialEnum)material;
        boxes.showVideoReward = showVideoReward;
    });

    /// <summary>Opens the panel with the player's name, rank and account.</summary>
    public void ChangeToUsePanel() => ChangeTo(m_CPGPanel, saveHistory: true);

    /// <summary>Opens the leaderboards.</summary>
    public void ShowLeaderboards() => Open<UILeaderboards>(m_LeaderboardPanel);

    /// <summary>Opens the badges of all achievements.</summary>
    public void ShowAchievements() => Open<UIAchievements>(m_AchievementsPanel);

    /// <summary>Opens the panel with the progress to the next rank.</summary>
    public void ChangeToNextLevelPanel() => ChangeTo(m_NextLevelPanel, saveHistory: true, hideCurrentPanel: false);

    /// <summary>Celebrates a new rank and its rewards.</summary>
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

    /// <summary>Shows a web page.</summary>
    /// <param name="html">The page's content; empty to load it from <paramref name="urlBase"/>.</param>
    /// <param name="urlBase">The base address of the page's links, or the address to load it from.</param>
    /// <param name="hideCurrentPanel">Whether to hide the current panel. Otherwise it stays visible below.</param>
    /// <param name="onPressBackButton">
    /// Called when the player goes back, but not when the panel is closed for another reason.
    /// </param>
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

    /// <summary>Opens the lobby in which players get ready for a match.</summary>
    public void ChangeToNetworkLobbyPlayerPanel(bool savesInHistory, bool isGoingBack)
    {
        // An empty panel isn't opened.
        if (m_PlayNetworkLobbyPlayerPanel is { Object.Children.Count: > 0 } lobby)
            ChangeToPanel(lobby, savesInHistory, isGoingBack);
    }

    /// <summary>Shows the result of a level of the campaign.</summary>
    /// <param name="delay">The seconds until the result appears.</param>
    public void ShowSinglePlayerLevelEndPanel(float delay) =>
        Open<UILevelEndPanel>(m_LevelEndPlayer, end => end.showDalay = delay);

    /// <summary>Lets a destroyed tank return after some seconds. The player can choose another vehicle meanwhile.</summary>
    /// <param name="tank">The player's tank.</param>
    /// <param name="seconds">The seconds until the tank can return.</param>
    /// <param name="respawn">
    /// Brings the tank back with the given vehicle, decals, paint scheme and durability. An empty vehicle means the same one as
    /// before.
    /// </param>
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

    public void CloseRespawnPanel()
    {
        m_RespawnPanel?.Object.Active = false;
        // The action belongs to the match, which may be over.
        m_RespawnPanel?.Object.Get<UISpawnPanel>()?.ActionToRespawn = null;
    }

    /// <summary>Sets the content of a panel and opens it. Returns false if the panel doesn't exist.</summary>
    private bool Open<T>(
        UiRect? panel, Action<T>? fill = null, bool hidesCurrentPanel = false, Action? backAction = null) where T : Component
    {
        if (panel?.Object.Get<T>() is not { } content)
            return false;
        fill?.Invoke(content);
        ChangeTo(panel, saveHistory: true, hidesCurrentPanel, backAction);
        return true;
    }

    // Shows a celebration. Returns false if there is no such panel.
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
