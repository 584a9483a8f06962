/*
 * Fills four dialogs of two kinds. Sign-in and invitation are forms whose button calls the
 * behaviour, while the waiting room and the inbox are cards with a list, built by AddList and
 * AddClose. Each Fill method takes its empty screen from WindowsManager and adds a behaviour
 * object that receives the widgets. The lists start empty, and their behaviour gets the column
 * together with the template for its rows.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Together;

/// <summary>The dialogs of players who sign in and meet for a game. Each has its behaviour in the class that it creates.</summary>
internal static class MeetingPanels
{
    /// <summary>
    /// The lambdas are static, so they can't capture anything, and every row gets widgets of its
    /// own.
    /// </summary>
    private static readonly Template Guest = new("Guest", static row =>
    {
        var line = row.Add<UiRect>().AtLeast(0, ListRow.Height).AddListRow("Row");
        // The initialiser runs from top to bottom, which also sets the order in the line: the
        // icon, then the name.
        row.Add(new UIRowGuest { m_Icon = AddIcon(line), m_Name = AddName(line) });
    });

    private static readonly Template Invitation = new("Invitation", static row =>
    {
        var line = row.Add<UiRect>().AtLeast(0, ListRow.Height).AddListRow("Row");
        // An icon is a label, so replacing its text changes the picture from the user to the bell.
        AddIcon(line).Text = Icons.Bell;
        // The name is added first and grows, which pushes the two buttons to the right end.
        row.Add(new UIRowInvitation
        {
            m_Name = AddName(line),
            m_Join = line.AddRowAction("Join", Phrase.Of("PlayNetworkLobbyPlayersPanel.row.bb_join"), Theme.AccentButton),
            m_Reject = line.AddRowAction("Reject", Phrase.Of("PlayNetworkLobbyPlayersPanel.row.bb_Reject"), Theme.SteelButton),
        });
    });

    public static void FillSignIn(WindowsManager windows)
    {
        var panel = windows.m_SignInPanel!;
        var form = Form.Add(panel, windows, Phrase.Of("UserPanel.bb_login"), Phrase.Of("UserPanel.bb_login"));
        var name = form.AddField("Name", Phrase.Of("SignIn.name"));
        var password = form.AddField("Password", Phrase.Of("SignIn.password"));
        password.IsSecret = true;
        // Add returns the new UISignIn, so the last Enter is its method, while form.Enter is the
        // button that calls it.
        form.Enter.Clicked.Add(panel.Object.Add(new UISignIn
        {
            m_About = form.About,
            m_Name = name,
            m_Password = password,
            m_Problem = form.Problem,
            m_Enter = form.Enter,
        }).Enter);
        panel.SuggestsAnswer(name);
    }

    public static void FillInvite(WindowsManager windows)
    {
        var panel = windows.m_InvitePanel!;
        var form = Form.Add(panel, windows, Phrase.Of("QuickPlayPanel.bb_invite"), Phrase.Of("QuickPlayPanel.bb_invite"));
        var names = form.AddField("Names", Phrase.Of("Meeting.names"));
        // The limit applies to the whole text of the field, not to each name.
        names.MaxLength = 200;
        form.Enter.Clicked.Add(panel.Object.Add(new UIInvitePlayers
        {
            m_About = form.About,
            m_Names = names,
            m_Problem = form.Problem,
            m_Enter = form.Enter,
        }).Invite);
        panel.SuggestsAnswer(names);
    }

    public static void FillWaitingRoom(WindowsManager windows)
    {
        var panel = windows.m_WaitingRoomPanel!;
        var (card, rows) = AddList(panel, Phrase.Of("Meeting.title"));
        panel.Object.Add(new UIWaitingRoom { m_Rows = rows, m_RowPrefab = Guest });
        // Called after AddList, because the card is a column and the button belongs below the
        // rows.
        AddClose(panel, card, windows, "Geral.Cancel");
    }

    public static void FillInbox(WindowsManager windows)
    {
        var panel = windows.m_InboxPanel!;
        var (card, rows) = AddList(panel, Phrase.Of("Meeting.inbox"));
        var nothing = card.AddLabel("Nothing", Phrase.Of("Meeting.nothing"), Theme.Body, Align.Centre);
        // AddClose runs inside the initialiser, after the label for an empty inbox was added, so
        // the button ends up below that label. Unlike the waiting room, the inbox keeps its
        // button.
        panel.Object.Add(new UIInbox
        {
            m_Rows = rows,
            m_RowPrefab = Invitation,
            m_Nothing = nothing,
            m_Close = AddClose(panel, card, windows, "Gegal.Close"),
        });
    }

    /// <summary>
    /// The card is returned along with the rows, so that the caller can add more below them.
    /// </summary>
    private static (UiRect Card, UiRect Rows) AddList(UiRect panel, Phrase title)
    {
        panel.AddDim();
        var card = panel.AddDialog("Card", 560).Rect;
        card.AddLabel("Title", title, Theme.Title, Align.Centre);
        return (card, card.AddColumn("Rows", Theme.SmallGap).Rect);
    }

    private static Button AddClose(UiRect panel, UiRect card, WindowsManager windows, string text)
    {
        var close = card.AddMenuButton("Close", Phrase.Of(text), Theme.SteelButton);
        close.Rect.AtLeast(0, 52);
        // Closing takes the same path as the back button, so the dialog needs no code of its own
        // to leave.
        close.Clicked.Add(windows.PressBackButton);
        // The rows don't exist yet when the dialog is built, so the suggested answer is this
        // button.
        panel.SuggestsAnswer(close);
        return close;
    }

    private static Label AddIcon(RowLayout line)
    {
        var icon = line.Rect.AddIcon("Icon", Icons.User, 20, Theme.Accent);
        // The fixed least width lets the names of all rows start at the same place, however wide
        // an icon is.
        icon.Rect.AtLeast(36, 0);
        return icon;
    }

    /// <summary>Adds the name of another player, who may have chosen anything.</summary>
    private static Label AddName(RowLayout line)
    {
        var name = line.Rect.AddLabel("Name", "", Theme.Heading);
        // Without this, a name with tags in it could change how the row looks.
        name.Tags = false;
        name.Truncate = true;
        // The name takes the free width of the line, and a name that is too long is cut off
        // instead of pushing the buttons out.
        name.Rect.Growing();
        return name;
    }
}
