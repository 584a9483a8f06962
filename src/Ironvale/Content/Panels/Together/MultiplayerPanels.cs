/*
 * Fills two panels that WindowsManager already holds with rows of large cards. AddCards makes the
 * frame and the row, and AddChoice makes a card, with a picture if there is one and with a large
 * icon otherwise. In the menu, one card starts a quick game, one leads to the list of open games
 * and one to the network choice. There, both cards store the kind of network and the host setting
 * and lead on to the panel for a new room.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Together;

/// <summary>
/// Panels with large cards side by side: one to join or create a game with other players, and one to choose whether a new game
/// runs on the internet or on the local network.
/// </summary>
internal static class MultiplayerPanels
{
    /// <summary>
    /// The row and the least height of its cards both use this value, so the cards fit the row
    /// exactly.
    /// </summary>
    private const float CardHeight = 330;

    public static void FillMenu(WindowsManager windows)
    {
        var panel = windows.m_PlayNetworkPanel!;
        var row = AddCards(panel, "MultiplayerPanel.title", out var frame);
        // This is null without game settings, without a mode of that id or without a picture for
        // it. The card then falls back to its large icon.
        var meeting = GameSettings.Instance?.modeList.modes.Find(static mode => mode.Id == "FreeForAll")?.texture;
        var service = AddChoice(row, "GamesService", Icons.Users, "MultiplayerPanel.service", meeting);
        var games = AddChoice(row, "OpenGames", Icons.Menu, "MultiplayerPanel.list", PictureOf("LanternBay"));
        // The target panel is read here and not at the click, so WindowsManager must have it
        // before this method runs. The same holds for the other UIGoToPanel components.
        games.Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PlayNetworkServerListPanel });
        // UIPlayNetwork needs two of the cards, so it is made after them, and the click handler is
        // attached once it exists.
        var menu = panel.Object.Add(new UIPlayNetwork { bb_ClickQuickGame = service, st_SecondSelectedButton = games });
        service.Clicked.Add(menu.OnClickQuickGame);
        AddChoice(row, "NewGame", Icons.Plus, "MultiplayerPanel.new", PictureOf("CopperGulch"))
            .Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PlayNetworkMsgPlayPanel });
        panel.FocusesFirst(service);
        var invitation = frame.AddAction("Invitation", Phrase.Of("Geral.TitleNewInvitation"), Icons.Bell);
        // The icon is looked up by its name in the button that AddAction has made, and it must
        // have a Graphic, which UIInviteClick keeps beside the button.
        var invitations = panel.Object.Add(new UIInviteClick
        {
            m_bb_invitation = invitation,
            m_IconInvite = invitation.Object.Find("Icon")!.Require<Graphic>(),
        });
        invitation.Clicked.Add(invitations.OnClickInvitation);
    }

    public static void FillNetworkChoice(WindowsManager windows)
    {
        var panel = windows.m_PlayNetworkMsgPlayPanel!;
        var row = AddCards(panel, "NetworkPanel.title", out _);
        var internet = AddNetwork(row, "Internet", Icons.Globe, "NetworkPanel.internet", isInternet: true, windows);
        AddNetwork(row, "LocalNetwork", Icons.Network, "NetworkPanel.local", isInternet: false, windows);
        panel.FocusesFirst(internet);
    }

    /// <summary>
    /// Makes a card whose click sets the network type and marks the game as hosted. Both components
    /// sit on the card's own button, and the handler captures isInternet, so the two cards do not
    /// share state.
    /// </summary>
    private static Button AddNetwork(UiRect row, string name, string icon, string text, bool isInternet, WindowsManager windows)
    {
        var button = AddChoice(row, name, icon, text);
        var game = button.Object.Add<UIPlayNetworkMsgPlay>();
        var host = button.Object.Add<UISetGameHostOnly>();
        button.Clicked.Add(() => game.SetGameNetworkType(isInternet));
        button.Clicked.Add(() => host.SetGameHostOnly(true));
        // The handlers that store the choice are registered before this component, which leads to
        // the next panel, is added.
        button.Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PlayNetworkNewRoomPanel });
        return button;
    }

    private static UiRect AddCards(UiRect panel, string title, out MenuFrame frame)
    {
        frame = new MenuFrame(panel, Phrase.Of(title), Icons.Globe);
        var row = frame.Body.AddRow("Choices", Theme.Margin);
        // Both anchors lie at half the height of the body, so the offsets alone give the row its
        // height: from -165 to 165, which is 330, centred at any height of the body. The width
        // follows the body.
        row.Rect.AnchorMin = new Vector2(0, 0.5f);
        row.Rect.AnchorMax = new Vector2(1, 0.5f);
        row.Rect.OffsetMin = new Vector2(0, -CardHeight / 2);
        row.Rect.OffsetMax = new Vector2(0, CardHeight / 2);
        return row.Rect;
    }

    /// <summary>
    /// Gives null if there are no settings, no map with this scene or no picture, and AddChoice
    /// accepts that.
    /// </summary>
    private static Texture? PictureOf(string map) => GameSettings.Instance?.multiPlayerMapList.FindByScene(map)?.texture;

    /// <summary>Adds a card with an icon, which can lie on a picture, a name and a sentence.</summary>
    private static Button AddChoice(UiRect row, string name, string icon, string text, Texture? picture = null)
    {
        // The button's own text stays empty, because the name and the sentence are separate labels
        // in the column below.
        var button = row.AddMenuButton(name, "", Theme.Card);
        button.Rect.AtLeast(200, CardHeight).Growing();
        var column = button.Rect.AddColumn("Content", Theme.Gap);
        // Below pictures, the names of all cards are at the same height.
        column.Align = picture is null ? Align.Centre : Align.Top;
        column.Padding = picture is null ? Theme.Margin : new Edges(0, 10);
        column.Rect.Growing();
        if (picture is null)
            column.Rect.AddIcon("Icon", icon, 64, Theme.Accent).Rect.AtLeast(0, 90);
        else
            AddPicture(column.Rect, picture, icon);
        column.Rect.AddLabel("Name", Phrase.Of(text), Theme.Title with { Size = 24 }, Align.Centre).Wrap = true;
        // The sentence's key comes from the name's key: "MultiplayerPanel.list" leads to
        // "MultiplayerPanel.list_about". A new card therefore needs both texts.
        column.Rect.AddLabel("About", Phrase.Of(text + "_about"), Theme.Body, Align.Centre).Wrap = true;
        return button;
    }

    private static void AddPicture(UiRect column, Texture texture, string icon)
    {
        var picture = column.AddImage("Picture");
        picture.Texture = texture;
        picture.IsCropped = true;
        picture.Radius = Theme.SmallRadius;
        picture.TakesPointer = false;
        // Of the card's 330 units, at least 190 go to the picture; the name and the sentence share
        // the rest.
        picture.Rect.AtLeast(0, 190);
        var badge = picture.Rect.AddPanel("Badge", Theme.Glass);
        // Picture and badge let the pointer through, so that a click on them reaches the card's
        // button.
        badge.TakesPointer = false;
        badge.Rect.At(Align.BottomLeft, 10, 10, 52, 52).AddIcon("Icon", icon, 26, Theme.Accent).Rect.Fill();
    }
}
