using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Tutorial;

/// <summary>
/// Leads new players from the main menu into the training, then to their first vehicle and its equipment. Each step appears only
/// over the panel that it is about. After an interruption, such as a match or a message, the present step appears again over its
/// panel. If the player is on the main menu instead, the tutorial starts again there, and steps that are done end immediately.
/// </summary>
public sealed class MenuTutorial : Component
{
    // The seconds to wait after a change of the panel, because panels slide into their places.
    private const float k_restSeconds = 0.35f;

    private UiRect? m_panel;
    private (int, int) m_screen;
    private double m_changed;
    private string? m_player;
    private bool m_isStarted;

    /// <summary>The steps, on a child of this object.</summary>
    public TutorialManager m_tutorialManager { get; set; } = null!;

    /// <summary>Whether a step is shown over the current panel.</summary>
    public bool IsShown => m_tutorialManager.Object.Active;

    /// <summary>Whether the tutorial still has to be shown, now or when nothing interrupts it any more.</summary>
    public bool IsPending => m_isStarted && PlayerDataManager.Instance is { ShowInitialTutorial: true };

    /// <summary>Whether the player has been in a match, a level or the training since the program started.</summary>
    public bool HasFought { get; private set; }

    private static WindowsManager Windows => WindowsManager.Instance!;

    // Whether the player's profile may still arrive. A player who has just signed in may not be new.
    private static bool IsExpectingProfile =>
        SocialManager.Instance is { Authenticating: true } || PlayerDataManager.Instance is { inGetRemoteData: true };

    /// <summary>Allows the tutorial to be shown.</summary>
    public void Begin() => m_isStarted = true;

    /// <summary>
    /// Ends the tutorial because the player skips it. The player gets everything that the tutorial would have given.
    /// </summary>
    public void Leave()
    {
        AnalyticsManager.TutorialSkip(m_tutorialManager.getCurrentTutorialItem.m_ID);
        StarterKit.GiveAndTell(PlayerDataManager.Instance!);
        m_tutorialManager.Object.Active = false;
        Windows.BackToMainPanel();
        TimeEventManager.PostNotification(GameConsts.k_EVENT_INITIAL_TUTORIAL_END);
    }

    protected override void OnFrame()
    {
        HasFought |= Windows.inGameScene;
        if (!IsPending || Windows.inGameScene || Windows.AnyModalActive() || HasScreenChanged())
        {
            m_changed = Clock.RealTime;
            m_tutorialManager.Object.Active = false;
        }
        else if (!IsShown && !IsExpectingProfile && Clock.RealTime - m_changed > k_restSeconds
            && Windows.loadPanel is not { Object.Active: true })
        {
            Appear();
        }
    }

    private bool HasScreenChanged()
    {
        var panel = Windows.currentPanel;
        var screen = (Window.Width, Window.Height);
        if (panel == m_panel && screen == m_screen)
            return false;
        (m_panel, m_screen) = (panel, screen);
        return true;
    }

    private void Appear()
    {
        var player = PlayerDataManager.Instance!.CurrentUserID;
        var isAtStart = m_panel == Windows.mainPainel;
        if (m_player == player && m_tutorialManager.Shown?.Object.Get<MenuStep>()?.Panel == m_panel)
        {
            m_tutorialManager.Object.Active = true;
        }
        else if (isAtStart)
        {
            m_player = player;
            m_tutorialManager.Object.Active = true;
            m_tutorialManager.Show(0, 0);
        }
    }
}
