/*
 * Builds one page with two cards: a table of widgets against their states, and lists with an
 * opened dropdown. Show binds the menu keys first, since the key press that Opener simulates later
 * needs an action to answer it. ShowStates fills its card through AddRow, which makes one widget
 * per state and brings it into that state with simulated pointer events. ShowPictures and ShowTree
 * add images and drawn lines to the same card.
 */
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Gallery.Exhibits;

public sealed class Widgets : Exhibit
{
    /// <summary>
    /// The position in this array is the state number that AddRow tests, so a change of order or
    /// length must be matched there.
    /// </summary>
    private static readonly string[] States = ["At rest", "Pointed at", "Pressed", "Off"];

    public override string About => "every widget in each of its states";

    public override void Show()
    {
        MenuKeys.Bind();
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        var page = canvas.AddRow("Page", Theme.Margin, Theme.Margin);
        ShowStates(page.Rect.AddCard("Widgets", "Widgets", Icons.Gear).Growing(2.3f));
        ShowLists(page.Rect.AddCard("Lists", "Lists", Icons.Menu));
    }

    private static void ShowStates(UiRect card)
    {
        card.Object.Require<ColumnLayout>().Spacing = 22;
        // The headings share the row gap and the growing width of the widgets in AddRow, which
        // keeps each above its column.
        var heads = card.AddRow("States", Theme.Gap);
        foreach (var state in States)
            heads.Rect.AddLabel(state, state, Theme.Note, Align.Centre).Rect.Growing();
        AddRow(card, (cell, i) => cell.AddButton("Accent", "BATTLE!", Theme.AccentButton, Icons.Play));
        AddRow(card, (cell, i) => cell.AddButton("Steel", "Garage", Theme.SteelButton, Icons.Wrench));
        AddRow(card, (cell, i) => cell.AddButton("Flat", "Server 7", Theme.FlatButton));
        AddRow(card, (cell, i) => cell.AddToggle("Toggle", "Shadows", isOn: i % 2 == 0));
        // The values climb by column: 0.3, 0.45, 0.6 and 0.75.
        AddRow(card, (cell, i) => cell.AddSlider("Slider", value: 0.3f + i * 0.15f));
        AddRow(card, (cell, i) => cell.AddInput("Input", "Your name", i % 2 == 0 ? "" : "Танкист"));
        AddRow(card, (cell, i) => cell.AddDropdown("Dropdown", new DropdownOption("English"), new DropdownOption("Português")));
        ShowPictures(card);
        var bar = card.AddRow("Bar", Theme.Gap);
        bar.Rect.AddLabel("Text", $"{Icons.Shield}  Armour", Theme.Body);
        bar.Stretches = false;
        bar.Rect.AddBar("Bar", value: 0.7f).Rect.Growing();
    }

    private static void ShowPictures(UiRect card)
    {
        var row = card.AddRow("Pictures", Theme.Gap);
        row.Stretches = false;
        row.Align = Align.Left;
        var grey = new Material("grey");
        grey.Properties.Set("_EffectAmount", 1f);
        var land = new Texture("land", 128, 128, PaintLand);
        // Each entry changes one thing on the same land texture, so differences between the
        // pictures come from the image settings alone.
        foreach (var (name, change) in new (string, Action<Image>)[]
        {
            ("Plain", _ => { }),
            ("Grey", image => image.Material = grey),
            ("Tinted", image => image.Color = Theme.Accent),
            ("Bright", image => image.Color = new Color(1.6f, 1.6f, 1.6f)),
            ("Half", image => image.FillAmount = 0.5f),
            ("Round", image => image.Radius = 37),
            ("Outlined", image => image.Object.Add(new Outline { Color = Theme.Accent, Distance = new Vector2(2) })),
        })
        {
            var image = row.Rect.AddImage(name, land);
            // The common radius is set before the entry's change runs, so that "Round" can replace
            // it with 37, half of the 74 minimum size.
            image.Radius = Theme.Radius;
            image.Rect.AtLeast(74, 74);
            change(image);
        }
        // The discs cover about pixels 4 to 12 and 36 to 44 of the 48, so each lies wholly inside
        // a corner of 16 pixels, the number given to the sprite below.
        var frame = new Texture("frame", 48, 48, painter => painter
            .Box(new Rect(0.04f, 0.04f, 0.92f, 0.92f), Theme.Accent, 0.2f)
            .Box(new Rect(0.14f, 0.14f, 0.72f, 0.72f), Color.FromRgb(0x2A3550), 0.1f)
            .Disc(new(0.17f), 0.08f, Color.White)
            .Disc(new(0.83f), 0.08f, Color.White));
        row.Rect.AddImage("Stretched", new Sprite(frame, Rect.One, 16)).Rect.AtLeast(74, 74);
        ShowTree(row.Rect.Add("Tree").AtLeast(74, 74));
    }

