/*
 * Checks how an events channel passes values to its handlers, what an exception in one of them
 * does to the others, how promises are finished, and when subscriptions end. Handlers note their
 * values as text in a list, whose order and length show who was called and how often.
 */
namespace Ironvale.MasterServer.Tests.Core;

public class EventsChannelTests : World
{
    private readonly List<string> calls = [];

    [Fact]
    public void Handlers_get_the_fired_values_and_one_that_throws_stops_no_other()
    {
        var channel = new EventsChannel("test", catchExceptions: true);
        Assert.False(channel.Fire("shot"));
        channel.SubscribeManual("shot", (_, _) => throw new InvalidOperationException("on purpose"));
        channel.SubscribeManual("shot", Record);
        channel.SubscribeManual("shot", Record);
        Assert.True(channel.Fire("shot", 1));
        // Record was subscribed twice and so called twice for the first shot. This removes one of
        // the two, which leaves a single "2 3" for the second.
        channel.Unsubscribe("shot", Record);
        Assert.True(channel.Fire("shot", 2, 3));
        Assert.Equal(["1 ", "1 ", "2 3"], calls);
        // The handler that throws stays subscribed, so each of the two shots logs its exception.
        Assert.Equal(2, Complaints.Count(text => text.Contains("on purpose")));
    }

    [Fact]
    public void A_channel_that_catches_nothing_lets_the_exception_through()
    {
        var channel = new EventsChannel("test", catchExceptions: false);
        channel.SubscribeManual("shot", (_, _) => throw new InvalidOperationException());
        // Subscribed after the one that throws; the empty list shows that the exception ended the
        // firing before its turn.
        channel.SubscribeManual("shot", Record);
        Assert.Throws<InvalidOperationException>(() => channel.Fire("shot"));
        Assert.Empty(calls);
    }

    [Fact]
    public void A_promise_is_kept_once_and_also_told_to_later_subscribers()
    {
        var channel = new EventsChannel("test", true);
        channel.SubscribeManual("ask", (promise, value) => calls.Add($"{((EventsChannel.Promise)promise!).EventId} {value}"));
        channel.FireWithPromise("ask");
        var promise = channel.FireWithPromise("ask", "x");
        promise.Subscribe(done => calls.Add($"got {done.Result}"));
        promise.Finish(5);
        // Only the first result counts: this 6 is ignored, and whoever subscribes afterwards is
        // called at once with 5.
        promise.Finish(6);
        promise.Subscribe(done => calls.Add($"still {done.Result}"));
        Assert.Equal(["0 ", "1 x", "got 5", "still 5"], calls);
    }

    [Fact]
    public void A_subscription_ends_with_the_scene_unless_it_is_managed_by_hand()
    {
        Scenes.Register("Empty", () => new EmptyScene());
        Scenes.Load("Empty");
        GameLoop.Step();
        var channel = new EventsChannel("test", true);
        channel.Subscribe("shot", (_, _) => calls.Add("scene"));
        channel.SubscribeManual("shot", (_, _) => calls.Add("manual"));
        // Loading the same scene again still replaces the running one, which ends the subscription
        // made with Subscribe.
        Scenes.Load("Empty");
        GameLoop.Step();
        channel.Fire("shot");
        Assert.Equal(["manual"], calls);
    }

    private void Record(object? first, object? second) => calls.Add($"{first} {second}");

    private sealed class EmptyScene : Scene
    {
        protected override IEnumerable<float> Build() => [];
    }
}
