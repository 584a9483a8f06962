using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Framework;

/// <summary>
/// Shows the panels of menus and matches, one at a time, and knows the way back. It stands in the first scene, above the
/// canvas with all panels, and stays for the whole run. Screens are opened through it alone; they learn that the player left
/// them by the actions that they queue here.
/// </summary>
public sealed partial class WindowsManager : PersistentSingleton<WindowsManager>
{
    // Background and messages come first on the canvas and are not switched like panels.
    private const int k_firstPanel = 2;

    /// <summary>Behind the menus; its object carries a <see cref="UIBackground"/>.</summary>
    public UiRect? m_BackGround { get; set; }

    /// <summary>Lies over most menus; null for none.</summary>
    public UiRect? m_topPanel { get; set; }

    public UiRect? m_MainPanel { get; set; }

    /// <summary>With a <see cref="UIPanelLoading"/> and a group, since it fades.</summary>
    public UiRect? m_LoadPanel { get; set; }

    /// <summary>What is shown during a match.</summary>
    public UiRect? m_HUDPanel { get; set; }

    /// <summary>The pause panel of a match.</summary>
    public UiRect? m_AbandonGamePanel { get; set; }

    public UiRect? m_ReadmePanel { get; set; }

    public AudioClip? m_BackClip { get; set; }

    /// <summary>True from the loading of a match to the return to the menus.</summary>
    [NotAuthored] public bool inGameScene { get; set; }

    public UiRect? currentPanel { get; private set; }

    public UiRect? mainPainel => m_MainPanel;

    public UiRect? loadPanel => m_LoadPanel;

    public UIAbandonGamePanel? abandonGamePanel => m_AbandonGamePanel?.Object.Get<UIAbandonGamePanel>();

    /// <summary>Null without a bar.</summary>
    public UIpn_user? TopBar => m_topPanel?.Object.Get<UIpn_user>();

    private UIBackground? Background => m_BackGround?.Object.Get<UIBackground>();

    public bool abandonGamePanelActive() => m_AbandonGamePanel is { Object.Active: true };

    public bool AnyWindowsVisible() => AnyModalActive() || currentPanel is not null;

    /// <summary>Whether a panel lies over others like a message.</summary>
    public bool IsMenssageOnTop(UiRect? panel) => Has(panel, PanelTraits.IsMessage);

    public bool ShowBackground(UiRect? panel) => !Has(panel, PanelTraits.HidesBackground);

    public bool ShowTopPanel(UiRect? panel) => !Has(panel, PanelTraits.HidesTopBar);

    /// <summary>
    /// Whether something asks or tells the player what he is to read first. The news say by a short message why a page can't open.
    /// </summary>
    private bool IsBoxOpen => AnyModalActive() || m_BlockMes is { Object.Active: true }
        || IsMenssageOnTop(currentPanel) && currentPanel != m_RSSPanel;

    /// <summary>A moment of pride that no message is to cover.</summary>
    private bool IsCelebrating => currentPanel is { } panel && (panel == m_LevelUpPanel || panel == m_UIBonusPanel);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        Scenes.Changed += NoteScene;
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
        // While something loads, a tip and the goal stand where they would, and after a match its results.
        Toasts.IsCovered = currentPanel == m_LoadPanel || IsBoxOpen
            || (inGameScene ? HUDPanel.IsHidden || HUDPanel.ShowsResults : m_MenuTutorial is { IsPending: true } || IsCelebrating);
        CentreToasts();
        KeepToastsOffTanks();
        Toasts.Advance();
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