    private static void ShowTree(UiRect tree)
    {
        var lines = tree.Object.Add<Lines>();
        lines.Color = Theme.Accent;
        lines.Width = 3;
        // Points within the 74 by 74 box, measured from its bottom left: the root comes first, at
        // the top, and its three children stand in a row beneath.
        Vector2[] nodes = [new(37, 64), new(12, 12), new(37, 12), new(62, 12)];
        for (var i = 0; i < nodes.Length; i++)
        {
            // Adds the root before every node, so that each child gets its own line from the root.
            // The first pass adds the root twice, a line without length.
            lines.Points.AddRange([nodes[0], nodes[i]]);
            // The style is changed on a copy, so Theme.SteelButton keeps its radius for the
            // buttons. Taking off 9, half of 18, centres the panel on its point.
            tree.AddPanel($"Node {i}", Theme.SteelButton with
            {
                Radius = 6,
            }).Rect.At(Align.BottomLeft, nodes[i].X - 9, nodes[i].Y - 9, 18, 18);
        }
    }

    private static void PaintLand(Painter painter)
    {
        // Coordinates run from 0 to 1 with y downwards, so the sky goes from blue at the top to
        // orange. Later shapes cover earlier ones: the ground box starts at 0.72 and hides the
        // feet of the hills, which reach 0.75 to 0.8.
        painter.Fill(at => Color.Lerp(Color.FromRgb(0xF7C98B), Color.FromRgb(0x86B7E0), 1 - at.Y))
            .Disc(new Vector2(0.7f, 0.3f), 0.12f, Color.FromRgb(0xFFF3D6))
            .Polygon(Color.FromRgb(0x7A90B5), new(0, 0.75f), new(0.3f, 0.35f), new(0.65f, 0.8f))
            .Polygon(Color.FromRgb(0x5C6F94), new(0.35f, 0.8f), new(0.72f, 0.45f), new(1, 0.8f))
            .Box(new Rect(0, 0.72f, 1, 0.3f), Color.FromRgb(0x7FA35A));
    }

    /// <summary>
    /// Calls the delegate once per state with the column number, which lets a row vary its content
    /// by column. The widgets it returns must implement IUiListener, or the casts below throw.
    /// </summary>
    private static void AddRow(UiRect card, Func<UiRect, int, Widget> add)
    {
        var row = card.AddRow("Row", Theme.Gap);
        for (var i = 0; i < States.Length; i++)
        {
            var widget = add(row.Rect, i);
            widget.Rect.Growing();
            widget.Interactable = i < 3;
            // A pressed widget is also pointed at, so column 2 hears Enter before Press. No leave
            // or release follows here that would end the state.
            if (i is 1 or 2)
                ((IUiListener)widget).Hear(new UiEvent(UiEventKind.Enter));
            if (i == 2)
                ((IUiListener)widget).Hear(new UiEvent(UiEventKind.Press) { Position = new Vector2(560, 0) });
        }
    }

    private static void ShowLists(UiRect card)
    {
        var languages = card.AddDropdown(
            "Language", new DropdownOption("Deutsch"), new DropdownOption("English"), new DropdownOption("Português"),
            new DropdownOption("Русский"), new DropdownOption("Türkçe"));
        // Counts from zero, so this selects English.
        languages.Index = 1;
        var list = card.AddScrollView("Servers");
        list.Object.Require<Panel>().Rect.Growing();
        for (var i = 1; i <= 20; i++)
            list.Content!.AddButton($"Server {i}", $"Server {i}", Theme.FlatButton);
        // The property can be set after Add because Opener first reads it in its routine, which
        // starts on the first frame.
        languages.Object.Add<Opener>().Dropdown = languages;
    }

    /// <summary>Opens the list and goes down one line, as a player with a keyboard does.</summary>
    private sealed class Opener : Component
    {
        public Dropdown Dropdown { get; set; } = null!;

        protected override void OnFirstFrame() => StartRoutine(Open());

        private IEnumerator<Wait?> Open()
        {
            // Puts the opening off until the routine is next resumed. The list must be open before
            // the key is tapped, or the key would not move within it.
            yield return null;
            Dropdown.Open();
            InputFeed.Tap(Key.Down);
        }
    }
}
