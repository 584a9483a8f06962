/*
 * Posts events through the static methods of the event bus, which need a TimeEventManager in the
 * scene to work. Delivery is immediate, so a test can read what was heard right after a post.
 * Listeners write into one list, whose order shows the order of the calls.
 */
namespace Ironvale.Tests.Events;

public class EventBusTests : GameTest
{
    private readonly List<string> heard = [];

    [Fact]
    public void Listeners_are_called_at_once_in_their_order_and_as_often_as_they_were_added()
    {
        new SceneObject("bus").Add<TimeEventManager>();
        TimeEventManager.addListener("EVT.GAME_END", Hear);
        TimeEventManager.addListener("EVT.GAME_END", payload => heard.Add($"second {payload}"));
        TimeEventManager.addListener("EVT.GAME_END", Hear);
        TimeEventManager.PostNotification("EVT.GAME_END", 7);
        Assert.Equal(["7", "second 7", "7"], heard);

        heard.Clear();
        // One call takes away one of the two registrations, and it is the later one: the remaining
        // Hear still comes before the second listener.
        TimeEventManager.RemoveListener("EVT.GAME_END", Hear);
        TimeEventManager.PostNotification("EVT.GAME_END", 8);
        // Names are compared with their case, so the 9 reaches nobody.
        TimeEventManager.PostNotification("EVT.game_end", 9);
        Assert.Equal(["8", "second 8"], heard);
    }

    [Fact]
    public void A_failing_listener_ends_its_post_and_no_other_part_of_the_game_notices()
    {
        new SceneObject("bus").Add<TimeEventManager>();
        TimeEventManager.addListener("EVT.TRY_START", Hear);
        TimeEventManager.addListener("EVT.TRY_START", _ => throw new InvalidOperationException("no lobby"));
        TimeEventManager.addListener("EVT.TRY_START", Hear);
        // The exception stops at the bus. The third listener misses both posts, but the caller
        // goes on and the second post starts again with the first listener.
        TimeEventManager.PostNotification("EVT.TRY_START", "a");
        TimeEventManager.PostNotification("EVT.TRY_START", "b");
        Assert.Equal(["a", "b"], heard);
        Assert.Equal(2, Complaints.Count(line => line.Contains("no lobby")));
    }

    [Fact]
    public void Without_a_bus_events_are_neither_delivered_nor_kept()
    {
        TimeEventManager.addListener("EVT.GAME_END", Hear);
        Assert.Equal(["TimeEventManager, Instance not initialized"], Complaints);
        TimeEventManager.ScheduleEvent("EVT.GAME_END", 1);
        TimeEventManager.PostNotification("EVT.GAME_END");
        Assert.False(TimeEventManager.ExistsScheduleEvent("EVT.GAME_END") || TimeEventManager.isInit);
        // An unknown event gives an entry without a name, not an exception.
        Assert.Null(TimeEventManager.GetScheduleEvent("EVT.GAME_END").Event);
        Assert.Empty(heard);
    }

    private void Hear(object? payload) => heard.Add($"{payload}");
}
