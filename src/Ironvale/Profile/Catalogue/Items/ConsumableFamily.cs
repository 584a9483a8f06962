namespace Ironvale.Profile.Catalogue;

/// <summary>All boosters in the catalogue. A booster is an item that helps the player for some minutes.</summary>
public sealed class ConsumableFamily : FamilyUpgrade<ConsumableItem>
{
    public override ConsumableFamily With(List<ConsumableItem> items) =>
        new() { name = name, FamilyType = FamilyType, tree = tree, m_itemList = items };
}
