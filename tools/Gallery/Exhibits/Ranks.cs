/*
 * Lays out the rank badges twice in one centred column, first at size 48 and then at 120, so that
 * legibility can be compared. Both grids take their images from RankBadges.All in the same order.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The badges of all ranks, as large as in the match's display and larger.</summary>
public sealed class Ranks : Exhibit
{
    public override string About => "the badges of all ranks";

    public override void Show()
    {
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var column = canvas.AddColumn("Sizes", Theme.Margin, Theme.Margin);
        column.Align = Align.Centre;
        foreach (var size in (float[])[48, 120])
        {
            // Nine columns at either size, so a badge keeps its place in both grids.
            var grid = column.Rect.AddGrid($"Size {size}", new Vector2(size));
            (grid.Align, grid.Columns, grid.FitsHeight) = (Align.Centre, 9, true);
            foreach (var badge in RankBadges.All)
                grid.Rect.AddImage(badge.Name, badge);
        }
    }
}
