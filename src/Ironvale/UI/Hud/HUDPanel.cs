using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// The display over a match. It exists for the whole run of the program, and is prepared anew when a match begins. The match
/// calls the static methods of this class, which do nothing if there is no display, as on a dedicated server.
/// </summary>
public sealed partial class HUDPanel : Singleton<HUDPanel>
{
    private GameManager? m_match;

    // The score and coins that the player has earned in the match's finished rounds.
    private uint m_earnedScore;
    private int m_earnedCoins;

    private bool m_isDecided;

    /// <summary>Raised when the match is left.</summary>
    public event Action? OnHide;

    /// <summary>Raised when the radar and the arrows to targets outside the screen must be hidden.</summary>
    public event Action? OnHideIndicator;

    public event Action? OnShowIndicator;

    /// <summary>The large message above or below the player's tank.</summary>
    public Label m_MessageText { get; set; } = null!;

    /// <summary>The results of a round or the match, below the large message.</summary>
    public UIMatchResults m_Results { get; set; } = null!;

    /// <summary>The frame rate, which players can switch on.</summary>
    public SceneObject m_FPS { get; set; } = null!;

    /// <summary>
    /// The time that a message needs to the server and back, which is switched on together with the frame rate.
    /// </summary>
    public SceneObject m_RTT { get; set; } = null!;

    /// <summary>The button that opens the pause menu.</summary>
    public UiRect m_Pause { get; set; } = null!;

    /// <summary>Shows a large message; an empty text removes it.</summary>
    public static void ShowMessager(string text) => Instance?.showMessager(text);

    public static void ShowIndicatores() => Instance?.showIndicatores();

    public static void HideIndicatores() => Instance?.hideIndicatores();

    /// <summary>Whether the display is hidden because a menu or the result of a level lies over the match.</summary>
    public static bool IsHidden => Instance?.Object.Get<UiGroup>() is { Alpha: 0 };

    /// <summary>Whether the cover is shown that hides the match until its first round begins.</summary>
    public static bool IsLoading => Instance is { m_FadingScreen.Object.Active: true };

    /// <summary>Whether the match is over and its final results are shown.</summary>
    public static bool ShowsResults => Instance is { m_isDecided: true, m_Results.Object.Active: true };

    /// <summary>Shows or hides the whole display while a menu lies over the match.</summary>
    public static void ShowPlates(bool shown) => Instance?.Object.Get<UiGroup>()?.Alpha = shown ? 1 : 0;

    public void showMessager(string text)
    {
        m_MessageText.Text = MatchMarkup.ForDisplay(m_Results.Take(MatchMarkup.ShowSides(text)));
        if (!ShowsResults)
            return;
        if (m_FadingScreen.Object.Active)
        {
            // The player has joined after the end of the match, and has gained nothing.
            CoverEndedRound();
            m_EndRoundScreen.Alpha = 1;
            return;
        }
        var (coins, score) = Earned();
        m_Results.m_Gains.Show(score, coins, GameManager.Instance?.m_DelayToReturnLob ?? 0);
        BeginEvening();
    }

    public void showIndicatores() => OnShowIndicator?.Invoke();

    public void hideIndicatores() => OnHideIndicator?.Invoke();

    /// <summary>Hides the display and clears it, because the match is left.</summary>
    public void Hide()
    {
        Object.Active = false;
        ClearLeaderBoard();
        OnHide?.Invoke();
    }

    /// <summary>
    /// Opens the pause menu. Right after a tap on the ground near the button it does nothing, because this click is then probably
    /// meant to fire too.
    /// </summary>
    public void OnClickPause()
    {
        if (GameManager.OwnTank?.m_PlayMove?.IsFiringAt(m_Pause.ScreenArea.Centre) != true)
            OnClickBackButton();
    }

    /// <summary>Goes back by one step. From the display of a match, this opens the pause panel.</summary>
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

    // Called as soon as a match exists. The match may begin a round in the same frame, so the display prepares for it
    // immediately.
    protected override void OnEnabled()
    {
        FindMatch();
        WindowsManager.Instance?.PutToastsAside(true);
    }

    protected override void OnDisabled()
    {
        m_messagePlace.Leave();
        WindowsManager.Instance?.PutToastsAside(false);
    }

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

    // Prepares the display for a new match, so that it shows nothing of the last one.
    private void BeginMatch(GameManager match)
    {
        m_match = match;
        match.OnScoreChanged += UpdateLeaderBoard;
        m_isDecided = false;
        m_earnedScore = 0;
        m_earnedCoins = 0;
        Arrange(isEvening: false);
        showMessager("");
        ClearLeaderBoard();
        ShowPlayer();
        CoverLoading();
    }

    private void AddEarnings(object? payload)
    {
        if (PlayerDataManager.Instance is not { } player)
            return;
        var (coins, score) = player.LastBooked;
        m_earnedCoins += coins;
        m_earnedScore += score;
    }

    /// <summary>The coins and score of the match so far. Coins that arrive after the match's end are included.</summary>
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
