using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// What players see over the match. It stays for the whole run and turns to each new match as that begins. The match speaks to
/// it through static operations, which do nothing where there is none, as on a dedicated server.
/// </summary>
public sealed partial class HUDPanel : Singleton<HUDPanel>
{
    private GameManager? m_match;

    // By the rounds of this match that are booked.
    private uint m_earnedScore;
    private int m_earnedCoins;
    private bool m_isDecided;

    /// <summary>The match is left.</summary>
    public event Action? OnHide;

    /// <summary>Displays that point at things shall go.</summary>
    public event Action? OnHideIndicator;

    public event Action? OnShowIndicator;

    /// <summary>The line in the middle.</summary>
    public Label m_MessageText { get; set; } = null!;

    /// <summary>How a round or the match ended, below that line.</summary>
    public UIMatchResults m_Results { get; set; } = null!;

    /// <summary>The frame rate, for players who want to see it.</summary>
    public SceneObject m_FPS { get; set; } = null!;

    /// <summary>The way to the server and back, likewise.</summary>
    public SceneObject m_RTT { get; set; } = null!;

    /// <summary>An empty text clears the line.</summary>
    public static void ShowMessager(string text) => Instance?.showMessager(text);

    public static void ShowIndicatores() => Instance?.showIndicatores();

    public static void HideIndicatores() => Instance?.hideIndicatores();

    /// <summary>A menu lies over the match.</summary>
    public static bool IsHidden => Instance?.Object.Get<UiGroup>() is { Alpha: 0 };

    /// <summary>The match is over, and its last leaderboard is read.</summary>
    public static bool ShowsResults => Instance is { m_isDecided: true, m_Results.Object.Active: true };

    /// <summary>Hides all of it while a menu lies over the match.</summary>
    public static void ShowPlates(bool shown) => Instance?.Object.Get<UiGroup>()?.Alpha = shown ? 1 : 0;

    public void showMessager(string text)
    {
        m_MessageText.Text = MatchMarkup.ForDisplay(m_Results.Take(text));
        if (!ShowsResults)
            return;
        if (m_FadingScreen.Object.Active)
        {
            // The player came when the match was over, and has gained nothing.
            CoverEndedRound();
            m_EndRoundScreen.Alpha = 1;
            return;
        }
        var (coins, score) = Earned();
        m_Results.m_Gains.Show(score, coins, GameManager.Instance?.m_DelayToReturnLob ?? 0);
    }

    public void showIndicatores() => OnShowIndicator?.Invoke();

    public void hideIndicatores() => OnHideIndicator?.Invoke();

    /// <summary>The match is left, and nothing of it is kept.</summary>
    public void Hide()
    {
        Object.Active = false;
        ClearLeaderBoard();
        OnHide?.Invoke();
    }

    /// <summary>Bound to the button that leads back, which pauses.</summary>
    public void OnClickBackButton() => WindowsManager.Instance!.GoBackWindow(playSound: true);

    protected override void OnFirstFrame()
    {
        TimeEventManager.addListener(GameConsts.K_EVENT_CFG_CHANGE, ConfigFPS);
        TimeEventManager.addListener(GameConsts.K_EVENT_LIVES_CHANGE, LivesChange);
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_RECONNECT, gameReconnect);
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_ROUND_END, AddEarnings);
        ConfigFPS(null);
        if (PlayerDataManager.Instance is not { } player)
            return;
        player.OnCurrencyChanged += UpdateMedal;
        player.OnScoreChanged += UpdateScore;
    }

    // A match shows it as soon as it exists, and may begin a round for this player in the same moment.
    protected override void OnEnabled()
    {
        FindMatch();
        WindowsManager.Instance?.PutToastsAside(true);
    }

    protected override void OnDisabled() => WindowsManager.Instance?.PutToastsAside(false);

    protected override void OnFrame() => FindMatch();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TimeEventManager.RemoveListener(GameConsts.K_EVENT_CFG_CHANGE, ConfigFPS);
        TimeEventManager.RemoveListener(GameConsts.K_EVENT_LIVES_CHANGE, LivesChange);
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_GAME_RECONNECT, gameReconnect);
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_GAME_ROUND_END, AddEarnings);
        if (PlayerDataManager.Instance is not { } player)
            return;
        player.OnCurrencyChanged -= UpdateMedal;
        player.OnScoreChanged -= UpdateScore;
    }

    private void FindMatch()
    {
        if (GameManager.Instance is { } match && match != m_match)
            BeginMatch(match);
    }

    // The display of the last match must not show in this one.
    private void BeginMatch(GameManager match)
    {
        m_match = match;
        match.OnScoreChanged += UpdateLeaderBoard;
        m_isDecided = false;
        m_earnedScore = 0;
        m_earnedCoins = 0;
        showMessager("");
        ClearLeaderBoard();
        ShowPlayer();
        CoverLoading();
    }

    private void AddEarnings(object? payload)
    {
        if (PlayerDataManager.Instance is not { } player)
            return;
        var (coins, score) = player.Boost(player.lastRoundCurrency, player.lastRoundScore);
        m_earnedCoins += coins;
        m_earnedScore += score;
    }

    /// <summary>By the match so far. Coins still roll in after its end, and are booked when the player leaves.</summary>
    private (int Coins, uint Score) Earned()
    {
        if (PlayerDataManager.Instance is not { } player)
            return (m_earnedCoins, m_earnedScore);
        var (coins, score) = player.Boost(player.roundCurrency, player.roundScore);
        return (m_earnedCoins + coins, m_earnedScore + score);
    }

    private void gameReconnect(object? payload)
    {
        if (payload is not ReconnectGame reconnect)
            return;
        if (reconnect.start)
            WindowsManager.Instance?.CloseAllWindowsToHUD();
        showMessager(reconnect.start ? $"{Strings.ConnectionFailure}\n\n{Strings.Connecting}" : "");
    }

    private void ConfigFPS(object? change) => m_FPS.Active = m_RTT.Active = PlayerDataManager.Instance is { showFPS: true };
}
