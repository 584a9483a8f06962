using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>The background between the menus and the 3D scene behind them, with the button to go back.</summary>
public sealed class UIBackground : Singleton<UIBackground>
{
    private const float k_shadeSeconds = 0.3f;

    private bool m_quitsNext;

    /// <summary>The display of the frame rate, which players can switch on.</summary>
    public SceneObject? m_FPS { get; set; }

    /// <summary>The group of the background's buttons.</summary>
    public UiGroup m_canvasGroup { get; set; } = null!;

    /// <summary>The picture that covers the 3D scene behind all menus except the main one.</summary>
    public UiGroup m_shade { get; set; } = null!;

    /// <summary>The sea around the campaign's island. It lies over <see cref="m_shade"/>.</summary>
    public UiGroup? m_sea { get; set; }

    /// <summary>The picture of a hall behind the garage and its upgrades. It lies over <see cref="m_shade"/>.</summary>
    public UiGroup? m_hall { get; set; }

    /// <summary>The light on the garage's vehicles. It is off while the panel for upgrades is open.</summary>
    public UiGroup? m_lamp { get; set; }

    /// <summary>
    /// The button to go back to another menu. It is hidden while the player arranges the touch controls, which may lie at the
    /// same place. On the main menu, <see cref="m_quit"/> is shown instead, which ends the program.
    /// </summary>
    public SceneObject m_back { get; set; } = null!;

    public Button m_quit { get; set; } = null!;

    public void DisableButtons() => m_canvasGroup.Interactable = false;

    public void EnableButtons() => m_canvasGroup.Interactable = true;

    public void BackButonPress() => WindowsManager.Instance!.PressBackButton();

    protected override void OnFirstFrame()
    {
        ConfigFPS(null);
        TimeEventManager.addListener(GameConsts.K_EVENT_CFG_CHANGE, ConfigFPS);
    }

    protected override void OnFrame()
    {
        if (WindowsManager.Instance is not { } windows)
            return;
        var isMain = windows.currentPanel == windows.mainPainel;
        m_quit.Object.Active = isMain;
        if (m_quitsNext != windows.QuitsNext)
        {
            m_quitsNext = windows.QuitsNext;
            m_quit.Caption().Phrase = Phrase.Of(m_quitsNext ? "MainPanel.quitAgain" : "MainPanel.bb_quit");
            m_quit.Caption().Color = m_quitsNext ? Theme.Accent : Theme.Text;
        }
        m_back.Active = !isMain && windows.currentPanel != windows.m_ConfigTouchPanel;
        var step = Clock.RealFrameTime / k_shadeSeconds;
        m_shade.Alpha = Numbers.MoveTowards(m_shade.Alpha, isMain ? 0 : 1, step);
        m_sea?.Alpha = Numbers.MoveTowards(m_sea.Alpha, windows.Shows(PanelTraits.IsAtSea) ? 1 : 0, step);
        m_hall?.Alpha = Numbers.MoveTowards(m_hall.Alpha, windows.Shows(PanelTraits.IsInHall) ? 1 : 0, step);
        m_lamp?.Alpha = Numbers.MoveTowards(m_lamp.Alpha, windows.Shows(PanelTraits.PutsLampOut) ? 0 : 1, step);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TimeEventManager.RemoveListener(GameConsts.K_EVENT_CFG_CHANGE, ConfigFPS);
    }

    private void ConfigFPS(object? change) => m_FPS?.Active = PlayerDataManager.Instance is { showFPS: true };
}
