using Ironvale.Content.Items;
using Ironvale.Content.Items.Goods;
using Ironvale.Engine.Graphics;
using Ironvale.Profile;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// The rewards that are neither vehicles nor items: coins and boxes. Other code refers to them by their ids, so these must not
/// change.
/// </summary>
public static class Bonuses
{
    public static Texture? Coins { get; } = GoodsPictures.Of("Coins");

    public static BonusList All { get; } = new(
    [
        new BonusDetails { Id = GameConsts.k_GOLD_ID, imgResource = Coins },
        MakeBox(MaterialEnum.wood),
        MakeBox(MaterialEnum.iron),
        MakeBox(MaterialEnum.steel),
    ]);

    private static BonusDetails MakeBox(MaterialEnum material) =>
        new() { Id = DailyRewards.BonusOf(material), imgResource = RewardCrate.PictureOf(material) };
}
