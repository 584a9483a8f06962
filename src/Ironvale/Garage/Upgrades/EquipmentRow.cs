using Ironvale.Engine.Graphics;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>Shows below a vehicle what the player has equipped, and which of it rests while this vehicle is driven.</summary>
internal static class EquipmentRow
{
    /// <param name="slots">As many as the largest vehicle has.</param>
    /// <param name="vehicleId">The vehicle above them.</param>
    /// <param name="empty">The picture of an empty slot.</param>
    public static void Show(UICelUpgInventory[] slots, string vehicleId, Texture? empty)
    {
        var items = PlayerDataManager.Instance!.GetSlotsInUse();
        var room = TankLibrary.GetTankDataForId(vehicleId).maxSlots;
        for (var i = 0; i < slots.Length; i++)
        {
            var slot = slots[i];
            slot.Object.Active = i < Math.Max(room, items.Count);
            slot.AssingItem(i < items.Count ? items[i] : null);
            slot.ShowRest(i >= room);
            if (i < items.Count)
                continue;
            slot.img.Texture = empty;
            slot.img.Enabled = true;
        }
    }
}
