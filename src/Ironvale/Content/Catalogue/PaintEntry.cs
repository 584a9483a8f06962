using System.ComponentModel.DataAnnotations;
using Ironvale.Content.Looks;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>A camouflage as "Catalogue/paints.json" describes it.</summary>
/// <param name="Id">Names it in profiles and in the text "upgrade.ID".</param>
/// <param name="Pattern">A region of <see cref="Camouflage.Patterns"/>.</param>
/// <param name="Black">What the pattern's black parts are painted with, and so on.</param>
/// <param name="Cost">Coins.</param>
/// <param name="Level">The rank from which it is sold.</param>
public sealed record PaintEntry(
    [MinLength(1)] string Id,
    string Pattern,
    Color Black,
    Color Red,
    Color Green,
    Color Blue,
    [Range(0, 1600)] int Cost,
    [Range(1, 6)] int Level)
{
    private const string File = "Catalogue/paints.json";

    public static SkinList ReadAll()
    {
        var items = ContentFile.ReadList<PaintEntry>(File).ConvertAll(static entry => entry.ToItem());
        var list = new SkinList([new SkinFamily
        {
            name = nameof(itemFamily.Skin),
            FamilyType = itemFamily.Skin,
            m_itemList = items,
        }])
        {
            m_CamoAtlas = Camouflage.Patterns,
            m_CamoNames = [.. Camouflage.Patterns.Names],
            materialAtlas = Camouflage.Armour,
        };
        foreach (var item in items)
            item.img = item.CreatePreview(list, list.m_Zoom);
        return list;
    }

    private SkinItem ToItem()
    {
        var pattern = Camouflage.Patterns.IndexOf(Pattern);
        if (pattern < 0)
            throw ContentFile.Fail(
                File, Id, $"there is no pattern {Pattern}, but {string.Join(", ", Camouflage.Patterns.Names)}.");
        return new SkinItem
        {
            itemName = Id, family = itemFamily.Skin, m_cost = Cost, minLevel = Level, isSelect = true, exclusiveInFamily = true,
            m_SkinComo = new SkinComo
            {
                name = Id,
                camoIndex = (byte)(pattern + 1),
                camoBlackTint = Black,
                camoRedTint = Red,
                camoGreenTint = Green,
                camoBlueTint = Blue,
            },
        };
    }
}
