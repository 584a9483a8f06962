namespace Ironvale.Engine.UI;

/// <summary>An option of a <see cref="Dropdown"/>.</summary>
public sealed record DropdownOption(string Text, Sprite? Picture = null);

/// <summary>Shows the selected option, and opens a list of all options when it is used.</summary>
public sealed class Dropdown : Widget
{
    private const string ListName = "Dropdown List";
    private const string BlockerName = "Blocker";
    private const float MostHeight = 368;
    private const float Gap = 6;

    private List<DropdownOption> options = [];
    private int index;
    private SceneObject? list;
    private SceneObject? blocker;

    /// <summary>Raised with the new index, whether the player or code has changed it.</summary>
    public Signal<int> Changed { get; } = new();

    /// <summary>The options. Setting them keeps the index if possible, and doesn't raise <see cref="Changed"/>.</summary>
    public IReadOnlyList<DropdownOption> Options
    {
        get => options;
        set => options = [.. value];
    }

    /// <summary>The index of the selected option. Values outside the range are clamped.</summary>
    public int Index
    {
        get => Clamped(index);
        set
        {
            var chosen = Clamped(value);
            if (chosen == Index)
                return;
            index = chosen;
            Changed.Raise(chosen);
        }
    }

    public Label? Caption { get; set; }

    public Image? CaptionPicture { get; set; }

    /// <summary>
    /// Whether the list is open. While it is, the dropdown's last child is named "Dropdown List", and the canvas's last
    /// child "Blocker".
    /// </summary>
    public bool IsOpen => list.IsAlive();

    public void Open()
    {
        if (IsOpen || options.Count == 0 || Canvas.Of(Object) is not { } canvas)
            return;
        blocker = new SceneObject(BlockerName, canvas.Object);
        blocker.Add<UiRect>().Fill();
        blocker.Add<Image>().Color = Color.Clear;
        blocker.Add(new Button { Navigation = new Navigation(NavigationMode.None) }).Clicked.Add(Close);
        list = MakeList();
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        var hadFocus = Focus.Current is { } focused && (focused == blocker || focused.Parent?.GetInAncestors<Dropdown>() == this);
        list!.Destroy();
        blocker.Alive()?.Destroy();
        if (hadFocus && IsRunning)
            Focus.Set(Object);
    }

    protected internal override void OnLateFrame()
    {
        base.OnLateFrame();
        var chosen = options.Count > 0 ? options[Index] : null;
        if (Caption is { } caption)
            caption.Text = chosen?.Text ?? "";
        if (CaptionPicture is { } picture)
        {
            picture.Sprite = chosen?.Picture;
            picture.Object.Active = chosen?.Picture is not null;
        }
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    protected override void OnClicked(UiEvent happened) => Open();

    protected override void OnSubmitted(UiEvent happened) => Open();

    protected override void OnCancelled(UiEvent happened)
    {
        if (!IsOpen)
            return;
        happened.Take();
        Close();
    }

    private int Clamped(int value) => Math.Clamp(value, 0, Math.Max(0, options.Count - 1));

    private void Choose(int chosen)
    {
        Close();
        Index = chosen;
    }

    private SceneObject MakeList()
    {
        var panel = Rect.AddPanel(ListName, Theme.Card with { Radius = Theme.Radius });
        panel.Object.Add<LayoutItem>().IsIgnored = true;
        panel.Rect.IsLifted = true;
        var scroll = panel.Rect.AddScrollView("Options");
        var buttons = options.Select((option, i) => AddOption(scroll.Content!, option, i)).ToArray();
        for (var i = 0; i < buttons.Length; i++)
            buttons[i].Navigation = new Navigation(
                NavigationMode.Explicit, buttons.ElementAtOrDefault(i - 1), buttons.ElementAtOrDefault(i + 1));
        Place(panel.Rect, scroll.Content!);
        Layout.Rebuild(panel.Rect);
        scroll.Reveal(buttons[Index].Rect);
        Focus.Set(buttons[Index].Object);
        return panel.Object;
    }

    private Button AddOption(UiRect content, DropdownOption option, int number)
    {
        var style = number == Index ? Theme.AccentFill with { Radius = Theme.SmallRadius } : Theme.FlatButton;
        var button = content.AddButton($"Option {number}", "", style);
        button.Object.Require<RowLayout>().Padding = new Edges(12, 8);
        if (option.Picture is { } picture)
        {
            var image = button.Rect.AddImage("Picture", picture);
            image.KeepsAspect = true;
            image.TakesPointer = false;
            image.Rect.AtLeast(24, 20);
        }
        var text = button.Rect.AddLabel(
            "Text", option.Text, number == Index ? Theme.Strong with { Colour = Theme.DarkText } : Theme.Strong);
        text.Truncate = true;
        text.Rect.Growing();
        button.Clicked.Add(() => Choose(number));
        return button;
    }

    // Places the list below the dropdown, or above it if it doesn't fit below and there is more space above.
    private void Place(UiRect panel, UiRect content)
    {
        const float frame = 8;
        Layout.Rebuild(panel);
        var unit = MathF.Max(0.01f, Rect.ScreenArea.Height / MathF.Max(1, Rect.Height));
        var below = Rect.ScreenArea.Y / unit - Gap;
        var above = (Graphics.Window.Height - Rect.ScreenArea.MaxY) / unit - Gap;
        var height = content.Height + frame;
        var opensUp = below < MathF.Min(height, MostHeight) && above > below;
        var room = MathF.Min(MostHeight, MathF.Max(opensUp ? above : below, 60));
        if (height > room)
        {
            // The last visible option is cut in half, to show that there are more.
            var step = content.Height / options.Count;
            height = MathF.Max(1, MathF.Floor((room - frame) / step - 0.5f) + 0.5f) * step + frame / 2;
        }
        panel.AnchorMin = new Vector2(0, opensUp ? 1 : 0);
        panel.AnchorMax = new Vector2(1, opensUp ? 1 : 0);
        panel.OffsetMin = new Vector2(0, opensUp ? Gap : -Gap - height);
        panel.OffsetMax = new Vector2(0, opensUp ? Gap + height : -Gap);
    }
}
