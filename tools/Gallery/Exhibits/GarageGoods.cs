using Ironvale.Content.Items.Goods;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery.Exhibits;

public sealed class GarageGoods : Exhibit
{
    public override string About => "pictures of all that the garage sells besides vehicles";

    public override void Show()
    {
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var grid = canvas.AddGrid("Pictures", new Vector2(164, 164), 12, 20);
        var steps = 0;
        foreach (var name in GoodsPictures.Names)
        {
            var card = grid.Rect.AddPanel(name, new PanelStyle(Color.FromRgb(0x4B5C80), Color.FromRgb(0x34415F), 12));
            card.Rect.AddImage("Picture", GoodsPictures.Of(name, steps++ % 4)).Rect.Fill(new Edges(4));
        }
    }
}
