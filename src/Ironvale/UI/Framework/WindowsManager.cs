using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.Match;
using Ironvale.Tutorial;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Framework;

/// <summary>
/// Shows the panels of menus and matches, and remembers the earlier ones, so that the player can go back. The first scene creates
/// it on the parent of the canvas with all panels, and it stays for the whole run. All panels are opened through it. Code that
/// opens a panel can queue actions here that are called when the player goes back from it.
/// </summary>
public sealed partial class WindowsManager : PersistentSingleton<WindowsManager>
{
    // The index of the first panel on the canvas. The background and the messages come before it and are not switched like
    // panels.
    private const int k_firstPanel = 2;

    /// <summary>The background of the menus; its object has a <see cref="UIBackground"/>.</summary>
    public UiRect? m_BackGround { get; set; }

    /// <summary>The bar above most menus; null for none.</summary>
    public UiRect? m_topPanel { get; set; }

    public UiRect? m_MainPanel { get; set; }

    /// <summary>
    /// The loading panel. It has a <see cref="UIPanelLoading"/>, and a <see cref="UiGroup"/> because it fades out.
    /// </summary>
    public UiRect? m_LoadPanel { get; set; }

    /// <summary>The display during a match.</summary>
    public UiRect? m_HUDPanel { get; set; }

    /// <summary>The pause panel of a match.</summary>
    public UiRect? m_AbandonGamePanel { get; set; }

    public UiRect? m_ReadmePanel { get; set; }

    public AudioClip? m_BackClip { get; set; }

    /// <summary>Whether a match is being loaded or played.</summary>
    public bool inGameScene { get; set; }

    public UiRect? currentPanel { get; private set; }

    public UiRect? mainPainel => m_MainPanel;

    public UiRect? loadPanel => m_LoadPanel;

    public UIAbandonGamePanel? abandonGamePanel => m_AbandonGamePanel?.Object.Get<UIAbandonGamePanel>();

    /// <summary>The bar above the menus; null without one.</summary>
    public UIpn_user? TopBar => m_topPanel?.Object.Get<UIpn_user>();

    private UIBackground? Background => m_BackGround?.Object.Get<UIBackground>();

    public bool abandonGamePanelActive() => m_AbandonGamePanel is { Object.Active: true };

    public bool AnyWindowsVisible() => AnyModalActive() || currentPanel is not null;

    /// <summary>Whether a panel lies over others like a message.</summary>
    public bool IsMenssageOnTop(UiRect? panel) => Has(panel, PanelTraits.IsMessage);

    public bool ShowBackground(UiRect? panel) => !Has(panel, PanelTraits.HidesBackground);

    public bool ShowTopPanel(UiRect? panel) => !Has(panel, PanelTraits.HidesTopBar);

    /// <summary>Whether a panel with this trait is visible, possibly behind a dialog.</summary>
    public bool Shows(PanelTraits trait) =>
        Has(currentPanel, trait) || m_History.Exists(panel => panel.Object.Active && Has(panel, trait));

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        Scenes.Changed += NoteScene;
        Focus.IsCovered = IsCovered;
        if (m_AbandonGamePanel is null)
            Log.Error("m_AbandonGamePanel is null");
    }

    protected override void OnEnabled()
    {
        var canvas = Object.Children[0];
        for (var i = k_firstPanel; i < canvas.Children.Count; i++)
            canvas.Children[i].Active = false;
        ChangeTo(m_LoadPanel);
    }

    protected override void OnFrame()
    {
        ReadBackInput();
        // Short messages wait while the player has to see something else first. After a match, but not after the training, that
        // is the results or the player's last victim.
        var isSomethingShown = inGameScene
            ? HUDPanel.IsHidden || HUDPanel.IsLoading || HUDPanel.ShowsResults
                || GameManager.Instance is { IsDecided: true, rulesProcessor: not RulesProcessorTutorialMove }
            : !Toasts.TellsEnd && (m_MenuTutorial is { IsPending: true } || Has(currentPanel, PanelTraits.IsCelebration));
        Toasts.IsCovered = isSomethingShown || AnyModalActive() || m_BlockMes is { Object.Active: true }
            || Has(currentPanel, PanelTraits.HoldsMessages);
        CentreToasts();
        KeepToastsAside();
        Toasts.Advance();
        TakePlaceOfToasts();
    }

    protected override void OnDestroyed()
    {
        if (IsRegistered)
            Scenes.Changed -= NoteScene;
        base.OnDestroyed();
    }

    private static bool Has(UiRect? panel, PanelTraits trait) =>
        panel?.Object.Get<UIPanelTraits>() is { } own && own.Traits.HasFlag(trait);
}
