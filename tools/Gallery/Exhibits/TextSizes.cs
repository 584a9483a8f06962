/*
 * Lays out one column on a canvas: a row for each size with its number, a regular sample and a
 * bold one, and below them a row of four cards with longer text. Text picks a sample whose length
 * suits the size, and ShowParagraphs fills the cards to try wrapping, alignment, markup and
 * truncation.
 */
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
            // The least width of 30 lets the samples start at the same place although the numbers
            // differ in width.
            row.Rect.AddLabel("Size", $"{size}", Theme.Note).Rect.AtLeast(30, 0);
            row.Rect.AddLabel("Regular", Text(size), new TextLook(FontFace.Regular, size, Theme.Text));
            row.Rect.AddLabel("Bold", $"AVATAR {Icons.Coins} 12 480", new TextLook(FontFace.Bold, size, Theme.Accent));
        }
        ShowParagraphs(column.Rect);
    }

    private static void ShowParagraphs(UiRect column)
    {
        var row = column.AddRow("Paragraphs", Theme.Gap, new Edges(0, 14, 0, 0));
        // This row takes the height that the size rows leave, and the growing cards share its
        // width. More or larger sizes above therefore make the cards smaller.
        row.Rect.Growing();
        Add(
            "Wrapped",
            Align.TopLeft,
            "Long lines go on in the next one, and colours <color=#FFB347>stay</color> with <color=#78D6FF>their words</color>, "
                + "<size=32>as sizes</size> do.");
        Add("Centred", Align.Centre, "Каждая строка стоит посередине, даже самая короткая.");
        Add("To the right", Align.BottomRight, "Cada linha termina na margem direita e a última fica embaixo.");
        Add(
            "Too long",
            Align.TopLeft,
            "What doesn't fit is left out and ends in dots, so that nothing ever runs over the edge of its panel "
                + "or into the line below, however much a translator has to say about it. Nobody will read "
                + "this sentence to its end, and nobody should.");

        void Add(string name, Align align, string text)
        {
            var card = row.Rect.AddPanel(name, Theme.Card);
            card.Rect.Growing();
            // Wrap and Truncate work together: the text first breaks into lines within the card,
            // and what then still doesn't fit its height is cut.
            var label = card.Rect.AddLabel("Text", text, Theme.Body with { Size = 22 }, align);
            label.Wrap = true;
            label.Truncate = true;
            label.Rect.Fill(new Edges(18, 14));
        }
    }

    /// <summary>
    /// Larger text gets a shorter sample so that the row stays within the canvas. The limits are
    /// exclusive: 18 still gets the long sentence, 20 to 32 the middle one, 44 and 72 the shortest.
    /// </summary>
    private static string Text(float size) => size switch
    {
        < 20 => "The quick brown fox jumps over Ärger, ÿ and São Paulo. Съешь ещё этих мягких французских булок",
        < 44 => "Panzer Wolf Ärger Привет, танкист",
        _ => "Wolf Танк",
    };
}
