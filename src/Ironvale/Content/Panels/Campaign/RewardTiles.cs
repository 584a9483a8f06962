using Ironvale.Content.Catalogue;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>
/// The tiles, small panels with what a level still pays: the coins for its objectives, and the prizes for all stars.
/// </summary>
internal static class RewardTiles
{
    private const int Prizes = 2;
    private const int Stars = 3;
    private const float Gap = 8;

    /// <summary>Adds the tile with the coins, and beside it the view of the prizes.</summary>
    public static (UIImageText Coins, ObjectiveRewardUI Prizes) AddTo(UiRect parent)
    {
        var row = parent.AddRow("Rewards", Gap);
        row.Rect.AtLeast(0, 66);
        var coins = AddTile(row.Rect, "Coins", out _);
        coins.image.Texture = Bonuses.Coins;
        var prizes = row.Rect.AddColumn("Prizes", 6);
        prizes.Rect.Growing();
        var tiles = Enumerable.Range(0, Prizes).Select(_ => AddPrize(prizes.Rect)).ToList();
        return (coins, prizes.Object.Add(new ObjectiveRewardUI
        {
            m_Rewards = [.. tiles.Select(static tile => tile.Prize)],
            m_StarImages = [.. tiles.Select(static tile => tile.Stars[1..])],
        }));
    }

    /// <summary>Adds a prize. The stars below its name tell the player that it takes all of them to win the prize.</summary>
    private static (UIImageText Prize, Image[] Stars) AddPrize(UiRect parent)
    {
        var prize = AddTile(parent, "Prize", out var facts);
        prize.Object.Require<UiRect>().Growing();
        var row = facts.AddRow("Stars", 2);
        row.Stretches = false;
        var stars = new Image[Stars];
        for (var i = 0; i < Stars; i++)
        {
            stars[i] = row.Rect.AddImage("Star", StarPicture.Small);
            stars[i].Rect.AtLeast(13, 13);
        }
        return (prize, stars);
    }

    private static UIImageText AddTile(UiRect parent, string name, out UiRect facts)
    {
        var tile = parent.AddRow(name, Gap, new Edges(10, 4, 14, 4));
        tile.Align = Align.Left;
        tile.Rect.AtLeast(0, 46);
        tile.Object.Add(new Panel { Style = Theme.Well });
        var image = tile.Rect.AddImage("Picture");
        image.KeepsAspect = true;
        image.Rect.AtLeast(46, 38);
        var column = tile.Rect.AddColumn("Facts", 2);
        column.Align = Align.Left;
        facts = column.Rect;
        var text = facts.AddLabel("Text", "", Theme.Strong with { Size = 15 });
        return tile.Object.Add(new UIImageText { image = image, text = text });
    }
}
