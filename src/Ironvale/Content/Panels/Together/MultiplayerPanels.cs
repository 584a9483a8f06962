using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Together;

/// <summary>
/// Panels with large cards side by side: one to join or create a game with other players, and one to choose whether a new game
/// runs on the internet or on the local network.
/// </summary>
internal static class MultiplayerPanels
{
    private const float CardHeight = 300;

    public static void FillMenu(WindowsManager windows)
    {
        var panel = windows.m_PlayNetworkPanel!;
        var row = AddCards(panel, "MultiplayerPanel.title", out var frame);
        var service = AddChoice(row, "GamesService", Icons.Users, "MultiplayerPanel.service");
        var games = AddChoice(row, "OpenGames", Icons.Menu, "MultiplayerPanel.list");
        games.Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PlayNetworkServerListPanel });
        var menu = panel.Object.Add(new UIPlayNetwork { bb_ClickQuickGame = service, st_SecondSelectedButton = games });
        service.Clicked.Add(menu.OnClickQuickGame);
        AddChoice(row, "NewGame", Icons.Plus, "MultiplayerPanel.new")
            .Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PlayNetworkMsgPlayPanel });
        panel.FocusesFirst(service);
        var invitation = frame.AddAction("Invitation", Phrase.Of("Geral.TitleNewInvitation"), Icons.Bell);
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

    private static Button AddNetwork(UiRect row, string name, string icon, string text, bool isInternet, WindowsManager windows)
    {
        var button = AddChoice(row, name, icon, text);
        var game = button.Object.Add<UIPlayNetworkMsgPlay>();
        var host = button.Object.Add<UISetGameHostOnly>();
        button.Clicked.Add(() => game.SetGameNetworkType(isInternet));
        button.Clicked.Add(() => host.SetGameHostOnly(true));
        button.Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PlayNetworkNewRoomPanel });
        return button;
    }

    private static UiRect AddCards(UiRect panel, string title, out MenuFrame frame)
    {
        frame = new MenuFrame(panel, Phrase.Of(title), Icons.Globe);
        var row = frame.Body.AddRow("Choices", Theme.Margin);
        row.Rect.AnchorMin = new Vector2(0, 0.5f);
        row.Rect.AnchorMax = new Vector2(1, 0.5f);
        row.Rect.OffsetMin = new Vector2(0, -CardHeight / 2);
        row.Rect.OffsetMax = new Vector2(0, CardHeight / 2);
        return row.Rect;
    }

    /// <summary>Adds a card with an icon, a name and a sentence.</summary>
    private static Button AddChoice(UiRect row, string name, string icon, string text)
    {
        var button = row.AddMenuButton(name, "", Theme.Card);
        button.Rect.AtLeast(200, CardHeight).Growing();
        var column = button.Rect.AddColumn("Content", Theme.Gap, Theme.Margin);
        column.Align = Align.Centre;
        column.Rect.Growing();
        column.Rect.AddIcon("Icon", icon, 64, Theme.Accent).Rect.AtLeast(0, 90);
        column.Rect.AddLabel("Name", Phrase.Of(text), Theme.Title with { Size = 24 }, Align.Centre).Wrap = true;
        column.Rect.AddLabel("About", Phrase.Of(text + "_about"), Theme.Body, Align.Centre).Wrap = true;
        return button;
    }
}
