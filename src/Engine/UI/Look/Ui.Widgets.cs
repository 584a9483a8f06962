/*
 * Builds ready-made widgets below a given rectangle. An Add method creates the objects of a
 * widget, styles them from Theme, adds the component for the behaviour and hands it the parts it
 * works with, such as Fill, Handle or Caption. It returns that component, so callers can go on
 * configuring it. AddScrollView builds on AddScrollbar, and AddSlider on PlaceLine.
 */
namespace Ironvale.Engine.UI;

public static partial class Ui
{
    private const float LineHeight = 8;
    /// <summary>
    /// Theme.Knob has a corner radius of 11, half of this, which makes the knob a circle; change
    /// both together.
    /// </summary>
    private const float KnobSize = 22;

    extension(UiRect parent)
    {
        /// <summary>Adds a button. It fills its parent, unless a layout places it.</summary>
        public Button AddButton(string name, Phrase text, PanelStyle style, string icon = "")
        {
            var row = parent.AddRow(name, 10, new Edges(22, 12));
            row.Align = Align.Centre;
            var panel = row.Object.Add<Panel>();
            panel.Style = style;
            // Styles are compared by value, so a variant of the accent style with, say, another
            // radius gets the light text.
            var isBright = style == Theme.AccentButton;
            var look = isBright ? new TextLook(FontFace.Bold, 18, Theme.DarkText) : Theme.Strong;
            if (icon.Length > 0)
                row.Rect.AddIcon("Icon", icon, look.Size, look.Colour);
            if (!text.IsEmpty)
                row.Rect.AddLabel("Text", text, look, Align.Centre);
            var button = row.Object.Add<Button>();
            button.TargetGraphic = panel;
            // The list is a snapshot, so it is made after the icon and text; a label added later
            // isn't in it.
            if (isBright)
                button.DarkLetters = [.. row.Object.GetAllInTree<Label>(includeInactive: true)];
            return button;
        }

        /// <summary>Adds a check box with its text beside it.</summary>
        public Toggle AddToggle(string name, Phrase text, bool isOn = false)
        {
            var row = parent.AddRow(name, 10);
            row.Align = Align.Left;
            // Otherwise a row higher than the box would stretch it, and it would no longer be
            // square.
            row.Stretches = false;
            var box = row.Rect.AddPanel("Box", Theme.Well with { Radius = Theme.SmallRadius });
            box.Rect.AtLeast(26, 26);
            var mark = box.Rect.AddIcon("Mark", Icons.Check, 15, Theme.DarkText);
            if (!text.IsEmpty)
                row.Rect.AddLabel("Text", text, Theme.Body with { Colour = Theme.Text });
            // This invisible image makes the text clickable too.
            var ground = row.Object.Add<Image>();
            ground.Color = Color.Clear;
            var toggle = row.Object.Add<Toggle>();
            toggle.TargetGraphic = box;
            toggle.Mark = mark;
            toggle.IsOn = isOn;
            toggle.OffStyle = box.Style;
            toggle.OnStyle = Theme.AccentFill with { Radius = Theme.SmallRadius };
            return toggle;
        }

        // Adds a slider. Its clear ground is 26 units high, so the pointer needn't hit the visible
        // line of 8 exactly.
        public Slider AddSlider(string name, float minimum = 0, float maximum = 1, float value = 0)
        {
            var ground = parent.AddImage(name);
            ground.Color = Color.Clear;
            ground.Rect.AtLeast(120, 26);
            var slider = ground.Object.Add<Slider>();
            var line = ground.Rect.AddPanel("Line", Theme.Well with { Radius = LineHeight / 2 });
            PlaceLine(line.Rect);
            // The handle can't leave the line, and the fill begins at the line's left end.
            var way = line.Rect.Add("Way").Fill(new Edges(KnobSize / 2, 0));
            slider.Fill = way.AddPanel("Fill", Theme.AccentFill).Rect.Fill(new Edges(-KnobSize / 2, 0, 0, 0));
            var knob = way.AddPanel("Handle", Theme.Knob);
            // Moving the pivot from the left side to the centre keeps the anchored position of 0,
            // so the knob's middle lies on the start of the way and its left edge on the start of
            // the line.
            knob.Rect.At(Align.Left, 0, 0, KnobSize, KnobSize).Pivot = new Vector2(0.5f);
            slider.Handle = knob.Rect;
            slider.TargetGraphic = knob;
            slider.Minimum = minimum;
            slider.Maximum = maximum;
            slider.Value = value;
            return slider;
        }

        /// <summary>Adds a bar that shows a number, and that the player can't change.</summary>
        public Slider AddBar(string name, float maximum = 1, float value = 0)
        {
            var line = parent.AddPanel(name, Theme.Well with { Radius = LineHeight / 2 });
            line.Rect.AtLeast(60, LineHeight);
            line.TakesPointer = false;
            var fill = line.Rect.AddPanel("Fill", Theme.AccentFill);
            fill.TakesPointer = false;
            var slider = line.Object.Add<Slider>();
            // Read-only and without navigation, the slider serves only as a display.
            slider.IsReadOnly = true;
            slider.Navigation = new Navigation(NavigationMode.None);
            slider.Fill = fill.Rect;
            slider.Maximum = maximum;
            slider.Value = value;
            return slider;
        }

