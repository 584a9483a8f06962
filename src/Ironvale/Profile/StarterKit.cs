using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Profile;

/// <summary>
/// The things that a player has after the menu tutorial: coins, a first vehicle bought with them, and a mine. Each payment has a
/// fixed id in the ledger, the list of the player's payments, so that it counts once, even if the tutorial is begun several times
/// or on several devices.
/// </summary>
public static class StarterKit
{
    private const float k_tellSeconds = 9;

    /// <summary>
    /// Gives a player who leaves the tutorial all of these things that the player doesn't have yet, and saves. The vehicle
    /// is paid for with the first coins; the mine is free. The player chooses what to buy with the other coins. The mine and the
    /// enemy finder, which every player owns, are equipped if the vehicle has places for them. Does nothing for players who have
    /// finished the tutorial.
    /// </summary>
    public static void GiveTo(PlayerDataManager player)
    {
        if ((player.IsAnyTankUnlocked && !player.ShowInitialTutorial) || TankLibrary.GetNumberOfDefinitions() == 0)
            return;
        GiveCoins(player, KvRemoteSettings.InitialCoins, autoSave: false);
        if (!player.IsAnyTankUnlocked)
            Offer.OfVehicle(TankLibrary.GetTankDataForIndex(0)).Buy(forWhatIsThere: true);
        if (!player.HaveNonConsumableItem(GameConsts.k_INC_Mine))
            GiveMine(player);
        Fit(player, GameConsts.k_INC_Mine);
        Fit(player, GameConsts.k_INC_SeekEnemy);
        player.ShowInitialTutorial = false;
        player.SaveDataAsync();
    }

    /// <summary>
    /// Does the same as <see cref="GiveTo"/>. A player who had no vehicle is also told of the new one, and of the coins.
    /// </summary>
    public static void GiveAndTell(PlayerDataManager player)
    {
        var hadVehicle = player.IsAnyTankUnlocked;
        GiveTo(player);
        if (hadVehicle || !player.IsAnyTankUnlocked)
            return;
        var vehicle = TankLibrary.GetTankDataForId(player.SelectedTank);
        // The message names no amount of coins, because it waits while a match is played.
        WindowsManager.Toast(Strings.GetValue("MenuTutorial.Skipped", Strings.GetValue(vehicle.name)), k_tellSeconds);
    }

    public static bool HasCoins(PlayerDataManager player) =>
        player.GetPlayerData(player.CurrentUserID) is { } profile
        && profile.coinsTransactions.Exists(static entry => entry.source == GameConsts.k_souceTutorial);

    /// <summary>Gives the player the first coins. Returns false if the player had them already.</summary>
    public static bool GiveCoins(PlayerDataManager player, int coins, bool autoSave)
    {
        if (HasCoins(player))
            return false;
        player.AddCurrency(coins, GameConsts.k_souceTutorial, GameConsts.k_souceTutorial, autoSave);
        return true;
    }

    private static void GiveMine(PlayerDataManager player)
    {
        if (UpgradeLibrary.nonConsumableList.FindByName(GameConsts.k_INC_Mine) is { } mine)
            player.Give(mine, player.SelectedTank, GameConsts.k_souceTutorial);
    }

    /// <summary>Equips an item if the vehicle has a free place for it.</summary>
    private static void Fit(PlayerDataManager player, string name)
    {
        if (!player.SlotsInUse(name) && player.HasFreeSlot(player.SelectedTank)
            && UpgradeLibrary.nonConsumableList.FindByName(name) is { } item)
            player.Fit(item, player.SelectedTank);
    }
}
