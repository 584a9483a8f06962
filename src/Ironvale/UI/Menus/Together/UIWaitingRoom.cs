/*
 * Keeps rows in step with a meeting: one for each member who is here, one for each awaited name.
 * Open hands over the rooms and asks for an answer; while enabled, the panel rebuilds its rows on
 * each Changed event. An answer of false gives the rooms up.
 */
using Ironvale.Engine.UI;
using Ironvale.Online.GamesRooms;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Shows who has come to the room and who is still awaited. Whoever goes back leaves the room.</summary>
public sealed class UIWaitingRoom : UIAnswer<bool>
{
    private MeetingRooms? m_rooms;

    public UiRect m_Rows { get; set; } = null!;

    public Template m_RowPrefab { get; set; } = null!;

    public static void Open(MeetingRooms rooms)
    {
        var panel = WindowsManager.Instance?.m_WaitingRoomPanel;
        // Set before Ask, because OnEnabled and Refresh rely on m_rooms not being null.
        panel?.Object.Require<UIWaitingRoom>().m_rooms = rooms;
        Ask(panel, isComplete =>
        {
            if (!isComplete)
                rooms.GiveUp();
        });
    }

    protected override void OnEnabled()
    {
        m_rooms!.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        m_rooms!.Changed -= Refresh;
        base.OnDisabled();
    }

    private void Refresh()
    {
        var meeting = m_rooms!.Meeting;
        // A meeting without members also answers true, so the callback in Open doesn't call
        // GiveUp.
        if (meeting.IsComplete || meeting.Members.Count == 0)
        {
            Answer(true);
            return;
        }
        // Copied first, so that destroying rows can't disturb the collection being walked.
        foreach (var old in m_Rows.Object.Children.ToArray())
            old.Destroy();
        foreach (var member in meeting.Members)
            AddRow(member.Name ?? "", isHere: true);
        foreach (var name in meeting.Awaited)
            AddRow(name, isHere: false);
    }

    private void AddRow(string name, bool isHere) =>
        m_RowPrefab.Make(m_Rows.Object).Require<UIRowGuest>().Show(name, isHere);
}
