using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.UI.Framework;

namespace Ironvale.Tutorial;

/// <summary>Lets the player choose the mine in the equipment and open its upgrades.</summary>
public sealed class UITutorialStep7SelectMine : Component
{
    // The opacity of the button that opens the upgrades, while the mine isn't chosen.
    private const float k_faint = 0.4f;

    private readonly List<UICelUpgInventory> m_cells = [];
    private UITutorial m_UITutorial = null!;
    private Button? m_buttonUpdade;
    private UICelUpgInventory? M_UiMine;
    private bool m_wasPressed;

    public UIUpgradePanel m_UIUpgradePanel { get; set; } = null!;

    /// <summary>The arrow to the mine.</summary>
    public UITutorialArrow m_UITutorialArrow { get; set; } = null!;

    /// <summary>The arrow to the button that opens the upgrades. It is shown while the mine is chosen.</summary>
    public UITutorialArrow m_UITutorialArrow2 { get; set; } = null!;

    /// <summary>The text of the card that explains this step. It names the next thing to press.</summary>
    public Label m_task { get; set; } = null!;

    /// <summary>The second line of that card, shown until the mine is chosen.</summary>
    public Label m_note { get; set; } = null!;

    protected override void OnCreated()
    {
        m_UITutorial = Object.Require<UITutorial>();
        m_UITutorial.onClone += WireButton;
    }

    protected override void OnEnabled()
    {
        m_wasPressed = false;
        m_UIUpgradePanel.Allow(equipment: true);
        StartRoutine(Begin());
    }

    protected override void OnDisabled()
    {
        m_buttonUpdade = null;
        m_UITutorialArrow.Object.Active = m_UITutorialArrow2.Object.Active = false;
        m_UIUpgradePanel.Release(m_cells, Choose);
    }

    private IEnumerator<Wait?> Begin()
    {
        while (!m_UIUpgradePanel.init || m_UIUpgradePanel.lastVehicleId.Length == 0)
            yield return null;
        M_UiMine = m_UIUpgradePanel.GetUiCelUpgradeNoConsumable(GameConsts.k_INC_Mine);
        foreach (var cell in m_UIUpgradePanel.EquipmentCells())
        {
            m_cells.Add(cell);
            cell.onClickElement = Press;
            cell.onSelectElement += Choose;
        }
        m_UITutorialArrow.rectTransformLink = M_UiMine?.Rect;
        if (m_UIUpgradePanel.GetUiCelUpgradeNoConsumable(GameConsts.k_selectTank) is { } first)
        {
            Object.Require<UISelectOnInput>().selectedObject = first.Object;
            Focus.Set(null);
            Focus.Set(first.Object);
        }
    }

    private void WireButton()
    {
        m_buttonUpdade = m_UITutorial.instClone[0].Require<Button>();
        m_buttonUpdade.Clicked.Add(Open);
        m_buttonUpdade.Object.Add<UiGroup>();
        ShowChoice(M_UiMine is { IsFocused: true });
    }

    private void Choose(UiEvent happened, UICelUpgInventory cell) => ShowChoice(cell.item?.itemName == GameConsts.k_INC_Mine);

    private void ShowChoice(bool isMine)
    {
        m_buttonUpdade?.Interactable = isMine;
        m_buttonUpdade?.Object.Require<UiGroup>().Alpha = isMine ? 1 : k_faint;
        m_UITutorialArrow.Object.Active = !isMine;
        m_UITutorialArrow2.Object.Active = isMine;
        m_task.Phrase = Phrase.Of(isMine ? "MenuTutorial.OpenMine" : "MenuTutorial.SelectMine");
        m_note.Object.Active = !isMine;
    }

    /// <summary>
    /// Handles a press on a cell. The first click or tap on the mine chooses it, and the second opens its upgrades. Keys and pads
    /// choose an item by moving to it, so one press is enough.
    /// </summary>
    private void Press(UiEvent happened, UICelUpgInventory cell)
    {
        if (cell != M_UiMine)
        {
            // Enter or a pad's button on another item moves the focus to the mine, so that a player who only presses this button
            // still finishes the step.
            if (happened.Kind == UiEventKind.Submit)
                Focus.Set(M_UiMine?.Object, happened);
            return;
        }
        if (happened.Kind == UiEventKind.Submit || m_wasPressed)
            Open();
        m_wasPressed = true;
    }

    private void Open()
    {
        m_UIUpgradePanel.OnClickUpgrade();
        m_UITutorial.tutorialManager.Next();
    }
}
