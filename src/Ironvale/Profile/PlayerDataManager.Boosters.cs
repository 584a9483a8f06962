using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Profile;

// The active boosters, each of which takes one of a few slots. These methods don't save the changes.
public sealed partial class PlayerDataManager
{
    /// <summary>Whether another booster can start without ending an active one.</summary>
    public bool BuffersAvaliable => Current.buffers.Count < k_maxBuffer;

    /// <summary>The profile's list of active boosters itself, not a copy.</summary>
    public List<SlotItem> GetBuffersInUse() => Current.buffers;

    public bool BufferInUse(string pItemName) => Current.buffers.Exists(slot => slot.ID == pItemName);

    /// <summary>An active booster's slot; an empty one if the booster isn't active.</summary>
    public SlotItem GetBufferInUse(string pItemName) => Current.buffers.Find(slot => slot.ID == pItemName) ?? new SlotItem();

    /// <summary>The active boosters in the order of their slots, with the catalogue's pictures.</summary>
    public List<IItemUpgrade> GetItensInBuffers() => [.. Current.buffers
        .Select(slot => Resolve(slot, Current.GetConsumableItem(slot.ID), UpgradeLibrary.ConsumableList.familyList))
        .OfType<IItemUpgrade>()];

    /// <summary>
    /// Uses up one of the player's boosters of this kind, starts it and returns its slot; -1 if the player has none. If a booster
    /// of this kind is active already, nothing changes. If all slots are taken, the booster in the last one ends.
    /// </summary>
    public int addInBuffer(ConsumableItem pItem)
    {
        if (!HaveConsumableItem(pItem.itemName))
            return -1;
        // The timer charges all active boosters for the time since its last event, which can include hours in which the game was
        // closed. That time is charged now, before the new booster is active.
        TimeEventManager.PostScheduleNotification(GameConsts.k_EVENT_CONSUMABLE_ITEM);
        if (Insert(Current.buffers, pItem, pItem.timeLife, k_maxBuffer, out var index))
            addInBuffer_DecBufferCount(pItem.itemName);
        return index;
    }

    /// <summary>
    /// Ends a booster and returns its former slot, or -1. It doesn't raise <see cref="onBufferChange"/>: the caller has to.
    /// </summary>
    public int RemoveBuffer(string pItemName)
    {
        var index = Current.buffers.FindIndex(slot => slot.ID == pItemName);
        if (index >= 0)
            Current.buffers.RemoveAt(index);
        return index;
    }

    /// <summary>The factors by which the active boosters multiply coins and score.</summary>
    private (float Coins, float Score) GetBoosterFactors()
    {
        var coins = 1f;
        var score = 1f;
        foreach (var active in Current.buffers)
        {
            if (Current.GetConsumableItem(active.ID) is not { } booster)
                continue;
            coins += booster.addOnCoins;
            score += booster.addOnLevel;
        }
        return (coins, score);
    }

    private void addInBuffer_DecBufferCount(string itemName)
    {
        var mine = GetMyConsumableItem(itemName)!;
        var transactionId = Guid.NewGuid().ToString();
        AddToLedger(Current, new Transactions
        {
            transactionID = transactionId,
            source = $"Spent - {itemName}",
            booster = itemName,
            boosterCount = -1,
        });
        Current.CountBooster(mine);
        AnalyticsManager.ConsumableSpent(GameConsts.k_souceGame, itemName, 1, mine.count, transactionId);
        onBufferChange?.Invoke(false);
    }
}
