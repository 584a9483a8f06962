using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

// The list of vehicles, and the vehicle that the garage shows now.
public sealed partial class UIUpgradePanel
{
    private const float k_newsOfTankSeconds = 7;

    private bool m_init;
    private string m_LastVehicleId = "";
    private bool m_currentTanksIsUnlock;

    // Whether the present change of the vehicle comes from code. Then there is no sound, and the values change without an
    // animation.
    private bool m_silentSelection;
    private bool m_isListening;

    public Label m_tx_model { get; set; } = null!;

    /// <summary>Says whether the vehicle is the player's, and which of them it is.</summary>
    public Label m_tx_place { get; set; } = null!;

    public UIDatasheet m_UIDatasheet { get; set; } = null!;

    /// <summary>The ids of vehicles that are shown even if the catalogue has them switched off.</summary>
    public string[]? forceEnabled { get; set => SetFilter(ref field, value); }

    /// <summary>The ids of the only vehicles to show; empty for all.</summary>
    public string[]? showVehicles { get; set => SetFilter(ref field, value); }

    /// <summary>Raised with the vehicle to which the list scrolls or jumps.</summary>
    public event Action<TankTypeDefinition>? OnTankSelect;

    public bool init => m_init;

    /// <summary>The id of the vehicle whose values are shown; empty for none.</summary>
    public string lastVehicleId => m_LastVehicleId;

    /// <summary>Scrolls the list to a vehicle without a sound, or to the first one if the vehicle isn't in the list.</summary>
    public void SelectInitialTank(string tankId, bool animated)
    {
        var index = Math.Max(0, m_HorizontalScrollSnap.IndexOf(tankId));
        m_silentSelection = true;
        if (animated)
            m_HorizontalScrollSnap.GoToScreen(index);
        else
            m_HorizontalScrollSnap.JumpTo(index);
        m_silentSelection = false;
    }

    /// <summary>
    /// Tells the player once where a vehicle stands that was won since the last visit. Otherwise the player would have to look
    /// for it among all the others.
    /// </summary>
    private void TellOfNewTank()
    {
        var place = m_HorizontalScrollSnap.IndexOf(Player.NewTank) + 1;
        if (place == 0)
            return;
        var name = Strings.GetValue(TankLibrary.GetTankDataForId(Player.NewTank).name);
        Player.NewTank = "";
        var news = Strings.GetValue("UpgradePanel.tx_won", name, place, Player.GetUnlockedTanks().Count);
        WindowsManager.Toast(news, k_newsOfTankSeconds);
    }

    private void SetFilter(ref string[]? filter, string[]? value)
    {
        if (filter == value)
            return;
        filter = value;
        m_init = false;
    }

