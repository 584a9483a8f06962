namespace Ironvale.Profile.Catalogue;

/// <summary>The list of all paint schemes.</summary>
public sealed class SkinFamily : FamilyUpgrade<SkinItem>
{
    public override SkinFamily With(List<SkinItem> items) =>
        new() { name = name, FamilyType = FamilyType, tree = tree, m_itemList = items };
}
