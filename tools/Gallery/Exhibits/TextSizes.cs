using Ironvale.Engine.Maths;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery.Exhibits;

public sealed class TextSizes : Exhibit
{
    private static readonly float[] Sizes = [12, 13, 14, 16, 18, 20, 24, 32, 44, 72];

    public override string About => "text from 12 to 72 pixels, Latin and Cyrillic";

    public override void Show()
    {
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var column = canvas.AddColumn("Lines", 6, new Edges(32, 24));
        foreach (var size in Sizes)
        {
            var row = column.Rect.AddRow($"{size}", 24);
            row.Rect.AddLabel("Size", $"{size}", Theme.Note).Rect.AtLeast(30, 0);
            row.Rect.AddLabel("Regular", Text(size), new TextLook(FontFace.Regular, size, Theme.Text));
            row.Rect.AddLabel("Bold", $"AVATAR {Icons.Coins} 12 480", new TextLook(FontFace.Bold, size, Theme.Accent));
        }
        column.Rect.AddLabel("Tags", "Colours <color=#FFB347>in</color> a <color=#78D6FF>line</color>, and <size=24>sizes</size> too", Theme.Body);
    }

    private static string Text(float size) => size switch
    {
        < 20 => "The quick brown fox jumps over Ärger, ÿ and São Paulo. Съешь ещё этих мягких французских булок",
        < 44 => "Panzer Wolf Ärger Привет, танкист",
        _ => "Wolf Танк",
    };
}
