using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Parts;

/// <summary>
/// The layout that most menus share: a title in the top bar, an area for the main content (the stage) on the left, a card with
/// facts on the right, and below them a row of buttons that ends with the main one. The back button at the lower left isn't part
/// of it.
/// </summary>
internal sealed class MenuFrame
{
    /// <summary>The distance of the frame from the left and right edges of the screen.</summary>
    public const float Side = 56;

    private const float BodyTop = 88;
    private const float BodyBottom = 120;
    private const float CardWidth = 372;

    /// <summary>The width that the card takes from the stage.</summary>
    public const float CardRoom = CardWidth + Theme.Margin;

    private const float ActionsBottom = 40;

    // Room for three lines.
    private const float ActionTextHeight = 68;
    private const float MainTextSize = 24;

    // How far messages are moved up from a place above the screen, in canvas units. The number is negative, so they move down
    // into the top bar.
    private const float MessageLift = -126;

    // The width that the coins, the rank and the account have at the right end of the top bar.
    private const float CoinsRoom = 350;

    private readonly UiRect panel;
    private readonly RowLayout actions;

    /// <param name="panel">The screen.</param>
    /// <param name="title">The title in the top bar.</param>
    /// <param name="icon">The title's icon, one of <see cref="Icons"/>.</param>
    /// <param name="content">The part of the screen that holds the frame, or null for the screen itself.</param>
    public MenuFrame(UiRect panel, Phrase title, string icon, UiRect? content = null)
    {
        this.panel = panel;
        content ??= panel;
        Head = content.AddRow("Title", 16);
        Head.FitsWidth = true;
        Head.Rect.At(Align.TopLeft, Side, 10, 400, 44);
        Head.Rect.AddIcon("Icon", icon, 24, Theme.Accent);
        Title = Head.Rect.AddLabel("Text", title, Theme.Title);
        Body = content.Add("Body").Fill(new Edges(Side, BodyTop, Side, BodyBottom));
        Body.Object.Add<Entrance>().From = new Vector2(0, -14);
        Stage = Body.Add("Stage");
        Stage.Object.Add<ToastPlace>();
        actions = content.AddRow("Actions", Theme.Gap);
        actions.FitsWidth = true;
        actions.Stretches = false;
        actions.Align = Align.BottomRight;
        actions.Rect.At(Align.BottomRight, Side, ActionsBottom, 260, 60);
    }

    /// <summary>The row with the icon and the title.</summary>
    public RowLayout Head { get; }

    public Label Title { get; }

    /// <summary>
    /// The area between the top bar and the buttons. Things that need its full width go here instead of onto the stage.
    /// </summary>
    public UiRect Body { get; }

    /// <summary>The area for the menu's main content. It becomes narrower when a card is added.</summary>
    public UiRect Stage { get; }

    /// <summary>Adds the card, a column for facts. It is as high as the body unless a height is given.</summary>
    public ColumnLayout AddCard(float height = 0)
    {
        var card = Body.AddColumn("Card", Theme.Gap, Theme.Margin);
        card.Object.Add<Panel>().Style = Theme.Card;
        card.Rect.AnchorMin = height > 0 ? Vector2.One : new Vector2(1, 0);
        card.Rect.AnchorMax = Vector2.One;
        card.Rect.OffsetMin = new Vector2(-CardWidth, -height);
        card.Rect.OffsetMax = Vector2.Zero;
        Stage.Fill(new Edges(0, 0, CardRoom, 0));
        return card;
    }

    /// <summary>Adds the main button. It has the focus when the panel opens, unless the panel chooses another one.</summary>
    public Button AddMainAction(string name, Phrase text, string icon = "")
    {
        var button = AddAction(row => MakeMain(row, name, text, icon));
        panel.FocusesFirst(button);
        return button;
    }

    /// <summary>Makes a button that looks like a panel's main button.</summary>
    public static Button MakeMain(UiRect parent, string name, Phrase text, string icon = "")
    {
        var button = parent.AddMenuButton(name, text, Theme.AccentButton, icon, PadControl.Action3);
        button.Rect.AtLeast(260, 60);
        button.Object.Require<Panel>().Style = Theme.AccentButton with { Radius = Theme.LargeRadius };
        foreach (var label in button.Object.GetAllInTree<Label>(includeInactive: true))
            label.Size = MainTextSize;
        return button;
    }

    /// <summary>Adds another button to the left of all others.</summary>
    public Button AddAction(string name, Phrase text, string icon = "", PadControl shortcut = PadControl.None) =>
        AddAction(row => Make(row, name, text, icon, shortcut));

    /// <param name="make">Makes the button in the row of buttons.</param>
    public Button AddAction(Func<UiRect, Button> make)
    {
        var button = make(actions.Rect);
        // Each new button goes to the left end, so the first one stays at the right end.
        button.Object.SiblingIndex = 0;
        return button;
    }

    /// <summary>Makes a button that looks like a panel's other buttons.</summary>
    public static Button Make(UiRect parent, string name, Phrase text, string icon, PadControl shortcut)
    {
        var button = parent.AddMenuButton(name, text, Theme.SteelButton, icon, shortcut);
        button.Rect.AtLeast(150, 52);
        return button;
    }

    /// <summary>Makes the buttons of a panel that opens over a battle ignore the presses that are meant for the battle.</summary>
    public void ProtectFromStrayPresses() =>
        panel.Object.Add(new UIStrayPresses { m_Buttons = actions.Object.Add<UiGroup>() });

    /// <summary>
    /// Adds a text to the left of all buttons, in the width that they leave. Call this after all buttons were added.
    /// </summary>
    /// <param name="name">The name of the label.</param>
    /// <param name="backRoom">The width at the left edge of the screen that stays free for the back button.</param>
    public Label AddActionText(string name, float backRoom)
    {
        var text = actions.Rect.AddLabel(name, "", Theme.Body);
        text.Wrap = true;
        text.Rect.AtLeast(0, ActionTextHeight).Growing();
        text.Object.SiblingIndex = 0;
        actions.FitsWidth = false;
        actions.Rect.AnchorMin = Vector2.Zero;
        actions.Rect.AnchorMax = Vector2.UnitX;
        actions.Rect.OffsetMin = new Vector2(backRoom, ActionsBottom);
        actions.Rect.OffsetMax = new Vector2(-Side, ActionsBottom + ActionTextHeight);
        return text;
    }

    /// <summary>
    /// Shows short messages in the top bar, between the title and the coins. Use this if the row of buttons has no room for them.
    /// </summary>
    public void PutMessagesAtTop()
    {
        var gap = Head.Rect.Object.Parent!.Require<UiRect>().Add("Messages").Fill(new Edges(0, 0, CoinsRoom, 0));
        Head.Rect.SizeChanged.Add(() => gap.OffsetMin = new Vector2(Side + Head.Rect.Width, 0));
        var messages = Stage.Object.Require<ToastPlace>();
        messages.m_Gap = gap;
        messages.m_Lift = MessageLift;
    }
}
