using Ironvale.Content.Sounds;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>The parts of all panels, which give them the same look, sounds and movements.</summary>
internal static class PanelParts
{
    private const float PressDepth = 2;

    extension(UiRect parent)
    {
        /// <summary>Adds a panel as large as the screen.</summary>
        public UiRect AddScreen(string name, PanelTraits traits = PanelTraits.None)
        {
            var screen = parent.Add(name);
            if (traits != PanelTraits.None)
                screen.Object.Add<UIPanelTraits>().Traits = traits;
            return screen;
        }

        /// <summary>
        /// Adds a button that clicks and moves when it is pressed. With a shortcut, that control of a gamepad presses it too, and
        /// a hint shows which one it is. A key can do the same, which players need where nothing has the focus.
        /// </summary>
        public Button AddMenuButton(
            string name, Phrase text, PanelStyle style, string icon = "", PadControl shortcut = PadControl.None,
            Key key = Key.None)
        {
            var button = parent.AddButton(name, text, style, icon);
            button.Object.Add<KvExButton>(extra =>
            {
                extra.pressClip = InterfaceSounds.Press;
                extra.m_MoveOnClickBy = PressDepth;
                extra.joyButtonAction = shortcut;
                if (shortcut != PadControl.None)
                    extra.joyButton = button.Rect.AddPadHint(shortcut, isOnAccent: style == Theme.AccentButton).Object;
                if (key == Key.None)
                    return;
                extra.key = key;
                var cap = button.Rect.AddKeyCap($"{key}");
                cap.AnchoredPosition = new Vector2(-6, 15);
                cap.Object.Active = false;
                extra.keyCap = cap.Object;
            });
            return button;
        }

        /// <summary>
        /// Adds a hint that shows which of a gamepad's four face buttons or two sticks to press. It shows the position, since the
        /// labels differ between gamepads.
        /// </summary>
        /// <param name="isOnAccent">Whether the hint lies on amber, on which its usual amber wouldn't be visible.</param>
        public UiRect AddPadHint(PadControl control, bool isOnAccent = false)
        {
            if (control is PadControl.LeftStickButton or PadControl.RightStickButton)
                return parent.AddStickHint(control == PadControl.RightStickButton);
            const float dot = 7;
            const float reach = 7.5f;
            var hint = parent.Add("PadHint").AtLeast(24, 24);
            hint.Object.Active = false;
            foreach (var (face, x, y) in ((PadControl, int, int)[])
                [
                    (PadControl.Action1, 0, -1), (PadControl.Action2, 1, 0), (PadControl.Action3, -1, 0),
                    (PadControl.Action4, 0, 1),
                ])
            {
                var colour = face == control ? isOnAccent ? Theme.DarkText : Theme.Accent
                    : isOnAccent ? Theme.DarkText.WithAlpha(0.3f) : Theme.Text.WithAlpha(0.35f);
                var button = hint.AddPanel(face.ToString(), new PanelStyle(colour, dot / 2));
                button.TakesPointer = false;
                button.Rect.At(Align.Centre, x * reach, y * reach, dot, dot);
            }
            return hint;
        }

        /// <summary>Adds the name of a key at the upper left corner, over the other content.</summary>
        public UiRect AddKeyCap(string key)
        {
            var cap = parent.AddRow("Key", 0, new Edges(8, 2));
            cap.FitsWidth = true;
            cap.Rect.At(Align.TopLeft, 0, 0, 26, 26);
            cap.Object.Add<LayoutItem>().IsIgnored = true;
            cap.Object.Add(new Panel { Style = Theme.Glass with { Radius = 6, ShadowSize = 0 }, TakesPointer = false });
            cap.Rect.AddLabel("Name", key, Theme.Strong);
            return cap.Rect;
        }

        /// <summary>Adds a hint for one of the two bumpers.</summary>
        public UiRect AddBumperHint(bool isRight) => parent.AddShoulderHint(isRight, height: 8);

        /// <summary>Adds a hint for one of the two triggers, which are drawn taller than bumpers.</summary>
        public UiRect AddTriggerHint(bool isRight) => parent.AddShoulderHint(isRight, height: 18);

        private UiRect AddStickHint(bool isRight)
        {
            const float size = 14;
            var hint = parent.Add("PadHint").AtLeast(32, 24);
            hint.Object.Active = false;
            foreach (var side in (int[])[-1, 1])
            {
                var isMeant = side == 1 == isRight;
                var colour = isMeant ? Theme.Accent : Theme.Text.WithAlpha(0.35f);
                var stick = hint.AddPanel(side == 1 ? "Right" : "Left", new PanelStyle(Color.Clear, size / 2)
                {
                    Border = colour,
                    BorderWidth = 2,
                });
                stick.TakesPointer = false;
                stick.Rect.At(Align.Centre, side * 8.5f, 0, size, size);
                if (!isMeant)
                    continue;
                var press = stick.Rect.AddPanel("Press", new PanelStyle(colour, 3));
                press.TakesPointer = false;
                press.Rect.At(Align.Centre, 0, 0, 6, 6);
            }
            return hint;
        }

        private UiRect AddShoulderHint(bool isRight, float height)
        {
            var hint = parent.Add("PadHint").AtLeast(30, 24);
            hint.Object.Active = false;
            foreach (var side in (int[])[-1, 1])
            {
                var colour = side == 1 == isRight ? Theme.Accent : Theme.Text.WithAlpha(0.35f);
                var bumper = hint.AddPanel(side == 1 ? "Right" : "Left", new PanelStyle(colour, 4));
                bumper.TakesPointer = false;
                bumper.Rect.At(Align.Centre, side * 8, 0, 13, height);
            }
            return hint;
        }

        /// <summary>Adds a layer that darkens everything behind it and that the pointer can't pass through.</summary>
        public UiRect AddDim()
        {
            var dim = parent.AddImage("Dim");
            dim.Color = Theme.Dim;
            return dim.Rect;
        }

        /// <summary>Adds a dialog box in the middle, with a column for the content. The box is as high as its content.</summary>
        public ColumnLayout AddDialog(string name, float width)
        {
            var column = parent.AddColumn(name, Theme.Margin, new Edges(32, 28));
            column.FitsHeight = true;
            column.Align = Align.Top;
            column.Rect.At(Align.Centre, 0, 0, width, 100);
            column.Object.Add<Panel>().Style = Theme.Card;
            column.Object.Add<Entrance>().Scale = 0.94f;
            return column;
        }

        /// <summary>Adds a row for buttons side by side.</summary>
        public RowLayout AddButtonRow()
        {
            var row = parent.AddRow("Buttons", Theme.Gap);
            row.Align = Align.Centre;
            return row;
        }
    }

    /// <summary>Sets the widget that has the focus of keys and gamepads when the panel opens.</summary>
    public static void FocusesFirst(this UiRect panel, Widget first) =>
        (panel.Object.Get<UISelectOnInput>() ?? panel.Object.Add<UISelectOnInput>()).selectedObject = first.Object;

    /// <summary>
    /// Sets the widget that has the focus each time a question opens. The last answer isn't remembered, because each question is
    /// a different one.
    /// </summary>
    public static void SuggestsAnswer(this UiRect question, Widget answer)
    {
        question.FocusesFirst(answer);
        question.Object.Require<UISelectOnInput>().saveLastSelectedObject = false;
    }

    /// <summary>
    /// Adds an outline to a text that has no background of its own. It makes white letters readable even on snow.
    /// </summary>
    public static void AddEdge(this Label label) =>
        label.Object.Add(new Outline { Color = Color.FromRgb(0x10151F), Distance = new Vector2(label.Size / 10) });
}
