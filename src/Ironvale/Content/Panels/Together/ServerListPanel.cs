/*
 * Builds the panel with the list of open games and the template for its rows. Fill makes the list,
 * a message in the same body and the button for a new room, then gives them to
 * UIPlayNetworkServerListPanel together with the row template. BuildRow creates one row with empty
 * texts and puts its controls into a UIRowServerEntry on the row's object.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels.Together;

/// <summary>The list of open games. The behaviour is in <see cref="UIPlayNetworkServerListPanel"/>.</summary>
internal static class ServerListPanel
{
    private const float RowHeight = 72;

    private static readonly Template Row = new("ServerRow", BuildRow);

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_PlayNetworkServerListPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("ServerListPanel.title"), Icons.Menu);
        var list = frame.Body.AddList("Games");
        var message = frame.Body.AddLabel("Message", "", Theme.Heading with { Colour = Theme.SoftText }, Align.Centre);
        var create = frame.AddMainAction("NewRoom", Phrase.Of("ServerListPanel.bb_new"), Icons.Plus);
        var host = create.Object.Add<UISetGameHostOnly>();
        create.Clicked.Add(() => host.SetGameHostOnly(true));
        // The component is created once, while the panel is built; the click just calls its
        // method. Unlike the cards of the network choice, this button does not pass a kind of
        // network itself.
        create.Clicked.Add(create.Object.Add<UIPlayNetworkMsgPlay>().SetReachableNetwork);
        create.Object.Add(new UIGoToPanel { m_ShowPanel = windows.m_PlayNetworkNewRoomPanel });
        // The panel must already have a UISelectOnInput at this point, because it is required here
        // and not added.
        panel.Object.Add(new UIPlayNetworkServerListPanel
        {
            serverListRect = list.Content!,
            serverEntryPrefab = Row,
            m_txtMsg = message,
            m_bb_NewRoom = create,
            m_SelectOnInput = panel.Object.Require<UISelectOnInput>(),
        });
    }

    private static void BuildRow(SceneObject row)
    {
        var rect = row.Add<UiRect>();
        // The height is given as the size, to the list row and as the least height, so all three
        // have to use the same constant.
        rect.Size = new Vector2(400, RowHeight);
        var line = rect.AddListRow("Row", RowHeight);
        rect.AtLeast(0, RowHeight);
        var entry = new UIRowServerEntry { m_ImgScene = line.Rect.AddImage("Map") };
        entry.m_ImgScene.Radius = Theme.SmallRadius;
        entry.m_ImgScene.Rect.AtLeast(104, 58);
        var names = line.Rect.AddColumn("Names", 2);
        names.Rect.Growing();
        entry.m_TextRoom = names.Rect.AddLabel("Room", "", Theme.Heading);
        // Players type the names of rooms, so tags in them are not treated as formatting. Long
        // names are cut off instead of widening the row.
        entry.m_TextRoom.Tags = false;
        entry.m_TextRoom.Truncate = true;
        entry.m_TextMode = names.Rect.AddLabel("Mode", "", Theme.Body);
        entry.m_TextMode.Truncate = true;
        entry.m_ImgPatent = line.Rect.AddImage("Rank");
        entry.m_ImgPatent.KeepsAspect = true;
        entry.m_ImgPatent.Rect.AtLeast(36, 36);
        entry.m_TextPlayer = line.Rect.AddLabel("Players", "", Theme.Strong, Align.Right);
        // The least widths of the rank, the players and the ping keep these columns in line from
        // row to row, even while their texts differ in length.
        entry.m_TextPlayer.Rect.AtLeast(64, 0);
        entry.m_TextPing = line.Rect.AddLabel("Ping", "", Theme.Body, Align.Right);
        entry.m_TextPing.Rect.AtLeast(72, 0);
        entry.m_joinButton = line.AddRowAction("Join", Phrase.Of("PlayNetworkLobbyPlayersPanel.row.bb_join"), Theme.AccentButton);
        row.Add(entry);
    }
}
