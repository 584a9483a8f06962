using Ironvale.Content.Catalogue;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>Still pictures of reward boxes, for places that have no room for moving ones.</summary>
internal static class BoxPictures
{
    /// <summary>The pictures of the wooden, the iron and the steel box.</summary>
    public static readonly Texture[] All = [.. ((MaterialEnum[])[MaterialEnum.wood, MaterialEnum.iron, MaterialEnum.steel])
        .Select(static material => Bonuses.All.FindByName(DailyRewards.BonusOf(material))!.imgResource!)];

    /// <summary>The picture of the next free box, which the player doesn't have yet.</summary>
    public static readonly Texture Gift = IconTile.Make(Icons.Gift, Color.FromRgb(0xB4543C));
}
