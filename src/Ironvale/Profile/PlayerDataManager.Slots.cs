using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Profile;

// The equipped items. These methods don't save; the callers do.
public sealed partial class PlayerDataManager
{
    public int CountSlotsInUse => Current.slots.Count;

    /// <summary>
    /// The items that the player takes into a match with a vehicle: the first equipped ones, as many as the vehicle has slots.
    /// The others stay equipped for vehicles with more slots.
    /// </summary>
    public List<IItemUpgrade> GetSlotsInUse(string pTankId) =>
        [.. GetSlotsInUse().Take(TankLibrary.GetTankDataForId(pTankId).maxSlots)];

    public bool HasFreeSlot(string tankId) => CountSlotsInUse < TankLibrary.GetTankDataForId(tankId).maxSlots;

    public bool SlotsInUse(string pItemName) => Current.slots.Exists(slot => slot.ID == pItemName);

    /// <summary>The equipped items in the order of their slots, with the catalogue's pictures.</summary>
    public List<IItemUpgrade> GetSlotsInUse()
    {
        var items = new List<IItemUpgrade>();
        foreach (var slot in Current.slots)
        {
            if (Resolve(slot, Current.GetNonConsumableItem(slot.ID), UpgradeLibrary.nonConsumableList.familyList) is { } item)
                items.Add(item);
            else
                AnalyticsManager.AnalyticsLog(
                    "GetSlotsInUse", $"GetSlotsInUse null result in getItemLIst (ID = '{slot.ID}', family = '{slot.family}')");
        }
        return items;
    }

    /// <summary>
    /// Equips an item and returns its slot. If the vehicle has no free slot, the item gets the first one, and the item at the end
    /// of the list of equipped items is removed. If the item was equipped already, but this vehicle had too few slots to carry
    /// it, it moves to the first slot, and nothing is removed.
    /// </summary>
    /// <param name="pItem">The item. Of some kinds, only one item can be equipped; a second one replaces the first.</param>
    /// <param name="pMaxSlot">The vehicle's number of slots.</param>
    public int addInSlot(IItemUpgrade pItem, int pMaxSlot)
    {
        if (Insert(Current.slots, pItem, timeLeft: 0, pMaxSlot, out var index))
            TellSlots();
        return index;
    }

    /// <summary>
    /// Puts an item on a vehicle: a decal or a paint scheme on its hull, or equipment into a slot, whose index is returned. For
    /// an upgrade of equipment that is the equipment itself.
    /// </summary>
    public int Fit(IItemUpgrade item, string tankId)
    {
        switch (item)
        {
            case DecalItem decal:
                var decals = SelectedDecal(tankId, pPatentDecal: true).Split(k_Separator);
                var old = UpgradeLibrary.DecalList.familyList[0].GetItenByType(decals, decal.decalType);
                AddDecal(tankId, decal.itemName, old?.itemName ?? "");
                break;
            case SkinItem:
                ChangeSkin(tankId, item.itemName);
                break;
            case { family: not itemFamily.Vehicle } when ItemUpgradeBase.GetFirstSelectItem(item) is { } equipment:
                return addInSlot(equipment, TankLibrary.GetTankDataForId(tankId).maxSlots);
        }
        return -1;
    }

    public void ClearSlots()
    {
        Current.slots.Clear();
        TellSlots();
    }

    public int RemoveSlot(IItemUpgrade pItem) => RemoveSlot(pItem.itemName);

    /// <summary>Removes an item and returns its former slot, or -1.</summary>
    public int RemoveSlot(string pItemName)
    {
        var index = Current.slots.FindIndex(slot => slot.ID == pItemName);
        if (index < 0)
            return -1;
        Current.slots.RemoveAt(index);
        TellSlots();
        return index;
    }

    private void TellSlots()
    {
        Current.ChooseSlots();
        onSlotsChange?.Invoke();
    }

    /// <summary>Puts an item into a list with a limited number of slots. Returns false if it already has one of them.</summary>
    private static bool Insert(List<SlotItem> slots, IItemUpgrade item, float timeLeft, int most, out int index)
    {
        var made = new SlotItem { ID = item.itemName, family = item.family, timeLeft = timeLeft };
        index = slots.FindIndex(slot => slot.ID == item.itemName || (item.exclusiveInFamily && slot.family == item.family));
        if (index >= 0 && index < most)
        {
            if (slots[index].ID == item.itemName)
                return false;
            slots[index] = made;
        }
        else if (index >= 0)
        {
            slots.RemoveAt(index);
            slots.Insert(0, made);
            index = 0;
        }
        else if (slots.Count < most)
        {
            index = slots.Count;
            slots.Add(made);
        }
        else
        {
            index = 0;
            slots.Insert(0, made);
            slots.RemoveAt(slots.Count - 1);
        }
        return true;
    }

    /// <summary>
    /// Finds a slot's item: the player's own one, otherwise the catalogue's. It gets the catalogue's picture, which profiles
    /// don't save.
    /// </summary>
    private static IItemUpgrade? Resolve(SlotItem slot, IItemUpgrade? mine, IEnumerable<IFamilyUpgrade> catalogue)
    {
        var authored = FamilyUpgradeBase.getItemInList(slot.family, slot.ID, catalogue);
        var item = mine ?? authored;
        if (item is not null && authored is not null)
            item.img = authored.img;
        return item;
    }
}
