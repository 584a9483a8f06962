namespace Ironvale.Profile.Catalogue;

/// <summary>The part of the catalogue that has all decals, which are the stickers on vehicles.</summary>
public sealed class DecalFamily : FamilyUpgrade<DecalItem>
{
    public override DecalFamily With(List<DecalItem> items) =>
        new() { name = name, FamilyType = FamilyType, tree = tree, m_itemList = items };

    /// <summary>Returns the first of the named decals that has exactly this type.</summary>
    public DecalItem? GetItenByType(IEnumerable<string>? pDecalIDs, DecalType pDecalType) => pDecalIDs?
        .Select(name => m_itemList.Find(decal => decal.itemName == name && decal.decalType == pDecalType))
        .FirstOrDefault(static found => found is not null);

    public void AddNewItem(DecalItem decal) => m_itemList.Add(decal);
}
