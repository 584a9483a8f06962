using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

// Boosters that the player owns, and those that work at present.
public sealed partial class DataStoreItem
{
    public ConsumableItem? GetConsumableItem(string name) => consumableItem.Find(item => item.itemName == name);

    /// <summary>Whether the player has at least one booster of this name.</summary>
    public bool HaveConsumableItem(string name) => GetConsumableItem(name) is { count: > 0 };

    /// <summary>Sets how many boosters of one kind the player has, by adding up the ledger's entries for them.</summary>
    internal void CountBooster(ConsumableItem booster) => booster.count = (ushort)Math.Max(
        0, coinsTransactions.Sum(entry => entry.booster == booster.itemName ? entry.boosterCount : 0));

    /// <summary>
    /// Activates boosters that were started on another device, for the time that they still work. There can be more of them than
    /// a player can start on one device, since all are paid.
    /// </summary>
    /// <param name="started">The ledger's entries that came from the other device.</param>
    internal void JoinBoosters(IEnumerable<Transactions> started)
    {
        foreach (var name in started.Where(static entry => entry.IsStart).Select(static entry => entry.booster!).Distinct())
        {
            var left = MinutesLeft(name);
            var index = buffers.FindIndex(slot => slot.ID == name);
            if (left <= 0 || (index >= 0 && buffers[index].timeLeft >= left))
                continue;
            var active = new SlotItem { ID = name, family = GetConsumableItem(name)!.family, timeLeft = left };
            if (index >= 0)
                buffers[index] = active;
            else
                buffers.Add(active);
        }
    }

    /// <summary>
    /// The minutes for which a booster still works according to the ledger. Two of them that were started on two devices at the
    /// same time work one after the other.
    /// </summary>
    private float MinutesLeft(string name)
    {
        var life = GetConsumableItem(name)?.GetTimeLife() ?? TimeSpan.Zero;
        var now = Transactions.Now;
        var end = DateTime.MinValue;
        foreach (var start in coinsTransactions.Where(entry => entry.IsStart && entry.booster == name)
            .Select(static entry => entry.Time).Order())
        {
            // Another device's clock may be ahead.
            var from = start < now ? start : now;
            end = (from > end ? from : end) + life;
        }
        return (float)(end - now).TotalMinutes;
    }
}
