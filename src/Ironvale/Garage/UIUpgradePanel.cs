using System.Globalization;
using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Garage;

/// <summary>
/// The garage, where players look at vehicles, buy, equip, paint and repair them, and choose the one to drive. Other panels open
/// it with <see cref="WindowsManager.ShowmUpgradePanel"/> to let the player choose a vehicle, usually for a match.
/// </summary>
public sealed partial class UIUpgradePanel : Component
{
    private const string k_KeyPreview = "UIUpgrade.";

    private UISelectOnInput? m_UISelectOnInput;
    private bool m_saveChanges;
    private Order? m_lastOrder;

    /// <summary>The title. It is hidden while the panel for buying items covers the garage.</summary>
    public SceneObject m_txtTitle { get; set; } = null!;

    public SelectVehicleGlideScrollView m_HorizontalScrollSnap { get; set; } = null!;

    public AudioClip? m_SelectVeichicleClip { get; set; }

    /// <summary>
    /// The sound when the player puts equipment, a decal or a paint scheme on the vehicle or takes it off, or starts a booster.
    /// </summary>
    public AudioClip? m_UsingSound { get; set; }

    /// <summary>The group with the whole panel except the items.</summary>
    public UiGroup m_CanvasGroupAll { get; set; } = null!;

    public UiGroup m_CanvasGroupButton { get; set; } = null!;

    /// <summary>The groups of the lines of items.</summary>
    public UiGroup[] m_CanvasGroupItens { get; set; } = [];

    /// <summary>
    /// An area over the vehicles. It can have the focus, so that players without a gamepad's bumpers, as on a keyboard, can turn
    /// to the next vehicle.
    /// </summary>
    public Widget m_PanelVehicle { get; set; } = null!;

    /// <summary>The panel where the player buys items and upgrades. It covers the garage.</summary>
    public UiRect? m_Upgradem_Panel2 { get; set; }

    /// <summary>The id of the vehicle to show first; empty for the player's selected one.</summary>
    public string InitialTankId
    {
        get => field.Length > 0 ? field
            : PlayerDataManager.Instance is { SelectedTank.Length: > 0 } player ? player.SelectedTank
            : m_HorizontalScrollSnap.GetCellData() is [var first, ..] ? first.vehicleID : "";
        set;
    } = "";

    /// <summary>Called with the vehicle that the player has chosen.</summary>
    public Action<string>? ResultSelectedTanks { get; set; }

    /// <summary>Whether the garage was opened to choose a vehicle, usually for a match.</summary>
    public bool changeVehicle { get; set; }

    public enumInitialFocus selectInitialFocus { get; set; }

    /// <summary>Whether the garage closes after a choice.</summary>
    public bool goBackWindowsWhenSelectTank { get; set; } = true;

    public UiGroup canvasGroupAll => m_CanvasGroupAll;

    public UiGroup canvasGroupButton => m_CanvasGroupButton;

    public UiGroup canvasGroupItens => m_CanvasGroupItens[0];

    public Widget PanelVehicle => m_PanelVehicle;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    protected override void OnCreated()
    {
        m_repairs = new RepairStand(m_tx_wear, m_tx_RepairTime, m_bb_repair);
        m_bb_upgrade.Clicked.Add(OnClickUpgrade);
        m_bb_repair.Clicked.Add(OnClickRepair);
        m_HorizontalScrollSnap.OnClickCell.Add(GoToCell);
        Player.onSlotsChange += UpdateGuiSlots;
        Player.onSlotsChange += MakeFlagSave;
        Player.onAddNoConsumable += LoadAvaliableItemUpgradeNonConsumable;
        Player.onAddConsumable += LoadAvaliableItemUpgradeConsumable;
        Player.onAddDecal += LoadAvaliableItemUpgradeDecal;
        Player.onDecalChange += ChangeItemUpgradeDecal;
        Player.onAddSkin += LoadAvaliableItemUpgradeSkin;
        Player.onSkinChange += ChangeItemUpgradeSkin;
        Player.onUnlockVehicle += onUnlockVehicle;
        Player.onBufferChange += ShowHideImgUsageBuffer;
    }

