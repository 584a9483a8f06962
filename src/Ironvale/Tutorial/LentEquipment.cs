using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tutorial;

/// <summary>
/// Equips the player's tank with what a lesson of the training needs, even if the player doesn't own it. The player's saved
/// equipment doesn't change, so nothing is lost or gained if the game ends during a lesson.
/// </summary>
internal static class LentEquipment
{
    /// <summary>Adds the items of these names to the player's equipment.</summary>
    public static void Lend(params ReadOnlySpan<string> names)
    {
        var items = Equipped();
        foreach (var name in names)
        {
            if (!items.Exists(item => item.itemName == name) && UpgradeLibrary.nonConsumableList.FindByName(name) is { } lent)
                items.Add(lent);
        }
        Equip(items);
    }

    private static List<IItemUpgrade> Equipped() =>
        GameManager.s_Tanks.FirstOrDefault() is { m_LandVehicle: { } vehicle }
            ? PlayerDataManager.Instance?.GetSlotsInUse(vehicle.vehicleID) ?? []
            : [];

    private static void Equip(List<IItemUpgrade> items)
    {
        if (GameManager.s_Tanks.FirstOrDefault() is not { m_LandVehicle: { } vehicle, m_PlayMove: { } control } own
            || !own.m_Instance.ActiveInTree || ArtefactLibrary.Instance is not { } library)
            return;
        control.secondaryWeapon?.ChangeSecondaryWeapon(
            TankLibrary.GetTankDataForId(vehicle.vehicleID), library.GetArtefactInSlot(items));
        control.ReplaceInstanceItensInSlot(items);
        own.m_Instance.Get<MyInput>()?.MakeVisibleInvisibleTouchBtns();
    }
}
