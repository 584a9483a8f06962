using System.ComponentModel.DataAnnotations;
using Ironvale.Content.Looks;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>A sticker as "Catalogue/stickers.json" describes it.</summary>
/// <param name="Id">Names it in profiles and in the text "upgrade.ID", and its picture among the <see cref="Motifs"/>.</param>
/// <param name="Kind">Says where on a vehicle it can be.</param>
/// <param name="Cost">Coins.</param>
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
