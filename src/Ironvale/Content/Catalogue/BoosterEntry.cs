using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Items;
using Ironvale.Content.Items.Goods;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>A booster as "Catalogue/boosters.json" describes it; its text is "upgrade.ID".</summary>
/// <param name="Id">Names it in profiles, prices and links.</param>
/// <param name="Picture">One of <see cref="GoodsPictures"/>.</param>
/// <param name="Level">The rank from which it is sold.</param>
/// <param name="Cost">Coins.</param>
/// <param name="Minutes">How long it works.</param>
/// <param name="Coins">A share, 0.25 being a quarter more.</param>
/// <param name="Score">The same.</param>
/// <param name="Artefact">Equipment that it lends, without a slot. Until that exists, it isn't offered.</param>
/// <param name="Auto">Whether that appears by itself.</param>
public sealed record BoosterEntry(
    [MinLength(1)] string Id,
    string Picture,
    [Range(1, 6)] int Level,
    [Range(1, 1600)] int Cost,
    [Range(1, 1440)] float Minutes,
    [Range(0, 2)] float Coins = 0,
    [Range(0, 2)] float Score = 0,
    ArtefactType Artefact = ArtefactType.none,
    bool Auto = false)
{
    private const string File = "Catalogue/boosters.json";

    /// <param name="artefacts">What matches know of equipment.</param>
    public static ConsumableList ReadAll(ArtefactDefinitionList artefacts) => new(
    [
        new ConsumableFamily
        {
            name = nameof(itemFamily.Consumable),
            FamilyType = itemFamily.Consumable,
            m_itemList = ContentFile.ReadList<BoosterEntry>(File).ConvertAll(entry => entry.ToItem(artefacts)),
        },
    ]);

    private ConsumableItem ToItem(ArtefactDefinitionList artefacts)
    {
        var item = new ConsumableItem
        {
            itemName = Id,
            family = itemFamily.Consumable,
            img = GoodsPictures.Require(File, Id, Picture),
            isSelect = true,
            m_cost = Cost,
            minLevel = Level,
            showDesc = true,
            showMyDatasheet = true,
            timeLife = Minutes,
            addOnCoins = Coins,
            addOnLevel = Score,
            artefactType = Artefact,
            autoCreateFrefab = Auto,
        };
        item.m_enable = UpgradeEntry.CanBeUsed(item, artefacts);
        return item;
    }
}
