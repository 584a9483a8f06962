using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Items;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>The settings of a family of upgrades, as "Catalogue/upgrades.json" has them.</summary>
/// <param name="Id">The family's id. "upgrade." and this id are the translation key of its title.</param>
/// <param name="Kind">The kind of items in the family.</param>
/// <param name="Items">
/// The items. An item comes after those that it needs, because the garage arranges the items in this order.
/// </param>
public sealed record FamilyEntry([MinLength(1)] string Id, itemFamily Kind, [MinLength(1)] List<UpgradeEntry> Items)
{
    private const string File = "Catalogue/upgrades.json";

    /// <param name="artefacts">The definitions of all equipment that exists in matches.</param>
    public static NonConsumableList ReadAll(ArtefactDefinitionList artefacts)
    {
        var names = new HashSet<string>();
        return new([.. ContentFile.ReadList<FamilyEntry>(File).Select(entry => entry.ToFamily(names, artefacts))]);
    }

    private NonConsumableFamily ToFamily(HashSet<string> names, ArtefactDefinitionList artefacts)
    {
        for (var i = 0; i < Items.Count; i++)
        {
            if (!names.Add(Items[i].Id))
                throw ContentFile.Fail(File, Id, $"there are two items {Items[i].Id}.");
            if (Items[i].Needs?.Find(needed => !Items.Take(i).Any(before => before.Id == needed)) is { } missing)
                throw ContentFile.Fail(File, Id, $"{Items[i].Id} needs {missing}, which doesn't stand before it.");
        }
        var items = Items.ConvertAll(entry => entry.ToItem(this, artefacts));
        FamilyUpgradeBase.FillRef(items, Kind);
        foreach (var item in items)
            item.m_enable = UpgradeEntry.CanBeUsed(item, artefacts);
        return new NonConsumableFamily { name = Id, FamilyType = Kind, tree = true, m_itemList = items };
    }
}
