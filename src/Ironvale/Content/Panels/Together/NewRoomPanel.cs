/*
 * Builds the panel for a new room and hands its controls to a UIPlayNetworkNewRoom. The frame's
 * stage holds the mode carousel, its card holds the settings, and its actions start the game or
 * invite friends. The component is added to the panel at the end, when its references are set.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Together;

/// <summary>
/// The panel for a new game with friends: the mode on the left, and the room's settings on the right.
/// The behaviour is in <see cref="UIPlayNetworkNewRoom"/>.
/// </summary>
internal static class NewRoomPanel
{
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_PlayNetworkNewRoomPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("MainPanel.bb_friends"), Icons.Users);
        var card = frame.AddCard();
        card.Spacing = 12;
        var modes = frame.Stage.Add("ModeChoice");
        frame.PutMessagesAtTop();
        // The initializer also decides the layout: its lines run from top to bottom, and each
        // AddField or AddToggle appends to the card. Reordering them moves the controls on the
        // screen.
        var room = new UIPlayNetworkNewRoom
        {
            m_title = frame.Title,
            m_UIViewGameMods = modes.AddModeCarousel(),
            m_in_room = AddField(card.Rect, "Room", "NewRoomPanel.room").AddInput("RoomName"),
            m_in_playes = AddField(card.Rect, "MostPlayers", "NewRoomPanel.players").AddDropdown("Players"),
            m_dd_image = AddField(card.Rect, "LowestRank", "NewRoomPanel.rank").AddDropdown("Rank"),
            m_LocalNetwork = card.Rect.AddToggle("LocalNetwork", Phrase.Of("NewRoomPanel.local")),
        };
        room.m_in_room.MaxLength = 24;
        room.m_LocalNetwork.Object.Add(new ToggleHide { m_pressClip = InterfaceSounds.Press });
        room.m_LocalNetwork.Rect.AtLeast(0, 44);
        var about = card.Rect.AddLabel("About", Phrase.Of("NewRoomPanel.about"), Theme.Body with { Size = 15 });
        about.Wrap = true;
        room.m_about = about;
        room.m_bb_NewRoom = frame.AddMainAction("Start", Phrase.Of("MainPanel.bb_play"), Icons.Play);
        room.m_bb_Invite = frame.AddAction("Invite", Phrase.Of("QuickPlayPanel.bb_invite"), Icons.Users);
        // The button exists only if the server list's panel already has content. That panel must
        // therefore be filled before this one, or the way to it is missing here; an empty panel
        // counts like none.
        if (windows.m_PlayNetworkServerListPanel is { Object.Children.Count: > 0 } list)
        {
            room.m_bb_Advanced = frame.AddAction("More", Phrase.Of("QuickPlayPanel.bb_more"), Icons.Menu);
            room.m_bb_Advanced.Object.Add(new UIGoToPanel { m_ShowPanel = list });
        }
        panel.Object.Add(room);
    }

    /// <summary>Adds a heading and returns the place for the control below it.</summary>
    private static UiRect AddField(UiRect card, string name, string text)
    {
        // The column is returned with the heading already in it, so whatever the caller adds next
        // lands below the heading, 6 units away.
        var field = card.AddColumn(name, 6);
        field.Rect.AddLabel("Text", Phrase.Of(text), Theme.Strong with { Colour = Theme.SoftText });
        return field.Rect;
    }
}
