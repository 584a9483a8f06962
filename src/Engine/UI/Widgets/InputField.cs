using Ironvale.Engine.Input;

namespace Ironvale.Engine.UI;

/// <summary>
/// Lets the player type a line of text. Editing starts with a click, a key or a gamepad. It ends with Enter, when the field loses
/// the focus, or with Escape, which restores the old text. Tab leads to the next control. Ctrl+A selects the whole text, which
/// the next character then replaces.
/// </summary>
public sealed class InputField : Widget
{
    private const float CaretMargin = 2;
    private const float CaretWidth = 2;
    private const float MarkAlpha = 0.35f;

    private string text = "";
    private string before = "";
    private int caret;
    private long begunIn;
    private bool isMarked;

    public string Text
    {
        get => text;
        set
        {
            text = value.Length > MaxLength ? value[..MaxLength] : value;
            caret = Math.Min(caret, text.Length);
        }
    }

    /// <summary>Raised with the text when editing has ended.</summary>
    public Signal<string> EditEnded { get; } = new();

    public bool IsEditing { get; private set; }

    public int MaxLength { get; set; } = 64;

    /// <summary>Whether the text is a password, which the screen shows as dots.</summary>
    public bool IsSecret { get; set; }

    /// <summary>Whether Escape does more than end the editing, such as close the dialog with the field.</summary>
    public bool PassesEscapeOn { get; set; }

    /// <summary>The label that shows the text. Its parent is the visible area.</summary>
    public Label? Label { get; set; }

    /// <summary>Shown while the field is empty and isn't being edited.</summary>
    public Graphic? Placeholder { get; set; }

    /// <summary>The rectangle of the caret.</summary>
    public UiRect? Caret { get; set; }

    private protected override bool ShowsRing => IsEditing || base.ShowsRing;

    public void BeginEditing()
    {
        if (IsEditing || !IsInteractable)
            return;
        Focus.Set(Object);
        IsEditing = true;
        before = text;
        caret = text.Length;
        begunIn = Clock.Frame;
        isMarked = false;
    }

    public void EndEditing()
    {
        if (!IsEditing)
            return;
        IsEditing = false;
        EditEnded.Raise(text);
    }

    protected internal override void OnFrame()
    {
        // The key that started the editing must not be typed.
        if (!IsEditing || Clock.Frame == begunIn)
            return;
        if (Keyboard.WasPressed(Key.A) && (Keyboard.IsHeld(Key.LeftControl) || Keyboard.IsHeld(Key.RightControl)))
        {
            isMarked = text.Length > 0;
            return;
        }
        foreach (var character in Keyboard.Text.EnumerateRunes())
            Insert(character.ToString());
        if (Keyboard.WasPressedOrRepeated(Key.Left))
            Go(to: isMarked ? 0 : Beside(-1));
        if (Keyboard.WasPressedOrRepeated(Key.Right))
            Go(to: isMarked ? text.Length : Beside(1));
        if (Keyboard.WasPressedOrRepeated(Key.Backspace))
            Remove(Beside(-1), caret);
        if (Keyboard.WasPressedOrRepeated(Key.Delete))
            Remove(caret, Beside(1));
        if (Keyboard.WasPressed(Key.Home))
            Go(to: 0);
        if (Keyboard.WasPressed(Key.End))
            Go(to: text.Length);
        if (Keyboard.WasPressed(Key.Enter) || Keyboard.WasPressed(Key.PadEnter))
            EndEditing();
        else if (Keyboard.WasPressed(Key.Tab))
            GoOn(Keyboard.IsHeld(Key.LeftShift) || Keyboard.IsHeld(Key.RightShift) ? Direction.Up : Direction.Down);
    }

    protected internal override void OnLateFrame()
    {
        base.OnLateFrame();
        if (Placeholder is { } placeholder)
            placeholder.Enabled = text.Length == 0 && !IsEditing;
        if (Label is not { } label)
            return;
        label.Text = IsSecret ? new string('•', text.Length) : text;
        if (Caret is { } bar)
            PlaceCaret(label, bar);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        EndEditing();
    }

    protected override void OnDeselected(UiEvent happened) => EndEditing();

    protected override void OnSubmitted(UiEvent happened) => BeginEditing();

    protected override void OnClicked(UiEvent happened)
    {
        BeginEditing();
        isMarked = false;
        if (Label is { Rect.ScreenArea: { Width: > 0 } area } label)
            caret = label.LaidOut().IndexAt((happened.Position.X - area.X) / area.Width * label.Rect.Width, text.Length);
    }

    protected override void OnCancelled(UiEvent happened)
    {
        if (!IsEditing)
            return;
        if (!PassesEscapeOn)
            happened.Take();
        text = before;
        EndEditing();
    }

    /// <summary>Gives the focus to a neighbour. If that is a field too, the player can type there at once.</summary>
    private void GoOn(Direction direction)
    {
        if (Navigation.Find(this, direction) is not { IsRunning: true } next)
            return;
        Focus.Set(next.Object);
        UiInput.ShowsFocus = true;
        (next as InputField)?.BeginEditing();
    }

    private void Go(int to)
    {
        caret = to;
        isMarked = false;
    }

    private void Insert(string character)
    {
        if (char.IsControl(character[0]))
            return;
        if (isMarked)
            Remove(0, text.Length);
        if (text.Length + character.Length > MaxLength)
            return;
        text = text.Insert(caret, character);
        caret += character.Length;
    }

    private void Remove(int from, int to)
    {
        if (isMarked)
            (from, to) = (0, text.Length);
        isMarked = false;
        text = text.Remove(from, to - from);
        caret = from;
    }

    // The index before or after the character next to the caret. Some characters consist of two chars.
    private int Beside(int direction)
    {
        var at = Math.Clamp(caret + direction, 0, text.Length);
        return at > 0 && at < text.Length && char.IsLowSurrogate(text[at]) ? at + direction : at;
    }

    // Places the caret, and moves a long text so that the caret is visible.
    private void PlaceCaret(Label label, UiRect bar)
    {
        bar.Object.Active = IsEditing && (isMarked || Clock.RealTime * 2 % 2 < 1.2);
        var at = label.LaidOut().CaretAt(caret);
        bar.Width = isMarked ? label.LaidOut().CaretAt(text.Length) : CaretWidth;
        bar.AnchoredPosition = bar.AnchoredPosition with { X = isMarked ? 0 : at };
        if (bar.Object.Get<Graphic>() is { } look)
            look.Color = look.Color.WithAlpha(isMarked ? MarkAlpha : 1);
        if (label.Object.Parent?.Get<UiRect>() is not { } window)
            return;
        var shown = at + label.Rect.AnchoredPosition.X;
        var slide = !IsEditing ? -label.Rect.AnchoredPosition.X
            : shown < 0 ? -shown
            : shown > window.Width - CaretMargin ? window.Width - CaretMargin - shown
            : 0;
        if (slide != 0)
            label.Rect.AnchoredPosition += new Vector2(slide, 0);
    }
}
