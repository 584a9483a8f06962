using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Tutorial;

/// <summary>Lets the player equip the enemy finder, which every player owns. Then the menu tutorial ends for good.</summary>
public sealed class UITutorialStep9End : TutorialMoveBase
{
    private const double k_secondsToRead = 8;

    // The seconds for which the player sees that the finder is in use, before the next arrow points at the button.
    private const double k_secondsToSee = 2;

    private readonly List<UICelUpgInventory> m_cells = [];
    private bool m_isFitting;

    public UIUpgradePanel m_UIUpgradePanel { get; set; } = null!;

    /// <summary>The arrow to the slots, the places for equipped items. A fixed name that nothing uses.</summary>
    public UITutorialArrow m_UITutorialArrow { get; set; } = null!;

    /// <summary>The arrow to the finder before it is chosen.</summary>
    public UITutorialArrow m_UITutorialArrow2 { get; set; } = null!;

    /// <summary>The arrow to the finder after it is chosen.</summary>
    public UITutorialArrow m_UITutorialArrow2_2 { get; set; } = null!;

    /// <summary>The arrow to the mark that shows that the finder is in use.</summary>
    public UITutorialArrow m_UITutorialArrow3 { get; set; } = null!;

    /// <summary>The arrow to the button that ends the tutorial.</summary>
    public UITutorialArrow m_endArrow { get; set; } = null!;

    public Label m_Txt_Msg { get; set; } = null!;

    /// <summary>The button that ends the tutorial. Without a click, the tutorial ends by itself after some seconds.</summary>
    public Button m_end { get; set; } = null!;

    private UITutorialArrow[] Arrows =>
        [m_UITutorialArrow, m_UITutorialArrow2, m_UITutorialArrow2_2, m_UITutorialArrow3, m_endArrow];

    public void EndTutorial()
    {
        var player = PlayerDataManager.Instance!;
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
        m_UIUpgradePanel.AllowAll();
        tutorialManager.Next();
        WindowsManager.Instance!.ShowMessage(Strings.GetValue("tutoStep9.msg5"));
        TimeEventManager.PostNotification(GameConsts.k_EVENT_INITIAL_TUTORIAL_END);
    }

    protected override void OnEnabled()
    {
        if (IsFitted())
        {
            EndTutorial();
            return;
        }
        m_isFitting = true;
        m_end.Object.Active = false;
        m_UIUpgradePanel.Allow(equipment: true);
        PlayerDataManager.Instance!.onSlotsChange += CheckSlots;
        StartRoutine(Begin());
    }

    protected override void OnDisabled()
    {
        foreach (var arrow in Arrows)
            arrow.Object.Active = false;
        if (!m_isFitting)
            return;
        m_isFitting = false;
        PlayerDataManager.Instance?.onSlotsChange -= CheckSlots;
        m_UIUpgradePanel.Release(m_cells, Choose);
    }

    private static bool IsFitted() => PlayerDataManager.Instance!.SlotsInUse(GameConsts.k_INC_SeekEnemy);

    private static bool IsFinder(UICelUpgInventory cell) => cell.item?.itemName == GameConsts.k_INC_SeekEnemy;

    private IEnumerator<Wait?> Begin()
    {
        while (!m_UIUpgradePanel.init || m_UIUpgradePanel.lastVehicleId.Length == 0)
            yield return null;
        // Items can be equipped only on an owned vehicle, and the player can't choose another vehicle in this step.
        if (!PlayerDataManager.Instance!.IsTankUnlocked(m_UIUpgradePanel.lastVehicleId))
            m_UIUpgradePanel.SelectInitialTank(PlayerDataManager.Instance.SelectedTank, animated: true);
        foreach (var cell in m_UIUpgradePanel.EquipmentCells())
        {
            m_cells.Add(cell);
            if (cell.isLock || cell.item?.itemName == GameConsts.k_selectTank)
                cell.onClickElement = Press;
            cell.onSelectElement += Choose;
            if (!IsFinder(cell))
                continue;
            m_UITutorialArrow2.rectTransformLink = m_UITutorialArrow2_2.rectTransformLink = cell.Rect;
            m_UITutorialArrow3.rectTransformLink = cell.objUsing.Get<UiRect>();
        }
        if (m_UIUpgradePanel.GetUiCelUpgradeNoConsumable(GameConsts.k_selectTank) is not { } first)
            yield break;
        Object.Require<UISelectOnInput>().selectedObject = first.Object;
        Focus.Set(null);
        Focus.Set(first.Object);
    }

    /// <summary>
    /// Handles a press on the vehicle's own cell or on an item that the player doesn't own. Enter or a pad's button moves the
    /// focus to the finder, so that a player who only presses this button still finishes the step.
    /// </summary>
    private void Press(UiEvent happened, UICelUpgInventory cell)
    {
        if (happened.Kind == UiEventKind.Submit)
            Focus.Set(m_cells.Find(IsFinder)?.Object, happened);
    }

    private void Choose(UiEvent happened, UICelUpgInventory cell)
    {
        var isFinder = IsFinder(cell);
        m_UITutorialArrow2.Object.Active = !isFinder;
        m_UITutorialArrow2_2.Object.Active = isFinder;
        // Keys and pads choose an item by moving to it; a finger or a mouse has to press once more.
        m_Txt_Msg.Phrase = Phrase.Of(
            !isFinder ? "tutoStep9.msg2" : happened.Module is ActionModule ? "tutoStep9.msg3_joystick" : "tutoStep9.msg3_touch");
    }

    private void PointAtEnd()
    {
        m_UITutorialArrow3.Object.Active = false;
        m_endArrow.Object.Active = true;
    }

    private void CheckSlots()
    {
        if (!IsFitted() || m_end.Object.Active)
            return;
        m_Txt_Msg.Phrase = Phrase.Of("tutoStep9.msg4");
        foreach (var arrow in Arrows)
            arrow.Object.Active = arrow == m_UITutorialArrow3;
        m_UIUpgradePanel.Allow();
        m_end.Object.Active = true;
        Object.Require<UISelectOnInput>().selectedObject = m_end.Object;
        Focus.Set(m_end.Object);
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_secondsToSee), PointAtEnd));
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_secondsToRead), EndTutorial));
    }
}
