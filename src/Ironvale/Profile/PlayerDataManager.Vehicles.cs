using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
    public bool IsAnyTankUnlocked => Current.unlockedTanks2.Count > 0;

    /// <summary>
    /// The vehicle that the player selected last. In a lobby, the player can take another one into the match. The setter doesn't
    /// check whether the player owns the vehicle.
    /// </summary>
    public string SelectedTank
    {
        get => Current.selectedTank;
        set => Current.selectedTank = value;
    }

    /// <summary>
    /// The vehicle that the player has won, until the garage has shown where it stands; empty for none. It isn't saved.
    /// </summary>
    public string NewTank { get; set; } = "";

    public bool IsTankUnlocked(string pTankId) => Current.unlockedTanks2.Contains(pTankId);

    /// <summary>The profile's list itself, not a copy.</summary>
    public List<UnlockTank> GetUnlockedTanks() => Current.unlockedTanks2;

    /// <summary>The record of a vehicle; a blank one if the player doesn't own it.</summary>
    public UnlockTank GetUnlockedTank(string pTankId) => Current.unlockedTanks2.Get(pTankId);

    public float SelectedDurabilit(string pTankId) => GetUnlockedTank(pTankId).durability;

    public bool HaveUpgradeItemInTank(string pTankId, string pItemName) =>
        GetUnlockedTank(pTankId).UpgradeItem?.Exists(item => item.itemName == pItemName) == true;

    /// <summary>Gives the player a vehicle, or takes it away.</summary>
    /// <param name="pTankId">The vehicle; an empty id is refused.</param>
    /// <param name="pUnlock">Whether the player gets the vehicle; otherwise it is taken away.</param>
    /// <param name="pSource">The source of the vehicle, for the statistics.</param>
    /// <param name="pTransactionID">The id of the payment.</param>
    /// <param name="pRestore">
    /// Whether to count no achievement and write no statistics, for example because the player has owned the vehicle before.
    /// </param>
    /// <param name="pAutoSave">Whether to save the player's data immediately.</param>
    public void SetTankUnlocked(
        string pTankId, bool pUnlock, string pSource, string pTransactionID, bool pRestore, bool pAutoSave)
    {
        if (pTankId.Length == 0)
        {
            Log.Error($"A vehicle without an id can't be owned; it came from {pSource}.");
            return;
        }
        if (!pUnlock)
            Current.unlockedTanks2.Remove(pTankId);
        else if (!IsTankUnlocked(pTankId))
        {
            Current.unlockedTanks2.Add(pTankId);
            AddWhatIsFree(pTankId);
        }
        if (pAutoSave)
            SaveDataAsync();
        if (pUnlock && !pRestore)
        {
            ReportDeed(CurrentUserID, Deed.GetVehicle);
            var title = Strings.GetValue(TankLibrary.GetTankDataForId(pTankId).name);
            AnalyticsManager.TankAcquired(title, pSource, pTransactionID, Current.unlockedTanks2.Count);
        }
        onUnlockVehicle?.Invoke(pTankId);
    }

    /// <summary>Gives a new vehicle the upgrades that cost nothing.</summary>
    private void AddWhatIsFree(string tankId)
    {
        foreach (var item in UpgradeLibrary.nonConsumableList.GetFamily(itemFamily.Vehicle)?.m_itemList ?? [])
        {
            if (item is { isSelect: false, m_cost: 0 } && item.Clone() is NonConsumableItem own)
                Current.Change(own.ApplyAddOn(GetUnlockedTank(tankId), pSimulate: false));
        }
    }

    /// <summary>Adds wear to a player's vehicle. The caller saves.</summary>
    public void decDurabilitySelectTank(string pSelectedTank, string pUserId, float pDurability)
    {
        if (GetPlayerData(pUserId) is { } player && player.unlockedTanks2.Get(pSelectedTank) is { durability: > 0 } tank)
            player.Change(tank with { durability = MathF.Max(0, tank.durability - pDurability) });
    }

    /// <summary>Repairs the vehicles of all players a little. The caller saves.</summary>
    /// <param name="pDurability">The durability that each vehicle gains.</param>
    /// <param name="pInUse">The vehicles that aren't repaired, each with the id of its player.</param>
    public void incDurabilityAllTank(float pDurability, IReadOnlyCollection<(string User, string Vehicle)> pInUse)
    {
        foreach (var player in m_Data.m_DataStoreItem)
        {
            for (var i = 0; i < player.unlockedTanks2.Count; i++)
            {
                var tank = player.unlockedTanks2[i];
                if (tank.durability < GameConsts.k_maxDurability && !pInUse.Contains((player.UserID, tank.tankID)))
                    player.unlockedTanks2[i] = tank with
                    {
                        durability = float.MinNumber(GameConsts.k_maxDurability, tank.durability + pDurability),
                    };
            }
        }
    }

    /// <summary>Repairs an owned vehicle completely. The caller takes the payment.</summary>
    public void RepairTank(string pTankId, bool pAutoSave)
    {
        if (!IsTankUnlocked(pTankId))
            return;
        Current.Change(GetUnlockedTank(pTankId) with { durability = GameConsts.k_maxDurability });
        ReportDeed(CurrentUserID, Deed.RepairVehicle);
        if (pAutoSave)
            SaveDataAsync();
        // Panels that show the wear of vehicles update at this event.
        TimeEventManager.PostScheduleNotification(GameConsts.k_EVENT_CALC_DURABILIT);
    }
}
