using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>
/// The boxes that appear in front of the menus and the display of a match: for messages, for waiting, and for the start of a
/// match. The last one counts up, in spite of its name: it shows the seconds that the start has taken so far.
/// <see cref="UIInfoPanel"/>, <see cref="WaitPanel"/> and <see cref="LobbyCountdownPanel"/> are their behaviour.
/// </summary>
internal static class Boxes
{
    public static UIInfoPanel BuildMessage(UiRect canvas, string name = "Message")
    {
        var box = canvas.Add(name);
        box.AddDim();
        var card = box.AddDialog("Card", 560);
        var title = card.Rect.AddLabel("Title", "", Theme.Title, Align.Centre);
        var text = card.Rect.AddLabel("Text", "", Theme.Body with { Size = 18, Colour = Theme.Text }, Align.Centre);
        title.Wrap = text.Wrap = true;
        var row = card.Rect.AddButtonRow();
        var first = AddButton(row.Rect, "First", Theme.AccentButton);
        box.SuggestsAnswer(first);
        return box.Object.Add(new UIInfoPanel
        {
            m_Title = title,
            infoText = text,
            m_bbOne = first,
            m_bbTwo = AddButton(row.Rect, "Second", Theme.SteelButton),
            m_bbThree = AddButton(row.Rect, "Third", Theme.SteelButton),
        });
    }

    public static WaitPanel BuildWait(UiRect canvas)
    {
        var box = canvas.Add("Wait");
        box.AddDim();
        var plate = box.AddPanel("Plate", Theme.Card).Rect.At(Align.Centre, 0, 0, 280, 190);
        plate.Object.Add<Entrance>().Scale = 0.94f;
        var spinner = AddSpinner(plate);
        plate.AddLabel(
            "Text",
            Phrase.Of(
                "PlayNetworkLobbyPlayersPanel.row.bb_waiting"),
            Theme.Heading,
            Align.Centre).Rect.At(Align.Bottom, 0, 30, 280, 28);
        return box.Object.Add(new WaitPanel { m_WaintImg = spinner });
    }

    public static LobbyCountdownPanel BuildCountdown(UiRect canvas)
    {
        var box = canvas.Add("Countdown");
        box.AddDim();
        var card = box.AddDialog("Card", 460);
        card.Spacing = 0;
        var time = card.Rect.AddLabel("Time", "", new TextLook(FontFace.Bold, 96, Theme.Accent), Align.Centre);
        var text = card.Rect.AddLabel("Text", "", Theme.Heading, Align.Centre);
        text.Wrap = true;
        return box.Object.Add(new LobbyCountdownPanel { UIText = text, UITime = time });
    }

    private static Button AddButton(UiRect row, string name, PanelStyle style)
    {
        // Each message sets the text itself.
        var button = row.AddMenuButton(name, " ", style);
        button.Rect.AtLeast(140, 48);
        return button;
    }

    /// <summary>Adds a circle of dots, each brighter than the previous one.</summary>
    private static Graphic AddSpinner(UiRect box)
    {
        const int dots = 12;
        const float radius = 30;
        const float size = 9;
        var wheel = box.AddImage("Spinner");
        wheel.Color = Color.Clear;
        wheel.TakesPointer = false;
        wheel.Rect.At(Align.Centre, 0, 22, 80, 80);
        for (var i = 0; i < dots; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / dots);
            var dot = wheel.Rect.AddPanel(
                $"Dot {i}", new PanelStyle(Theme.Accent.WithAlpha(0.1f + 0.9f * (i + 1) / dots), size / 2));
            dot.TakesPointer = false;
            dot.Rect.At(Align.Centre, sine * radius, cosine * radius, size, size);
        }
        return wheel;
    }
}
