using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
    public bool IsAnyTankUnlocked => Current.unlockedTanks2.Count > 0;

    /// <summary>The vehicle with which the player goes into the next match. Nobody checks that it is owned.</summary>
    public string SelectedTank { get => Current.selectedTank; set => Current.selectedTank = value; }

    public bool IsTankUnlocked(string pTankId) => Current.unlockedTanks2.Contains(pTankId);

    /// <summary>The list itself.</summary>
    public List<UnlockTank> GetUnlockedTanks() => Current.unlockedTanks2;

    /// <summary>A blank record for a vehicle that the player doesn't own.</summary>
    public UnlockTank GetUnlockedTank(string pTankId) => Current.unlockedTanks2.Get(pTankId);

    public float SelectedDurabilit(string pTankId) => GetUnlockedTank(pTankId).durability;

    public bool HaveUpgradeItemInTank(string pTankId, string pItemName) =>
        GetUnlockedTank(pTankId).UpgradeItem?.Exists(item => item.itemName == pItemName) == true;

    /// <summary>Gives the player a vehicle, or takes it away.</summary>
    /// <param name="pTankId">The vehicle; an empty id is refused.</param>
    /// <param name="pUnlock">Whether the player gets it.</param>
    /// <param name="pSource">What the statistics say about where it came from.</param>
    /// <param name="pTransactionID">Of the payment.</param>
    /// <param name="pRestore">Whether the player has owned it before, so that it is nothing to celebrate.</param>
    /// <param name="pAutoSave">Whether to save at once.</param>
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
            ReportAchievement(CurrentUserID, GameConsts.achievement_conqueror, pSilent: false);
            var title = Strings.GetValue(TankLibrary.GetTankDataForId(pTankId).name);
            AnalyticsManager.TankAcquired(title, pSource, pTransactionID, Current.unlockedTanks2.Count);
        }
        onUnlockVehicle?.Invoke(pTankId);
    }

    /// <summary>Upgrades that cost nothing come with every vehicle, so that a new one is never a step back.</summary>
    private void AddWhatIsFree(string tankId)
    {
        foreach (var item in UpgradeLibrary.nonConsumableList.GetFamily(itemFamily.Vehicle)?.m_itemList ?? [])
        {
            if (item is { isSelect: false, m_cost: 0 } && item.Clone() is NonConsumableItem own)
                Replace(Current, own.ApplyAddOn(GetUnlockedTank(tankId), pSimulate: false));
        }
    }

    /// <summary>Wears a player's vehicle down. The caller saves.</summary>
    public void decDurabilitySelectTank(string pSelectedTank, string pUserId, float pDurability)
    {
        if (GetPlayerData(pUserId) is { } player && player.unlockedTanks2.Get(pSelectedTank) is { durability: > 0 } tank)
            Replace(player, tank with { durability = MathF.Max(0, tank.durability - pDurability) });
    }

    /// <summary>Lets the vehicles of all players recover, perhaps without those they have selected. The caller saves.</summary>
    public void incDurabilityAllTank(bool pSkipSelected, float pDurability)
    {
        foreach (var player in m_Data.m_DataStoreItem)
        {
            for (var i = 0; i < player.unlockedTanks2.Count; i++)
            {
                var tank = player.unlockedTanks2[i];
                if (tank.durability < 100 && !(pSkipSelected && tank.tankID == player.selectedTank))
                    player.unlockedTanks2[i] = tank with { durability = float.MinNumber(100, tank.durability + pDurability) };
            }
        }
    }

    /// <summary>Makes an owned vehicle as good as new; the payment is the caller's.</summary>
    public void RepairTank(string pTankId, bool pAutoSave)
    {
        if (!IsTankUnlocked(pTankId))
            return;
        Replace(Current, GetUnlockedTank(pTankId) with { durability = 100 });
        ReportAchievement(CurrentUserID, GameConsts.achievement_mechanic, pSilent: false);
        if (pAutoSave)
            SaveDataAsync();
        // Whoever shows how worn vehicles are listens to it.
        TimeEventManager.PostScheduleNotification(GameConsts.k_EVENT_CALC_DURABILIT);
    }

    private static void Replace(DataStoreItem player, UnlockTank tank) =>
        player.unlockedTanks2[player.unlockedTanks2.GetIndex(tank.tankID)] = tank;
}
