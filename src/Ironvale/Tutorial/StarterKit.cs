using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tutorial;

/// <summary>What a player needs for the first battle, given to whoever has no vehicle.</summary>
public static class StarterKit
{
    /// <summary>Does nothing for players who own a vehicle.</summary>
    public static void GiveTo(PlayerDataManager player)
    {
        if (player.IsAnyTankUnlocked || TankLibrary.GetNumberOfDefinitions() == 0)
            return;
        var vehicle = TankLibrary.GetTankDataForIndex(0);
        player.SetTankUnlocked(vehicle.id, pUnlock: true, GameConsts.k_souceTutorial, "", pRestore: true, pAutoSave: false);
        player.SelectedTank = vehicle.id;
        // It counts like a bought one, but is no feat to tell of.
        player.ReportAchievement(player.CurrentUserID, GameConsts.achievement_conqueror, pSilent: true);
        if (Add(player, vehicle.id, GameConsts.k_INC_Mine) is { } mine)
            player.addInSlot(mine, vehicle.maxSlots);
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
    }

    private static NonConsumableItem? Add(PlayerDataManager player, string vehicle, string name)
    {
        var item = UpgradeLibrary.nonConsumableList.FindByName(name);
        IItemUpgrade[] owned = [];
        player.AddNonConsumableItems(vehicle, item, ref owned, GameConsts.k_souceTutorial, pAutoSave: false);
        return item;
    }
}
