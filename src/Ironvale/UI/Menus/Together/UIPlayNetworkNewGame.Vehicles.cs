using System.Globalization;
using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

// The player's vehicles, which can be repaired, equipped and upgraded before a match.
public sealed partial class UIPlayNetworkNewGame
{
    /// <summary>The prefix of the keys under which <see cref="PreviewTanks"/> keeps this panel's live pictures.</summary>
    public const string k_KeyPreview = "UINewGame.";

    private RepairStand m_repairs = null!;

    // Whether the present change of the vehicle comes from code. Then there is no sound and no animation.
    private bool m_silentSelection;
    private bool m_selectVeichleOnUpgradePanel;
    private VehicleData m_VehicleData = new("");

    // The player's selected vehicle when this panel was closed.
    private string m_chosenBefore = "";

    public SelectVehicleGlideScrollView m_HorizontalScrollSnap { get; set; } = null!;

    /// <summary>
    /// An area in front of the vehicles. While it has the focus, the confirm button turns to the next vehicle, because a remote
    /// control has no bumpers.
    /// </summary>
    public Widget m_PanelVehicle { get; set; } = null!;

    public Label m_tx_model { get; set; } = null!;

    public UIDatasheet m_UIDatasheet { get; set; } = null!;

    /// <summary>Says whether wear has an effect.</summary>
    public Label m_tx_wear { get; set; } = null!;

    /// <summary>The group with the repair. It is hidden for a vehicle that needs none.</summary>
    public SceneObject m_wear { get; set; } = null!;

    /// <summary>The time until the vehicle has recovered by itself.</summary>
    public Label m_tx_RepairTime { get; set; } = null!;

    public Button m_bb_repair { get; set; } = null!;

    /// <summary>The button to the garage.</summary>
    public Button m_bb_upgrade { get; set; } = null!;

    /// <summary>The button to the vehicle's upgrades.</summary>
    public Button m_bb_upgradeVehicle { get; set; } = null!;

    public UICelUpgInventory[] m_Slots { get; set; } = [];

    /// <summary>The picture of an empty slot.</summary>
    public Texture? m_MaskTexture { get; set; }

    /// <summary>The panel with the grid of upgrades.</summary>
    public UiRect? m_Upgradem_Panel2 { get; set; }

    /// <summary>The vehicles of this device's player, with the decals that other players will see.</summary>
    public static List<VehicleData> GetUnlockTanks() => [.. Player.GetUnlockedTanks().Select(static owned =>
        UnlockTankToVehicleData(owned) with { decal = Player.SelectedDecal(owned.tankID, pPatentDecal: true) })];

    /// <param name="pMoveBy">A positive number for the next vehicle, a negative one for the previous one.</param>
    public void MoveVehicleSelection(int pMoveBy)
    {
        if (pMoveBy > 0)
            m_HorizontalScrollSnap.NextScreen();
        else if (pMoveBy < 0)
            m_HorizontalScrollSnap.PreviousScreen();
    }

    public void UpdateGuiSlots() => EquipmentRow.Show(m_Slots, m_VehicleData.vehicleID, m_MaskTexture);

    private static VehicleData UnlockTankToVehicleData(UnlockTank owned) =>
        new(owned.tankID, isLock: false, owned.selectedDecal, owned.selectedSkin, owned.durability);

    private void LoadVehicles()
    {
        m_HorizontalScrollSnap.idPreview = k_KeyPreview + Object.Id.ToString(CultureInfo.InvariantCulture);
        m_HorizontalScrollSnap.showDurabilitty = true;
        // The list is created again, because another player may have signed in.
        m_HorizontalScrollSnap.Init(GetUnlockTanks(), refresh: false);
        // The vehicle that was last shown here is shown again, unless the player has selected another one elsewhere.
        if (m_VehicleData.vehicleID.Length == 0 || Player.SelectedTank != m_chosenBefore)
            m_VehicleData = UnlockTankToVehicleData(Player.GetUnlockedTank(Player.SelectedTank));
        UpdateGuiSlots();
        StartRoutine(CoroutineUtil.CoExecuteAction((Wait?)null, SelectInitial));
    }

    private void SelectInitial()
    {
        m_silentSelection = true;
        m_HorizontalScrollSnap.JumpTo(Math.Max(0, m_HorizontalScrollSnap.IndexOf(m_VehicleData.vehicleID)));
        m_silentSelection = false;
    }

    private void onUnlockVehicle(string vehicleId) => m_HorizontalScrollSnap.Init(GetUnlockTanks(), refresh: false);

    private void OnSelectionPageChangedEvent(int page)
    {
        if (m_HorizontalScrollSnap.GetCellData() is { Count: > 0 } vehicles)
            SelectTank(vehicles[page].vehicleID, pPlaySound: !m_silentSelection);
    }

