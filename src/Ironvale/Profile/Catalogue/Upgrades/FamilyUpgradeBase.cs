namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The base of all families, groups of items in the garage that belong together. Its methods find items and link them to
/// their prerequisites: other items, of which the player must own at least one first.
/// </summary>
public abstract class FamilyUpgradeBase : IFamilyUpgrade
{
    public string name { get; init; } = "";

    public itemFamily FamilyType { get; init; }

    public bool tree { get; init; }

    public abstract IItemUpgrade[] itemList { get; }

    /// <summary>Whether any of the items belongs to the family.</summary>
    public static bool existsFamily(IFamilyUpgrade pFamily, IEnumerable<IItemUpgrade> pItems) =>
        pItems.Any(item => item.family == pFamily.FamilyType);

    public static IItemUpgrade? getItemInList(string pIdItem, IReadOnlyList<IItemUpgrade> pItems)
    {
        foreach (var item in pItems)
        {
            if (item.itemName == pIdItem)
                return item;
        }
        return null;
    }

    /// <summary>Finds the item of the same name in a list.</summary>
    public static IItemUpgrade? getItemInList(IItemUpgrade pItem, IReadOnlyList<IItemUpgrade> pItems) =>
        getItemInList(pItem.itemName, pItems);

    public static IItemUpgrade? getItemInList(itemFamily pFamily, string pIdItem, IEnumerable<IFamilyUpgrade> pFamilyUpgrade) =>
        pFamilyUpgrade.Where(family => family.FamilyType == pFamily)
            .Select(family => getItemInList(pIdItem, family.itemList))
            .FirstOrDefault(static found => found is not null);

    public static IItemUpgrade? getItemInList(IItemUpgrade pItem, IEnumerable<IFamilyUpgrade> pFamilyUpgrade) =>
        getItemInList(pItem.family, pItem.itemName, pFamilyUpgrade);

    /// <summary>Links each item to its prerequisites, found by name. A missing name is logged and left out.</summary>
    public static void FillRef(IReadOnlyList<ItemUpgradeBase> pRefList, itemFamily pFamily)
    {
        foreach (var item in pRefList)
        {
            item.family = pFamily;
            if (item.preReqStr is not { Count: > 0 } names)
                continue;
            item.preReq = [];
            foreach (var name in names)
            {
                if (getItemInList(name, pRefList) is { } needed)
                    item.preReq.Add(needed);
                else
                    Log.Error($"Not found NonConsumableItem {name}");
            }
        }
    }

    /// <summary>
    /// Removes an item. Where it was a prerequisite, its own prerequisites take its place. Call <see cref="FillRef"/> afterwards.
    /// </summary>
    public static void RemoveItemUpgrade<T>(List<T> pRefList, string pItemId) where T : ItemUpgradeBase
    {
        if (pRefList.Find(item => item.itemName == pItemId) is not { } removed)
            return;
        foreach (var item in pRefList)
        {
            if (item.preReqStr?.Remove(pItemId) == true)
                item.preReqStr.AddRange(removed.preReqStr ?? []);
        }
        pRefList.Remove(removed);
    }
}
