namespace Ironvale.Profile.Catalogue;

/// <summary>
/// One list of the catalogue. It consists of families, which are groups of items, and all its items are of one class. The list is
/// shared and must not be changed.
/// </summary>
public class ListFamily<TFamily, TItem>(List<TFamily> families) where TFamily : FamilyUpgrade<TItem> where TItem : ItemUpgradeBase
{
    public List<TFamily> familyList { get; } = families;

    /// <summary>The first family of that kind.</summary>
    public TFamily? GetFamily(itemFamily pTypeFamily) => familyList.Find(family => family.FamilyType == pTypeFamily);

    public TItem? FindByName(string pId) => Find(pId, familyList);

    public TItem? FindByName(string pId, itemFamily pTypeFamily) =>
        Find(pId, familyList.Where(family => family.FamilyType == pTypeFamily));

    /// <summary>A random item that a player of this rank could buy without owning any other item.</summary>
    public TItem GetRandom(int pLevel) => GetRandom(pLevel, [], []);

    /// <summary>A random item that the player could buy next, or owns already.</summary>
    /// <param name="pLevel">The player's rank.</param>
    /// <param name="pMyItems">The items that the player owns.</param>
    /// <param name="pFamilyType">The kinds of items to choose from; none means all.</param>
    /// <exception cref="ArgumentOutOfRangeException">There is no such item.</exception>
    public TItem GetRandom(int pLevel, IReadOnlyList<IItemUpgrade> pMyItems, params ReadOnlySpan<itemFamily> pFamilyType)
    {
        var candidates = GetCandidates(pLevel, pMyItems, pFamilyType);
        return candidates[RandomSource.Shared.Whole(0, candidates.Count)];
    }

    /// <summary>The items among which <see cref="GetRandom(int)"/> chooses.</summary>
    internal List<TItem> GetCandidates(
        int pLevel, IReadOnlyList<IItemUpgrade> pMyItems, params ReadOnlySpan<itemFamily> pFamilyType)
    {
        var candidates = new List<TItem>();
        foreach (var family in familyList)
        {
            if (pFamilyType.Length == 0 || pFamilyType.Contains(family.FamilyType))
                candidates.AddRange(family.m_itemList.Where(item => IsCandidate(item, pLevel, pMyItems)));
        }
        return candidates;
    }

    private static bool IsCandidate(TItem item, int level, IReadOnlyList<IItemUpgrade> owned) =>
        item.Enabled && item.minLevel <= level && item.itemName != GameConsts.k_selectTank
        && (item.preReq is not { } needs || needs.Exists(needed =>
            needed.itemName == GameConsts.k_selectTank || FamilyUpgradeBase.getItemInList(needed, owned) is not null));

    private static TItem? Find(string name, IEnumerable<TFamily> families) =>
        families.SelectMany(static family => family.m_itemList).FirstOrDefault(item => item.itemName == name);
}
