/*
 * Shows the same set of pictures in two grids, one below the other, with cells of 48 and then 120,
 * so that each badge and icon can be judged at both sizes.
 */
using Ironvale.Combat.Items;
using Ironvale.Content.Catalogue;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The badges of all ranks and the icons of equipment, small and large.</summary>
public sealed class Badges : Exhibit
{
    public override string About => "the badges of all ranks, and equipment";

    public override void Show()
    {
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var column = canvas.AddColumn("Sizes", Theme.Margin, Theme.Margin);
        column.Align = Align.Centre;
        foreach (var size in (float[])[48, 120])
        {
            var grid = column.Rect.AddGrid($"Size {size}", new Vector2(size));
            grid.Align = Align.Centre;
            grid.Columns = 9;
            grid.FitsHeight = true;
            // OfType skips nulls, so a type of equipment without an icon leaves no gap in the
            // grid.
            Texture[] all = [.. RankBadges.All, .. Enum.GetValues<ArtefactType>().Select(ArtefactIcons.Of).OfType<Texture>()];
            foreach (var badge in all)
                grid.Rect.AddImage(badge.Name, badge);
        }
    }
}
