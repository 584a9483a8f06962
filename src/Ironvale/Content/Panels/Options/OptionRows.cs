using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Options;

/// <summary>A card with rows of options. Each row has the name of an option on the left and its control on the right.</summary>
internal static class OptionRows
{
    private const float Width = 680;
    private const float RowHeight = 56;
    private const float ControlWidth = 320;

    public static ColumnLayout AddOptionCard(this MenuFrame frame)
    {
        var card = frame.Body.AddColumn("Card", Theme.SmallGap, Theme.Margin);
        card.Object.Add<Panel>().Style = Theme.Card;
        card.FitsHeight = true;
        card.Rect.At(Align.Top, 0, 40, Width, 100);
        return card;
    }

    /// <summary>Adds a row and returns the place for its control.</summary>
    public static UiRect AddOption(this ColumnLayout card, string name, string icon, string text)
    {
        var row = card.Rect.AddRow(name, Theme.Gap);
        row.Stretches = false;
        row.Rect.AtLeast(0, RowHeight);
        row.Rect.AddIcon("Icon", icon, 22, Theme.Accent).Rect.AtLeast(32, 0);
        row.Rect.AddLabel("Name", Phrase.Of(text), Theme.Heading).Rect.Growing();
        var place = row.Rect.AddRow("Place");
        place.Rect.AtLeast(ControlWidth, 0);
        return place.Rect;
    }
}
