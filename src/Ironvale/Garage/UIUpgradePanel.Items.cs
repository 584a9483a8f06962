using System.Globalization;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage;

// The four lines of items below the vehicles: equipment, boosters, decals and paint schemes. Each line has a cell for every item
// that the player owns and can use. It also has a locked cell for each family of items on sale (such as mines) of which the
// player owns nothing.
public sealed partial class UIUpgradePanel
{
    private const int k_equipment = 0;
    private const int k_boosters = 1;
    private const int k_decals = 2;
    private const int k_skins = 3;

    private UICelUpgInventory? m_LestSelectCelUpgInventory;

    public ScrollView[] m_avaliableItensUpgrade { get; set; } = [];

    /// <summary>The template of a cell.</summary>
    public Template m_PrefabCellUpgInventory { get; set; } = null!;

    /// <summary>The colour of the chosen cell's border.</summary>
    public Color m_ColorUpgrade { get; set; } = Theme.Text;

    public Color m_UnSelectColor { get; set; } = Color.Clear;

    public ScrollView[] avaliableItensUpgrade => m_avaliableItensUpgrade;

    public Color colorUpgrade => m_ColorUpgrade;

    private bool IsNothingOrVehicleChosen => m_LestSelectCelUpgInventory is not { family: not itemFamily.Vehicle };

    /// <summary>Fills all four lines.</summary>
    public void LoadAvaliableItemUpgrade()
    {
        for (var line = 0; line < m_avaliableItensUpgrade.Length; line++)
            UpdateLineAvaliableItemUpgrade(line);
    }

    /// <summary>Chooses a piece of equipment if the line of equipment has a cell for it.</summary>
    public void SelectNoConsumableItem(string itemName) => UpdataSelection(itemName, k_equipment);

    /// <summary>The cell of a piece of equipment; null if there is none.</summary>
    public UICelUpgInventory? GetUiCelUpgradeNoConsumable(string itemName) => GetUiCelUpgrade(itemName, k_equipment);

    public void ClearSelectedItem(bool withSound) => SelectCelUpgItem(null, withSound);

    public void onSelectElement(UiEvent happened, UICelUpgInventory cell)
    {
        SelectCelUpgItem(cell, withSound: true);
        ConfigBBUpgrade();
        ShowAbout();
    }

    private static IReadOnlyList<IItemUpgrade> OwnedIn(int line) => line switch
    {
        k_equipment => Player.GetMyNonConsumableItems(),
        k_boosters => Player.GetMyConsumableItems(),
        k_decals => Player.GetMyDecalItems(),
        _ => Player.GetMySkinItems(),
    };

    private static IReadOnlyList<IFamilyUpgrade> FamiliesOf(int line) => line switch
    {
        k_equipment => UpgradeLibrary.nonConsumableList.familyList,
        k_boosters => UpgradeLibrary.ConsumableList.familyList,
        k_decals => UpgradeLibrary.DecalList.familyList,
        _ => UpgradeLibrary.skinList.familyList,
    };

    private void LoadLineAvaliableItemUpgrade(int line)
    {
        var owned = OwnedIn(line);
        var families = FamiliesOf(line);
        var content = m_avaliableItensUpgrade[line].Content!.Object;
        var count = 0;
        foreach (var mine in owned)
        {
            if (FamilyUpgradeBase.getItemInList(mine, families) is { isSelect: true } item)
                ShowOwned(CellAt(content, count++), item);
        }
        foreach (var family in families)
        {
            // A family of which no item is for sale gets no locked cell.
            if (!FamilyUpgradeBase.existsFamily(family, owned)
                && Array.Find(family.itemList, static item => item.Enabled) is not null)
                ShowLocked(CellAt(content, count++), family, owned);
        }
        for (var i = count; i < content.Children.Count; i++)
            content.Children[i].Active = false;
    }

    private UICelUpgInventory CellAt(SceneObject content, int index)
    {
        if (content.Children.Count <= index)
            m_PrefabCellUpgInventory.Make(content);
        var cell = content.Children[index].Require<UICelUpgInventory>();
        cell.Object.Active = true;
        // Actions that a step of the tutorial has set are kept.
        cell.onClickElement ??= onClickCelElement;
        cell.onSelectElement ??= onSelectElement;
        cell.playSoundSelection = false;
        cell.borderColor = m_UnSelectColor;
        return cell;
    }

    private void ShowOwned(UICelUpgInventory cell, IItemUpgrade item)
    {
        cell.AssingItem(item);
        if (item.itemName == GameConsts.k_selectTank && m_LastVehicleId.Length > 0)
            cell.img.Texture = PreviewPaint.PictureOf(TankLibrary.GetTankDataForId(m_LastVehicleId));
        cell.isLock = false;
        cell.objUsing.Active = item.family != itemFamily.Vehicle;
        cell.tx_count.Object.Active = item.family == itemFamily.Consumable;
        if (item is ConsumableItem booster)
            ShowBooster(cell, booster);
        else
            cell.UsingItem(Player.IsFitted(m_LastVehicleId, item));
    }

