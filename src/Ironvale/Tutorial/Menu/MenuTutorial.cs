using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Tutorial;

/// <summary>
/// Leads whoever is new from the main menu into the training, and afterwards to the first vehicle and its equipment. It shows a
/// step only over the panel that it is about. Whatever comes between, be it a match, a message or the end of the program, the way
/// begins anew at the main menu, and steps that are done pass by themselves.
/// </summary>
public sealed class MenuTutorial : Component
{
    // Panels slide into their places first.
    private const float k_restSeconds = 0.35f;

    private UiRect? m_panel;
    private (int, int) m_screen;
    private double m_changed;
    private string? m_player;
    private bool m_isStarted;

    /// <summary>On the canvas with the steps, a child of this object.</summary>
    public TutorialManager m_tutorialManager { get; set; } = null!;

    /// <summary>Whether a step lies over the current panel.</summary>
    public bool IsShown => m_tutorialManager.Object.Active;

    /// <summary>Whether the player is still to be led, now or as soon as nothing else is in the way.</summary>
    public bool IsPending => m_isStarted && PlayerDataManager.Instance is { ShowInitialTutorial: true };

    /// <summary>Whether the player has been in a match since the program started.</summary>
    [NotAuthored] public bool HasFought { get; private set; }

    private static WindowsManager Windows => WindowsManager.Instance!;

    // Whoever has just signed in may be no newcomer at all.
    private static bool IsExpectingProfile =>
        SocialManager.Instance is { Authenticating: true } || PlayerDataManager.Instance is { inGetRemoteData: true };

    /// <summary>From now on new players are led.</summary>
    public void Begin() => m_isStarted = true;

    /// <summary>The player goes on alone, and loses nothing by that.</summary>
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