    /// <summary>
    /// Creates the list when it is first needed, and again after a change of the filters. Other calls only update the vehicles'
    /// wear and the items.
    /// </summary>
    private void LazyLoad()
    {
        if (m_init)
        {
            RebuildDurabilityVehicleData();
            // The player's new rank may have put more items on sale since the last visit.
            LoadAvaliableItemUpgrade();
            return;
        }
        m_init = true;
        m_UISelectOnInput = Object.Require<UISelectOnInput>();
        m_UISelectOnInput.saveLastSelectedObject = false;
        if (!m_isListening)
            m_HorizontalScrollSnap.OnSelectionPageChangedEvent.Add(OnSelectionPageChangedEvent);
        m_isListening = true;
        var vehicles = Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions())
            .Select(TankLibrary.GetTankDataForIndex).Where(IsShown).Select(DataOf).ToList();
        vehicles.Sort(CompareBayTank);
        m_HorizontalScrollSnap.idPreview = getIdPreview();
        m_HorizontalScrollSnap.showDurabilitty = true;
        m_HorizontalScrollSnap.Init(vehicles, refresh: false);
        LoadAvaliableItemUpgrade();
        UpdateGuiSlots();
    }

    private bool IsShown(TankTypeDefinition vehicle) =>
        (Player.IsTankUnlocked(vehicle.id) || vehicle.enabled || forceEnabled?.Contains(vehicle.id) == true)
        && (showVehicles is not { Length: > 0 } only || only.Contains(vehicle.id));

    private static VehicleData DataOf(TankTypeDefinition vehicle)
    {
        var owned = Player.GetUnlockedTank(vehicle.id);
        return new VehicleData(
            vehicle.id, isLock: owned.tankID.Length == 0, Player.SelectedDecal(vehicle.id, pPatentDecal: true),
            owned.selectedSkin, owned.durability);
    }

    /// <summary>Sorts owned vehicles before the others, each group in the catalogue's order.</summary>
    private static int CompareBayTank(VehicleData a, VehicleData b) => a.isLock != b.isLock
        ? a.isLock.CompareTo(b.isLock)
        : TankLibrary.GetTankIndexForId(a.vehicleID).CompareTo(TankLibrary.GetTankIndexForId(b.vehicleID));

    private void OnSelectionPageChangedEvent(int page)
    {
        if (m_HorizontalScrollSnap.GetCellData() is { Count: > 0 } vehicles)
            SelectTank(vehicles[page].vehicleID, withSound: !m_silentSelection);
    }

    private void SelectTank(string vehicleId, bool withSound)
    {
        var vehicle = TankLibrary.GetTankDataForId(vehicleId);
        var owned = Player.GetUnlockedTank(vehicleId);
        if (withSound)
        {
            updateVehicleModel(vehicle);
            m_UIDatasheet.AminateShowVehicleDataSheet(vehicle, owned, onChangeValue: null);
            AudioManager.PlaySoundUI(m_SelectVeichicleClip);
        }
        else
        {
            ShowTankDatasheet(vehicle, owned);
        }
        ConfigSelectButton(vehicleId, vehicle.cost, vehicle.minLevel);
        ConfigSlots(vehicleId, isOwned: owned.tankID.Length > 0);
        ConfigDurability(owned);
        // What a purchase has fitted to one vehicle may rest on another, where the next click uses it.
        if (m_LestSelectCelUpgInventory?.item is { } chosen && !Player.IsFitted(vehicleId, chosen))
            m_SelectCelUpgInventoryClickCount = Math.Max(1, m_SelectCelUpgInventoryClickCount);
        m_LastVehicleId = vehicleId;
        m_currentTanksIsUnlock = Player.IsTankUnlocked(vehicleId);
        ShowPlace(vehicleId);
        ConfigBBUpgrade();
        ShowAbout();
        ShowPictureOfVehicle();
        SelectDecal();
        SelectSkin();
        OnTankSelect?.Invoke(vehicle);
    }

    private void ShowPictureOfVehicle()
    {
        if (GetUiCelUpgradeNoConsumable(GameConsts.k_selectTank) is { } own)
            own.img.Texture = PreviewPaint.PictureOf(TankLibrary.GetTankDataForId(m_LastVehicleId));
    }

    private void ShowTankDatasheet(TankTypeDefinition vehicle, UnlockTank owned)
    {
        updateVehicleModel(vehicle);
        m_UIDatasheet.ShowVehicleDatasheet(vehicle, owned);
    }

    private void updateVehicleModel(TankTypeDefinition vehicle) => m_tx_model.Phrase = Phrase.Of(vehicle.name);

    /// <summary>
    /// Shows the vehicle's place among the player's own, or among those for sale. Otherwise a player who has turned to the others
    /// would look for an own one there.
    /// </summary>
    private void ShowPlace(string vehicleId)
    {
        // The owned vehicles come first in the list.
        var vehicles = m_HorizontalScrollSnap.GetCellData();
        var own = vehicles.Count(static vehicle => !vehicle.isLock);
        var place = m_HorizontalScrollSnap.IndexOf(vehicleId) + 1;
        m_tx_place.Phrase = place <= own
            ? Phrase.Of("UpgradePanel.tx_own", place, own)
            : Phrase.Of("UpgradePanel.tx_forSale", place - own, vehicles.Count - own);
    }

    private void GoToCell(UITankSelection cell)
    {
        if (cell.Index != m_HorizontalScrollSnap.CurrentPage)
            m_HorizontalScrollSnap.GoToScreen(cell.Index);
    }

    /// <summary>
    /// Updates the wear of the vehicles in the list. Called when a dialog closes, too, because the list isn't updated behind one.
    /// </summary>
    private void RebuildDurabilityVehicleData()
    {
        var vehicles = m_HorizontalScrollSnap.GetCellData();
        var hasChanged = false;
        for (var i = 0; i < vehicles.Count; i++)
        {
            var durability = Player.SelectedDurabilit(vehicles[i].vehicleID);
            if (Numbers.AreClose(durability, vehicles[i].durability))
                continue;
            vehicles[i] = vehicles[i] with { durability = durability };
            hasChanged = true;
        }
        if (hasChanged)
            m_HorizontalScrollSnap.Init(vehicles, refresh: true);
    }

    /// <summary>Replaces a vehicle's data in the list and sorts the list again.</summary>
    private void ReplaceVehicleData(VehicleData vehicle)
    {
        var vehicles = m_HorizontalScrollSnap
            .GetCellData()
            .Where(other => other.vehicleID != vehicle.vehicleID)
            .Append(vehicle)
            .ToList();
        vehicles.Sort(CompareBayTank);
        m_HorizontalScrollSnap.Init(vehicles, refresh: true);
    }

    private void onUnlockVehicle(string vehicleId)
    {
        if (!m_init)
            return;
        ReplaceVehicleData(DataOf(TankLibrary.GetTankDataForId(vehicleId)));
        // The new vehicle now stands among the owned ones, so the places in the list have changed. The vehicle that is shown
        // stays in the middle. If it is the new one, its button must change too.
        if (m_LastVehicleId.Length > 0)
            SelectInitialTank(m_LastVehicleId, animated: true);
    }
}
