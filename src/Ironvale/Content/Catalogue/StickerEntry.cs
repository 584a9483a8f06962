using System.ComponentModel.DataAnnotations;
using Ironvale.Content.Looks;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>The settings of a sticker, as "Catalogue/stickers.json" has them.</summary>
/// <param name="Id">
/// The sticker's name in profiles, in the translation key of its text, such as "upgrade.Star", and in <see cref="Motifs"/>, which
/// paints its picture.
/// </param>
/// <param name="Kind">The kind of sticker, which decides its places on vehicles.</param>
/// <param name="Cost">The price in coins.</param>
/// <param name="Level">The rank from which it is sold.</param>
public sealed record StickerEntry([MinLength(1)] string Id, DecalType Kind, [Range(0, 1600)] int Cost, [Range(1, 6)] int Level)
{
    private const string File = "Catalogue/stickers.json";

    public static DecalList ReadAll()
    {
        var items = ContentFile.ReadList<StickerEntry>(File).ConvertAll(static entry => entry.ToItem());
        return new DecalList([new DecalFamily
        {
            name = nameof(itemFamily.Decal),
            FamilyType = itemFamily.Decal,
            m_itemList = items,
        }]);
    }

    private DecalItem ToItem() => new()
    {
        itemName = Id, family = itemFamily.Decal, decalType = Kind, m_cost = Cost, minLevel = Level, isSelect = true,
        img = Motifs.Picture(Id)
            ?? throw ContentFile.Fail(
                File,
                Id,
                $"there is no picture of that name, but {string.Join(", ", Motifs.All.Select(static motif => motif.Name))}."),
    };
}
