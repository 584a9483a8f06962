/*
 * Draws the console's window and keeps it in step with the log. UpdateWindow builds the window if
 * there is none, fetches the lines again when the log or a display option has changed, and then
 * places the labels for the current scroll position. The toggles only set properties, which the
 * next UpdateWindow compares with the values last shown. CloseWindow destroys the canvas, so the
 * fields for its parts are valid only while the canvas is alive.
 */
using System.Numerics;
using Ironvale.Engine.UI;

namespace Ironvale.MasterServer.Core.Utilities;

public sealed partial class GUIConsole
{
    /// <summary>
    /// All lines have this height, so a line's index follows from the scroll offset by division
    /// alone.
    /// </summary>
    private const float LineHeight = 18;
    private const float TitleHeight = 20;

    private UiRect? _canvas;
    private ScrollView _scroll = null!;
    private Label _tooltip = null!;
    private List<(string Text, LogKind Type)> _lines = [];
    private (bool ShowDateTime, bool CollapseDuplicates) _shownAs;

    private void UpdateWindow()
    {
        if (!_canvas.IsAlive())
            OpenWindow();
        if (_hasChanged || _shownAs != (ShowDateTime, CollapseDuplicates))
        {
            _lines = Lines();
            _shownAs = (ShowDateTime, CollapseDuplicates);
            _scroll.Content!.Height = _lines.Count * LineHeight;
        }
        // Position 0 is the bottom of the log, where the last lines are, and 1 is the top.
        if (ShowLatest)
            _scroll.VerticalPosition = 0;
        // Needed even if the log is unchanged, because the user may have scrolled.
        ShowLinesInView();
    }

    private void OpenWindow()
    {
        _canvas = Ui.MakeCanvas("Console", order: 1000, Object);
        var window = _canvas.AddPanel("Window", Theme.Card).Rect.Fill(new Edges(
            LeftMargin, TopMargin, RightMargin, BottomMargin));
        var title = window.AddPanel("Title", Theme.FlatButton);
        title.Rect.Fill(new Edges(4, 4));
        title.Rect.PlaceFromTop(4, TitleHeight);
        title.Rect.AddLabel("Text", $"{Title}  (Hit '{toggleKey}' to hide/show)", Theme.Note, Align.Centre);
        title.Object.Add(new WindowMover { Window = window });

        _scroll = window.AddScrollView("Log");
        _scroll.Object.Require<UiRect>().Fill(new Edges(8, TitleHeight + 8, 8, 60));
        // The layout is removed, because only the visible lines have labels, which are placed by code.
        _scroll.Content!.Object.Require<ColumnLayout>().Destroy();
        // The new window has no lines yet, so they must be fetched even if the log hasn't changed
        // since the last one closed.
        _hasChanged = true;
        AddControls(window.AddRow("Controls"));
    }

    private void CloseWindow()
    {
        if (_canvas.IsAlive())
            _canvas.Object.Destroy();
    }

    private void AddControls(RowLayout row)
    {
        row.Rect.At(Align.BottomLeft, 12, 10, 1000, 40);
        var clear = row.Rect.AddButton("Clear", "Clear", Theme.SteelButton);
        clear.Clicked.Add(Clear);
        Explain(clear.Object, "Clear all log entries");
        AddToggle("Show Date/Time", "Show date/time", ShowDateTime, isOn => ShowDateTime = isOn);
        AddToggle("Show Latest", "Show the latest log entries", ShowLatest, isOn => ShowLatest = isOn);
        AddToggle("Collapse Duplicates", "Collapse duplicate log entries", CollapseDuplicates, isOn => CollapseDuplicates = isOn);
        _tooltip = row.Rect.AddLabel("Tooltip", "", Theme.Note);

        void AddToggle(string text, string tooltip, bool isOn, Action<bool> change)
        {
            var toggle = row.Rect.AddToggle(text, text, isOn);
            toggle.Changed.Add(change);
            Explain(toggle.Object, tooltip);
        }
    }

    private void Explain(SceneObject control, string tooltip)
    {
        var signals = control.Add<UiSignals>();
        // The label is created after the buttons and toggles, so the field is read only when the
        // pointer enters.
        signals.Entered.Add(() => _tooltip.Text = tooltip);
        signals.Exited.Add(() => _tooltip.Text = "");
    }

    /// <summary>
    /// Reuses a few labels for a log of any length. With 100 lines, a content height of 1800 and a
    /// view of 360, 1440 are hidden; at position 0 the first line is 1440 / 18 = 80.
    /// </summary>
    private void ShowLinesInView()
    {
        var content = _scroll.Content!;
        var height = _scroll.Viewport!.Height;
        var hidden = Math.Max(0, content.Height - height);
        var first = (int)((1 - _scroll.VerticalPosition) * hidden / LineHeight);
        // Two more than fit, for lines that are cut off at the top and bottom edges. A view of 360
        // gets 22 labels.
        var count = (int)(height / LineHeight) + 2;
        while (content.Object.Children.Count < count)
            content.AddLabel("Line", "", Theme.Note).Tags = false;
        for (var i = 0; i < content.Object.Children.Count; i++)
        {
            var label = content.Object.Children[i].Require<Label>();
            var line = first + i;
            // Labels past the end of the log are emptied, because they may still show an older
            // line.
            label.Text = line < _lines.Count ? _lines[line].Text : "";
            label.Color = line < _lines.Count ? ColourOf(_lines[line].Type) : Color.White;
            label.Rect.PlaceFromTop(line * LineHeight, LineHeight);
        }
    }

    private static Color ColourOf(LogKind type) => type switch
    {
        LogKind.Warning => new Color(1, 1, 0),
        LogKind.Assert => new Color(0, 1, 1),
        LogKind.Error or LogKind.Exception => Theme.Bad,
        _ => Color.White,
    };

    /// <summary>Moves the window when its title bar is dragged.</summary>
    private sealed class WindowMover : Component, IUiListener
    {
        public UiRect? Window { get; set; }

        public void Hear(UiEvent happened)
        {
            if (happened.Kind != UiEventKind.Drag || Window is null)
                return;
            happened.Take();
            // The movement is converted to canvas units: at a scale factor of 2, a drag of 10
            // moves the window by 5.
            Window.AnchoredPosition += new Vector2(happened.Moved.X, happened.Moved.Y) / Canvas.Of(Window.Object)!.ScaleFactor;
        }
    }
}
