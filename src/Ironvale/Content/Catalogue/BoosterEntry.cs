using System.ComponentModel.DataAnnotations;
using Ironvale.Combat.Items;
using Ironvale.Content.Items.Goods;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>The settings of a booster, as "Catalogue/boosters.json" has them.</summary>
/// <param name="Id">
/// The booster's name in profiles, prices and links. "upgrade." and this name are the translation key of its text.
/// </param>
/// <param name="Picture">The name of its picture, one of <see cref="GoodsPictures"/>.</param>
/// <param name="Level">The rank from which it is sold.</param>
/// <param name="Cost">The price in coins.</param>
/// <param name="Minutes">The time for which it works, in minutes.</param>
/// <param name="Coins">The share of coins that it adds: 0.25 is a quarter more.</param>
/// <param name="Score">The share of score that it adds.</param>
/// <param name="Artefact">
/// Equipment that it lends to the player, in addition to what the vehicle carries. The booster is sold only if that equipment
/// exists.
/// </param>
/// <param name="Auto">Whether the equipment appears by itself in a match, so that the player needn't place it.</param>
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

    /// <param name="artefacts">The definitions of all equipment that exists in matches.</param>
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
