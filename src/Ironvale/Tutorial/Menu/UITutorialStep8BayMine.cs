using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Tutorial;

/// <summary>Lets the player buy the ordinary mine in the grid of all kinds of mines and their upgrades.</summary>
public sealed class UITutorialStep8BayMine : Component
{
    private const int k_stepsToFinder = 2;

    private readonly List<UICelUpgInventory> m_cells = [];
    private UITutorial m_UITutorial = null!;
    private Button? m_buttonSelect;
    private Label? m_TextButton;

    public UILayoutGridUpgrade m_UILayoutGridUpgrade { get; set; } = null!;

    public UIUpgradePanel m_UIUpgradePanel { get; set; } = null!;

    /// <summary>The arrow to the mine.</summary>
    public UITutorialArrow m_UITutorialArrow { get; set; } = null!;

    /// <summary>The arrow to the button that buys the mine. It is shown while the mine is chosen.</summary>
    public UITutorialArrow m_UITutorialArrow2 { get; set; } = null!;

    /// <summary>Buys the mine and returns to the garage.</summary>
    public void OnClickSelectBayTutorial()
    {
        m_UILayoutGridUpgrade.OnClickSelectBayTutorial();
        m_UILayoutGridUpgrade.canvasGroup.Interactable = true;
        m_UIUpgradePanel.AllowAll();
        m_UITutorial.tutorialManager.Next();
    }

    protected override void OnCreated()
    {
        m_UITutorial = Object.Require<UITutorial>();
        m_UITutorial.onClone += WireButton;
    }

    protected override void OnEnabled()
    {
        if (PlayerDataManager.Instance!.HaveNonConsumableItem(GameConsts.k_INC_Mine))
        {
            WindowsManager.Instance!.GoBackWindow();
            m_UITutorial.tutorialManager.MoveBy(k_stepsToFinder);
            return;
        }
        m_UILayoutGridUpgrade.canvasGroup.Interactable = false;
        StartRoutine(Begin());
    }

    protected override void OnDisabled()
    {
        m_buttonSelect = null;
        m_UITutorialArrow.Object.Active = m_UITutorialArrow2.Object.Active = false;
        foreach (var cell in m_cells.Where(static cell => cell.IsAlive()))
        {
            cell.onSelectElement -= Choose;
            cell.onClickElement -= Press;
        }
        m_cells.Clear();
        if (m_UILayoutGridUpgrade.IsAlive())
            m_UILayoutGridUpgrade.canvasGroup.Interactable = true;
    }

    private IEnumerator<Wait?> Begin()
    {
        while (!m_UILayoutGridUpgrade.init)
            yield return null;
        foreach (var child in m_UILayoutGridUpgrade.detail.Object.Children.Where(static child => child.Active))
        {
            var cell = child.Require<UICelUpgInventory>();
            m_cells.Add(cell);
            cell.onSelectElement += Choose;
            cell.onClickElement += Press;
        }
        // The mine gets the focus, so that the next press buys it.
        var mine = m_cells.Find(IsMine) ?? m_cells[0];
        m_UITutorialArrow.rectTransformLink = mine.Rect;
        Object.Require<UISelectOnInput>().selectedObject = mine.Object;
        Focus.Set(mine.Object);
        // The tutorial copies the grid's button only now, because the button depends on the chosen item.
        m_UITutorial.Build();
    }

    private void WireButton()
    {
        m_buttonSelect = m_UITutorial.instClone[0].Require<Button>();
        m_TextButton = m_buttonSelect.Caption();
        m_buttonSelect.Clicked.Add(OnClickSelectBayTutorial);
        ShowChoice(IsMine(Focus.Current?.Get<UICelUpgInventory>()));
    }

    private static bool IsMine(UICelUpgInventory? cell) => cell?.item?.itemName == GameConsts.k_INC_Mine;

    private void Choose(UiEvent happened, UICelUpgInventory cell) => ShowChoice(IsMine(cell));

    private void ShowChoice(bool isMine)
    {
        m_TextButton?.Phrase = m_UILayoutGridUpgrade.textButton.Phrase;
        m_buttonSelect?.Interactable = isMine;
        m_UITutorialArrow.Object.Active = !isMine;
        m_UITutorialArrow2.Object.Active = isMine;
    }

    /// <summary>Handles Enter or a pad's button: buys the mine, or moves the focus to it if another item is chosen.</summary>
    private void Press(UiEvent happened, UICelUpgInventory cell)
    {
        if (happened.Kind != UiEventKind.Submit)
            return;
        if (!IsMine(cell))
            Focus.Set(m_cells.Find(IsMine)?.Object, happened);
        else if (m_buttonSelect is { Interactable: true })
            OnClickSelectBayTutorial();
    }
}
