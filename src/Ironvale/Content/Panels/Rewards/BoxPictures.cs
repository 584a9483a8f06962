using Ironvale.Content.Catalogue;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>What stands for boxes where there is no room for live ones.</summary>
internal static class BoxPictures
{
    /// <summary>In the order of their materials.</summary>
    public static readonly Texture[] All = [.. ((MaterialEnum[])[MaterialEnum.wood, MaterialEnum.iron, MaterialEnum.steel])
        .Select(static material => Bonuses.All.FindByName(DailyRewards.BonusOf(material))!.imgResource!)];

    /// <summary>For a box that is still to come.</summary>
    public static readonly Texture Gift = IconTile.Make(Icons.Gift, Color.FromRgb(0xB4543C));
}
