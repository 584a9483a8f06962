/*
 * Wraps the caller's list of bonuses; looking up an unknown id gives null.
 */
namespace Ironvale.Profile;

public sealed class BonusList(List<BonusDetails> items)
{
    public int Count => items.Count;

    public BonusDetails this[int index] => items[index];

    public BonusDetails? FindByName(string id) => items.Find(item => item.Id == id);
}
