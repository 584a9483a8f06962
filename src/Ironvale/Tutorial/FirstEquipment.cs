using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tutorial;

/// <summary>Gives new players what the first battle takes: a vehicle, a mine and the enemy finder, ready for use.</summary>
public static class FirstEquipment
{
    /// <summary>Does nothing for players who are past their first steps.</summary>
    public static void Give(PlayerDataManager player)
    {
        if (!player.ShowInitialTutorial)
            return;
        if (!player.IsAnyTankUnlocked)
        {
            // A gift counts, but is no feat to tell of.
            player.SetTankUnlocked(FirstVehicle().id, pUnlock: true, GameConsts.k_souceTutorial, "", pRestore: true, pAutoSave: false);
            player.ReportAchievement(player.CurrentUserID, GameConsts.achievement_conqueror, pSilent: true);
        }
        if (!player.IsTankUnlocked(player.SelectedTank))
            player.SelectedTank = player.GetUnlockedTanks()[0].tankID;
        if (!player.HaveNonConsumableItem(GameConsts.k_INC_Mine))
        {
            IItemUpgrade[] mine = [.. player.GetMyNonConsumableItems()];
            var item = UpgradeLibrary.nonConsumableList.FindByName(GameConsts.k_INC_Mine);
            player.AddNonConsumableItems("", item, ref mine, GameConsts.k_souceTutorial, pAutoSave: false);
        }
        Equip(player, GameConsts.k_INC_Mine);
        Equip(player, GameConsts.k_INC_SeekEnemy);
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
    }

    private static void Equip(PlayerDataManager player, string itemName)
    {
        if (player.GetMyNonConsumableItems(itemName) is { } item)
            player.addInSlot(item, TankLibrary.GetTankDataForId(player.SelectedTank).maxSlots);
    }

    private static TankTypeDefinition FirstVehicle()
    {
        for (var i = 0; i < TankLibrary.GetNumberOfDefinitions(); i++)
        {
            if (TankLibrary.GetTankDataForIndex(i) is { enabled: true } vehicle)
                return vehicle;
        }
        throw new InvalidOperationException("The catalogue offers no vehicle.");
    }
}
