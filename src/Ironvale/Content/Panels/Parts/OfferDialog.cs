using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Parts;

/// <summary>A dialog that offers or asks one thing: a picture, a sentence and the buttons.</summary>
/// <param name="Picture">The place for the picture.</param>
/// <param name="Buttons">The row of buttons.</param>
/// <param name="Yes">The button that accepts.</param>
/// <param name="Later">The button that closes the dialog until another time.</param>
internal sealed record OfferDialog(UiRect Picture, UiRect Buttons, Button Yes, Button Later)
{
    private const float PictureHeight = 132;

    public static OfferDialog Add(UiRect panel, Phrase title, Phrase text, Phrase yes, Phrase later)
    {
        panel.AddDim();
        var card = panel.AddDialog("Card", 520);
        card.Rect.AddLabel("Title", title, Theme.Title, Align.Centre).Wrap = true;
        var picture = card.Rect.Add("Picture").AtLeast(0, PictureHeight);
        card.Rect.AddLabel("Text", text, Theme.Body with { Size = 18 }, Align.Centre).Wrap = true;
        var row = card.Rect.AddButtonRow();
        var accept = row.Rect.AddMenuButton("Yes", yes, Theme.AccentButton);
        var wait = row.Rect.AddMenuButton("Later", later, Theme.SteelButton);
        foreach (var button in (Button[])[accept, wait])
            button.Rect.AtLeast(160, 52).Growing();
        panel.SuggestsAnswer(accept);
        return new OfferDialog(picture, row.Rect, accept, wait);
    }
}