        // Adds a dropdown whose row shows a picture, a caption and an arrow. The options are
        // copied into a new collection, so adding to the given sequence later has no effect.
        public Dropdown AddDropdown(string name, params IEnumerable<DropdownOption> options)
        {
            var row = parent.AddRow(name, 10, new Edges(14, 9));
            row.Rect.AtLeast(160, 42);
            var panel = row.Object.Add<Panel>();
            panel.Style = Theme.SteelButton;
            var picture = row.Rect.AddImage("Picture");
            picture.KeepsAspect = true;
            picture.TakesPointer = false;
            picture.Rect.AtLeast(24, 24);
            var caption = row.Rect.AddLabel("Text", "", Theme.Strong);
            caption.Truncate = true;
            // The caption takes the width left over, which pushes the arrow to the right end. In a
            // row 160 wide with 14 of padding at each side, a picture of 24, an arrow of 12 and
            // two gaps of 10, that is 76.
            caption.Rect.Growing();
            row.Rect.AddIcon("Arrow", Icons.Down, 12, Theme.SoftText);
            var dropdown = row.Object.Add<Dropdown>();
            dropdown.TargetGraphic = panel;
            dropdown.Caption = caption;
            dropdown.CaptionPicture = picture;
            dropdown.Options = [.. options];
            return dropdown;
        }

        // Adds an input field. Text and caret lie in a clipping window, so long text doesn't show
        // beyond the field, and the caret is a child of the label, so it moves with it.
        public InputField AddInput(string name, Phrase placeholder = default, string text = "")
        {
            var panel = parent.AddPanel(name, Theme.Well);
            panel.Rect.AtLeast(160, 42);
            var window = panel.Rect.Add("Window").Fill(new Edges(14, 2));
            window.Clips = true;
            var field = panel.Object.Add<InputField>();
            field.Label = window.AddLabel("Text", "", Theme.Body with { Colour = Theme.Text });
            field.Label.Tags = false;
            field.Placeholder = window.AddLabel("Placeholder", placeholder, Theme.Body with { Colour = Theme.FaintText });
            var caret = field.Label.Rect.AddImage("Caret");
            caret.Color = Theme.Accent;
            caret.TakesPointer = false;
            field.Caret = caret.Rect.At(Align.Left, 0, 0, 2, 20);
            field.TargetGraphic = panel;
            field.Text = text;
            return field;
        }

        /// <summary>Adds a scroll view. Its content is a column that grows with its children.</summary>
        public ScrollView AddScrollView(string name)
        {
            var panel = parent.AddPanel(name, Theme.Well);
            var scroll = panel.Object.Add<ScrollView>();
            // The 14 units at the right leave room for the scrollbar, which lies between 11 and 5
            // units from that edge.
            var viewport = panel.Rect.Add("Viewport").Fill(new Edges(4, 4, 14, 4));
            viewport.Clips = true;
            var content = viewport.AddColumn("Content", Theme.SmallGap, Theme.SmallGap);
            content.FitsHeight = true;
            // With pivot and anchors at the top, the content hangs from the viewport's upper edge:
            // when FitsHeight changes its height from 100 to 300, it grows downwards. The offsets
            // come last because they are measured from the anchors, and a later change of an
            // anchor would move the edges.
            content.Rect.Pivot = new Vector2(0, 1);
            content.Rect.AnchorMin = new Vector2(0, 1);
            content.Rect.OffsetMin = new Vector2(0, -100);
            content.Rect.OffsetMax = default;
            scroll.Viewport = viewport;
            scroll.Content = content.Rect;
            scroll.UpDownBar = panel.Rect.AddScrollbar("Scrollbar");
            return scroll;
        }

        /// <summary>Adds a vertical scrollbar at the right side.</summary>
        public Scrollbar AddScrollbar(string name)
        {
            var line = parent.AddPanel(name, new PanelStyle(Color.Black.WithAlpha(0.25f), 3));
            // Makes a strip 6 wide with 8 free above and below: in a parent 200 high, the bar is
            // 184 high. This relies on AnchorMax being (1, 1).
            line.Rect.AnchorMin = new Vector2(1, 0);
            line.Rect.OffsetMin = new Vector2(-11, 8);
            line.Rect.OffsetMax = new Vector2(-5, -8);
            var handle = line.Rect.AddPanel("Handle", new PanelStyle(Theme.FaintText, 3));
            var bar = line.Object.Add<Scrollbar>();
            bar.Handle = handle.Rect;
            bar.TargetGraphic = handle;
            bar.Navigation = new Navigation(NavigationMode.None);
            return bar;
        }
    }

    /// <summary>
    /// Centres a line vertically over the full width of its parent: in a slider 26 high, it covers
    /// 9 to 17. The anchors are set first, since the offsets are distances from them.
    /// </summary>
    private static void PlaceLine(UiRect line)
    {
        line.AnchorMin = new Vector2(0, 0.5f);
        line.AnchorMax = new Vector2(1, 0.5f);
        line.OffsetMin = new Vector2(0, -LineHeight / 2);
        line.OffsetMax = new Vector2(0, LineHeight / 2);
    }
}