    protected override void OnDestroyed()
    {
        if (PlayerDataManager.Instance is not { } player)
            return;
        player.onSlotsChange -= UpdateGuiSlots;
        player.onSlotsChange -= MakeFlagSave;
        player.onAddNoConsumable -= LoadAvaliableItemUpgradeNonConsumable;
        player.onAddConsumable -= LoadAvaliableItemUpgradeConsumable;
        player.onAddDecal -= LoadAvaliableItemUpgradeDecal;
        player.onDecalChange -= ChangeItemUpgradeDecal;
        player.onAddSkin -= LoadAvaliableItemUpgradeSkin;
        player.onSkinChange -= ChangeItemUpgradeSkin;
        player.onUnlockVehicle -= onUnlockVehicle;
        player.onBufferChange -= ShowHideImgUsageBuffer;
    }

    protected override void OnEnabled()
    {
        if (WindowsManager.Instance is { IsComingBack: true })
            Resume();
        UIBackground.Instance?.EnableButtons();
        foreach (var button in (Button[])[m_bb_select, m_bb_upgrade, m_bb_repair])
            button.Interactable = true;
        LazyLoad();
        PerformaceManager.Instance?.Pause();
        TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        TimeEventManager.addListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, onRemoteConfigChange);
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, () =>
        {
            SelectInitialTank(InitialTankId, animated: false);
            TellOfNewTank();
        }));
        StartRoutine(AdjustGuiPositionAvaliableItemUpgrade());
        AnalyticsManager.ScreenVisit("inventory");
    }

    protected override void OnDisabled()
    {
        m_lastOrder = new Order(
            m_LastVehicleId, ResultSelectedTanks, changeVehicle, goBackWindowsWhenSelectTank, showVehicles, forceEnabled);
        ReportAnalyticsSelectItens();
        WindowsManager.Instance?.CleanSaveFocus();
        m_UISelectOnInput?.selectedObject = null;
        ClearSelectedItem(withSound: false);
        selectInitialFocus = enumInitialFocus.defaultFocus;
        changeVehicle = false;
        goBackWindowsWhenSelectTank = true;
        ResultSelectedTanks = null;
        InitialTankId = "";
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        TimeEventManager.RemoveListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, onRemoteConfigChange);
        PreviewTanks.DestroyTankPreview(k_KeyPreview);
        m_LastVehicleId = "";
        forceEnabled = null;
        showVehicles = null;
        PerformaceManager.Instance?.Resume();
        if (m_saveChanges)
            PlayerDataManager.Instance?.SaveDataAsync();
        m_saveChanges = false;
    }

    /// <summary>
    /// Restores the settings when the player comes back from another panel, so that the choice is still for the same match.
    /// </summary>
    private void Resume()
    {
        if (m_lastOrder is not { } order)
            return;
        InitialTankId = order.Vehicle;
        ResultSelectedTanks = order.Result;
        changeVehicle = order.IsForBattle;
        goBackWindowsWhenSelectTank = order.GoesBack;
        showVehicles = order.Shown;
        forceEnabled = order.Forced;
    }

    private void MakeFlagSave() => m_saveChanges = true;

    private void onRemoteConfigChange(object? change)
    {
        LoadAvaliableItemUpgrade();
        LastVehicleConfigSelectButton();
    }

    private string getIdPreview() => k_KeyPreview + Object.Id.ToString(CultureInfo.InvariantCulture);

    /// <summary>The live picture of the vehicle in the middle.</summary>
    private PreviewTanks? getPreviewVehicle() => m_HorizontalScrollSnap.GetCurrentCell() is { } cell
        ? PreviewTanks.GetPreviewTanks(getIdPreview(), cell.Object.Id.ToString(CultureInfo.InvariantCulture))
        : null;

    /// <summary>Reports the equipment to the statistics if anything was changed in the garage during a match.</summary>
    private void ReportAnalyticsSelectItens()
    {
        if (m_saveChanges && GameManager.Instance is { iniRoundPlaying: true } && HavePlayTank())
            MatchReports.ReportInventory(m_LastVehicleId);
    }

    private static bool HavePlayTank() => GameManager.OwnTank is not null;

    /// <summary>The settings with which the garage was opened, and the vehicle that it showed last.</summary>
    private sealed record Order(
        string Vehicle, Action<string>? Result, bool IsForBattle, bool GoesBack, string[]? Shown, string[]? Forced);
}
