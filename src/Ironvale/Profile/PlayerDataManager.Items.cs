using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Profile;

// The player's items: copies of the catalogue's items, found by name.
public sealed partial class PlayerDataManager
{
    private const int k_ItemsForAchievement = 7;

    /// <summary>The profile's list itself, not a copy.</summary>
    public List<NonConsumableItem> GetMyNonConsumableItems() => Current.nonConsumableItem;

    /// <summary>A copy of the player's equipment with what its upgrades add; null if the player doesn't have it.</summary>
    public NonConsumableItem? GetMyNonConsumableItems(string pItemName) => Current.GetNonConsumableItem(pItemName);

    public bool HaveNonConsumableItem(string pItemName) => Current.HaveNonConsumableItem(pItemName);

    /// <summary>The profile's list itself, not a copy.</summary>
    public List<ConsumableItem> GetMyConsumableItems() => Current.consumableItem;

    public ConsumableItem? GetMyConsumableItem(string pItemName) => Current.GetConsumableItem(pItemName);

    /// <summary>Whether the player has at least one booster of this name.</summary>
    public bool HaveConsumableItem(string pItemName) => Current.HaveConsumableItem(pItemName);

    /// <summary>The profile's list itself, not a copy.</summary>
    public List<DecalItem> GetMyDecalItems() => Current.decalItem;

    public bool HaveDecalItem(string pItemName) => Current.decalItem.Exists(item => item.itemName == pItemName);

    /// <summary>The profile's list itself, not a copy.</summary>
    public List<SkinItem> GetMySkinItems() => Current.skinItem;

    public bool HaveSkinItem(string pItemName) => Current.skinItem.Exists(item => item.itemName == pItemName);

    /// <summary>Gives the player a vehicle. It doesn't save.</summary>
    /// <param name="vehicle">The catalogue's vehicle.</param>
    /// <param name="source">The source of the vehicle, for the statistics.</param>
    /// <param name="transactionId">The id in the ledger of the payment or the reward.</param>
    public void Give(TankTypeDefinition vehicle, string source, string transactionId) =>
        SetTankUnlocked(vehicle.id, pUnlock: true, source, transactionId, pRestore: false, pAutoSave: false);

    /// <summary>Gives the player an item of any kind. It doesn't save, except for a paint scheme.</summary>
    /// <param name="item">The catalogue's item.</param>
    /// <param name="tankId">The vehicle that an upgrade for vehicles improves; not used for other items.</param>
    /// <param name="source">The source of the item, for the statistics.</param>
    public void Give(IItemUpgrade item, string tankId, string source)
    {
        switch (item)
        {
            case DecalItem decal:
                AddDecalItems(decal, source, pAutoSave: false);
                break;
            case SkinItem skin:
                AddSkinItems(skin, source, pAutoSave: false);
                break;
            case ConsumableItem booster:
                AddConsumableItems(booster, source, pAutoSave: false);
                break;
            case NonConsumableItem upgrade:
                var mine = GetUpgrades(upgrade.family == itemFamily.Vehicle, tankId);
                AddNonConsumableItems(tankId, upgrade, ref mine, source, pAutoSave: false);
                break;
        }
    }

    /// <summary>
    /// Gives the player an upgrade or a piece of equipment, unless the player has it. Equipment and its upgrades are added to the
    /// player's items, and an upgrade of a vehicle to that vehicle's upgrades. An upgrade also improves the vehicle or the
    /// equipment that it is made for.
    /// </summary>
    /// <param name="pTankId">The vehicle to upgrade; not used for equipment.</param>
    /// <param name="pBuyItem">The catalogue's item; null does nothing.</param>
    /// <param name="pMyItens">
    /// What the player has now; the method replaces it by the new state. For an upgrade of a vehicle these are the vehicle's
    /// upgrades, otherwise all of the player's equipment with its upgrades.
    /// </param>
    /// <param name="pSource">The source of the item, for the statistics.</param>
    /// <param name="pAutoSave">Whether to save immediately.</param>
    public void AddNonConsumableItems(
        string pTankId, NonConsumableItem? pBuyItem, ref IItemUpgrade[] pMyItens, string pSource, bool pAutoSave)
    {
        if (pBuyItem?.Clone() is not NonConsumableItem bought)
            return;
        var isForVehicle = bought.family == itemFamily.Vehicle;
        if (isForVehicle ? HaveUpgradeItemInTank(pTankId, bought.itemName) : HaveNonConsumableItem(bought.itemName))
        {
            pMyItens = GetUpgrades(isForVehicle, pTankId);
            return;
        }
        if (!isForVehicle)
            Current.nonConsumableItem.Add(bought);
        else if (!bought.isSelect && IsTankUnlocked(pTankId))
            Current.Change(bought.ApplyAddOn(GetUnlockedTank(pTankId), pSimulate: false));
        if (pAutoSave)
            SaveDataAsync();
        AnalyticsManager.NoConsumableAcquired(bought.itemName, pSource, Guid.NewGuid().ToString(), 1);
        onAddNoConsumable?.Invoke();
        pMyItens = GetUpgrades(isForVehicle, pTankId);
        if (pMyItens.Count(item => item.family == bought.family) >= k_ItemsForAchievement)
            ReportDeed(CurrentUserID, Deed.OwnSevenOfFamily);
    }

    public void AddConsumableItems(ConsumableItem pItem, string pSource, bool pAutoSave)
    {
        if (GetMyConsumableItem(pItem.itemName) is not { } mine)
        {
            mine = (ConsumableItem)pItem.Clone()!;
            Current.consumableItem.Add(mine);
        }
        mine.timeLife = pItem.timeLife;
        var transactionId = Guid.NewGuid().ToString();
        AddToLedger(Current, new Transactions
        {
            transactionID = transactionId,
            source = $"{pSource} - {pItem.itemName}",
            booster = pItem.itemName,
            boosterCount = 1,
        });
        Current.CountBooster(mine);
        if (pAutoSave)
            SaveDataAsync();
        AnalyticsManager.ConsumableAcquired(pItem.itemName, pSource, transactionId, 1);
        onAddConsumable?.Invoke();
    }

    public void AddDecalItems(DecalItem pItem, string pSource, bool pAutoSave)
    {
        Current.decalItem.Add((DecalItem)pItem.Clone()!);
        if (pAutoSave)
            SaveDataAsync();
        AnalyticsManager.DecalAcquired(pItem.itemName, pSource, Guid.NewGuid().ToString(), 1);
        onAddDecal?.Invoke();
    }

    /// <summary>Gives the player a paint scheme, and always saves immediately.</summary>
    public void AddSkinItems(SkinItem pItem, string pSource, bool pAutoSave)
    {
        Current.skinItem.Add((SkinItem)pItem.Clone()!);
        SaveDataAsync();
        AnalyticsManager.SkinAcquired(pItem.itemName, pSource, Guid.NewGuid().ToString(), 1);
        onAddSkin?.Invoke();
    }

    private IItemUpgrade[] GetUpgrades(bool isForVehicle, string tankId) =>
        isForVehicle ? [.. GetUnlockedTank(tankId).UpgradeItem ?? []] : [.. Current.nonConsumableItem];
}
