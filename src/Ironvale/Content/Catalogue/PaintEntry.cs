using System.ComponentModel.DataAnnotations;
using Ironvale.Content.Looks;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>The settings of a camouflage, as "Catalogue/paints.json" has them.</summary>
/// <param name="Id">The camouflage's name in profiles. "upgrade." and this name are the translation key of its text.</param>
/// <param name="Pattern">The name of its pattern, a region of <see cref="Camouflage.Patterns"/>.</param>
/// <param name="Black">
/// The colour of the pattern's black parts. The following colours are those of its red, green and blue parts.
/// </param>
/// <param name="Cost">The price in coins.</param>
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