    /// <summary>
    /// Shows a family of which the player owns nothing, and whether the player needs nothing but coins for one of its items.
    /// </summary>
    private static void ShowLocked(UICelUpgInventory cell, IFamilyUpgrade family, IReadOnlyList<IItemUpgrade> owned)
    {
        cell.AssingItem(family.itemList[0]);
        cell.family = family.FamilyType;
        cell.isFamily = cell.isLock = true;
        cell.ShowWhetherForSale(Array.Exists(family.itemList, item =>
            item.Enabled && UICelUpgInventory.HasRankFor(item) && UILayoutGridUpgrade.HasNeeded(item, owned)));
        cell.objUsing.Active = true;
        cell.UsingItemConsumable(false, TimeSpan.Zero, TimeSpan.Zero);
        cell.tx_count.Object.Active = family.FamilyType == itemFamily.Consumable;
        cell.tx_count.Text = "0";
    }

    /// <summary>Shows how many of a booster the player has, and how long it still works.</summary>
    internal static void ShowBooster(UICelUpgInventory cell, ConsumableItem booster)
    {
        var mine = Player.GetMyConsumableItem(booster.itemName);
        cell.tx_count.Text = (mine?.count ?? 0).ToString(CultureInfo.InvariantCulture);
        if (Player.BufferInUse(booster.itemName))
            cell.UsingItemConsumable(true, booster.GetTimeLife(), Player.GetBufferInUse(booster.itemName).GetTimeLeft());
        else
            cell.UsingItemConsumable(false, TimeSpan.Zero, TimeSpan.Zero);
    }

    /// <summary>Fills a line again and keeps the chosen item.</summary>
    private void UpdateLineAvaliableItemUpgrade(int line)
    {
        if (!m_init)
            return;
        var chosen = m_LestSelectCelUpgInventory?.item?.itemName;
        var clicks = m_SelectCelUpgInventoryClickCount;
        LoadLineAvaliableItemUpgrade(line);
        if (chosen is not null)
            UpdataSelection(chosen, line);
        m_SelectCelUpgInventoryClickCount = clicks;
        if (Object.ActiveInTree)
            StartRoutine(AdjustGuiPositionAvaliableItemUpgrade());
    }

    private void LoadAvaliableItemUpgradeNonConsumable()
    {
        UpdateLineAvaliableItemUpgrade(k_equipment);
        // The player may have bought an upgrade of the vehicle, which changes the vehicle's values.
        if (m_LastVehicleId.Length > 0 && IsNothingOrVehicleChosen)
            ShowTankDatasheet(TankLibrary.GetTankDataForId(m_LastVehicleId), Player.GetUnlockedTank(m_LastVehicleId));
    }

    private void LoadAvaliableItemUpgradeConsumable() => UpdateLineAvaliableItemUpgrade(k_boosters);

    private void LoadAvaliableItemUpgradeDecal() => UpdateLineAvaliableItemUpgrade(k_decals);

    private void LoadAvaliableItemUpgradeSkin() => UpdateLineAvaliableItemUpgrade(k_skins);

    /// <summary>Adapts the lines to their content at the end of the frame, when the sizes are known.</summary>
    private IEnumerator<Wait?> AdjustGuiPositionAvaliableItemUpgrade()
    {
        yield return Wait.EndOfFrame;
        foreach (var line in m_avaliableItensUpgrade)
        {
            line.Object.Get<UIAjusteContentSize>()?.AdjusteContentSize();
            line.Content!.Object.Get<UIEnableDisableArows>()?.EnableDisableArows();
        }
    }

    private void SelectCelUpgItem(UICelUpgInventory? cell, bool withSound)
    {
        var sounds = withSound && cell != m_LestSelectCelUpgInventory;
        if (m_LestSelectCelUpgInventory.IsAlive())
        {
            m_LestSelectCelUpgInventory.playSoundSelection = sounds;
            m_LestSelectCelUpgInventory.borderColor = m_UnSelectColor;
        }
        // The first click on a cell only chooses it, and the next one uses its item or opens the item's upgrades. The clicks are
        // counted anew only for another cell, so a player who returns from a dialog to the same cell needn't choose it again.
        if (cell != m_LestSelectCelUpgInventory)
            m_SelectCelUpgInventoryClickCount = 0;
        m_LestSelectCelUpgInventory = cell;
        if (cell is null)
            return;
        cell.playSoundSelection = sounds;
        cell.borderColor = m_ColorUpgrade;
    }

    private void UpdataSelection(string itemName, int line)
    {
        if (GetUiCelUpgrade(itemName, line) is { } cell)
            SelectCelUpgItem(cell, withSound: true);
    }

    private UICelUpgInventory? GetUiCelUpgrade(string itemName, int line) =>
        CellsOf(line).FirstOrDefault(cell => cell.item?.itemName == itemName);

    private IEnumerable<UICelUpgInventory> CellsOf(int line) => m_avaliableItensUpgrade[line].Content!.Object.Children
        .Where(static child => child.Active).Select(static child => child.Require<UICelUpgInventory>());

    private void ConfigBBUpgradeInteractable() => m_bb_upgrade.Interactable = !IsNothingOrVehicleChosen || m_currentTanksIsUnlock;

    private void ConfigBBUpgrade()
    {
        ConfigBBUpgradeInteractable();
        m_bb_upgrade.Caption().Phrase = Phrase.Of(m_LestSelectCelUpgInventory?.family switch
        {
            itemFamily.Decal or itemFamily.Skin => "UpgradePanel.bb_morePaints",
            itemFamily.Consumable => "UpgradePanel.bb_moreConsumable",
            _ => "UpgradePanel.bb_upgrade",
        });
    }
}