    private void SelectTank(string pTankId, bool pPlaySound)
    {
        var owned = Player.GetUnlockedTank(pTankId);
        var vehicle = TankLibrary.GetTankDataForId(owned.tankID);
        EquipmentRow.Show(m_Slots, vehicle.id, m_MaskTexture);
        m_wear.Active = m_repairs.Show(owned);
        if (pPlaySound)
        {
            AudioManager.PlaySoundUI(m_SelectVeichicleClip);
            m_UIDatasheet.AminateShowVehicleDataSheet(vehicle, owned, ShowModel);
        }
        else
        {
            m_UIDatasheet.ShowVehicleDatasheet(vehicle, owned);
            ShowModel(vehicle);
        }
        m_VehicleData = UnlockTankToVehicleData(owned);
    }

    private void ShowModel(TankTypeDefinition vehicle) => m_tx_model.Phrase = Phrase.Of(vehicle.name);

    private void UpdateDurability(object? change)
    {
        if (m_VehicleData.vehicleID.Length == 0)
            return;
        var owned = Player.GetUnlockedTank(m_VehicleData.vehicleID);
        m_VehicleData = UnlockTankToVehicleData(owned);
        m_wear.Active = m_repairs.Show(owned);
        if (!IsSearching)
            RebuildPreview(refresh: true);
    }

    /// <summary>Updates the decals, paint schemes and wear of the vehicles.</summary>
    private void RebuildPreview(bool refresh)
    {
        var vehicles = m_HorizontalScrollSnap.GetCellData();
        var hasChanged = false;
        for (var i = 0; i < vehicles.Count; i++)
        {
            var owned = Player.GetUnlockedTank(vehicles[i].vehicleID);
            var now = UnlockTankToVehicleData(owned) with { decal = Player.concatPatentDecal(owned.selectedDecal) };
            if (now == vehicles[i])
                continue;
            vehicles[i] = now;
            hasChanged = true;
        }
        if (hasChanged)
            m_HorizontalScrollSnap.Init(vehicles, refresh);
    }

    private void OnClickRepair() =>
        RepairStand.Sell(m_VehicleData.vehicleID, m_UIDatasheet, updateVehicleModel: null, goOn: null);

    private void onClickConfig()
    {
        ShowPanel(false);
        m_selectVeichleOnUpgradePanel = false;
        WindowsManager.Instance!.ShowmUpgradePanel(
            m_VehicleData.vehicleID, enumInitialFocus.defaultFocus, ActionOnBack, vehicleSelect, hideCurrentPanel: false,
            goBackWindowsWhenSelectTank: true);
    }

    private void ActionOnBack()
    {
        if (!m_selectVeichleOnUpgradePanel)
            RebuildPreview(refresh: true);
        ShowPanel(true);
    }

    private void vehicleSelect(string vehicleId)
    {
        m_selectVeichleOnUpgradePanel = true;
        if (m_HorizontalScrollSnap.IndexOf(vehicleId) < 0)
            m_HorizontalScrollSnap.Init(GetUnlockTanks(), refresh: true);
        var index = Math.Max(0, m_HorizontalScrollSnap.IndexOf(vehicleId));
        if (index != m_HorizontalScrollSnap.CurrentPage)
            m_HorizontalScrollSnap.GoToScreen(index);
        m_VehicleData = UnlockTankToVehicleData(Player.GetUnlockedTank(vehicleId));
        RebuildPreview(refresh: true);
    }

    private void OnClickUpgradeVehicle()
    {
        var vehicleId = m_VehicleData.vehicleID;
        UpgradeLibrary.GetFamilyUpgrade(vehicleId, itemFamily.Vehicle, out var family, out var mine, out var title);
        if (family is null)
            return;
        UILayoutGridUpgrade.s_UpgradeParams = new UILayoutGridUpgrade.UpgradeParams
        {
            tree = family.tree,
            Family = family,
            MyItems = mine ?? [],
            title = title,
            tankId = vehicleId,
            previewTanks = GetPreview(),
        };
        ShowPanel(false);
        WindowsManager.Instance!.ChangeTo(
            m_Upgradem_Panel2, saveHistory: true, hideCurrentPanel: false, backAction: () => ShowPanel(true));
    }

    /// <summary>The live picture of the vehicle in the middle.</summary>
    private PreviewTanks? GetPreview() => m_HorizontalScrollSnap.GetCurrentCell() is { } cell
        ? PreviewTanks.GetPreviewTanks(
            k_KeyPreview + Object.Id.ToString(CultureInfo.InvariantCulture),
            cell.Object.Id.ToString(CultureInfo.InvariantCulture))
        : null;

    private void NavigationControl()
    {
        var device = InputDevices.Active;
        var isVehicleChosen = Focus.Current == m_PanelVehicle.Object;
        // Only players who use keys or a gamepad need a button that has the focus.
        if (!Focus.Current.IsAlive() && (MyInputManager.s_InputMod || UiInput.ShowsFocus))
            m_UISelectOnInput?.selectedObject = m_bb_NewRoom.Object;
        if (device[PadControl.RightBumper].Steps || (isVehicleChosen && UiInput.Actions.Submit is { WasPressed: true }))
            MoveVehicleSelection(1);
        else if (device[PadControl.LeftBumper].Steps)
            MoveVehicleSelection(-1);
        m_UIViewGameMods.NavigationControl();
    }
}
