/*
 * Checks that a Signal calls its listeners in the order in which they were added, and that
 * removing, clearing or throwing affects no other listener.
 */
namespace Ironvale.Engine.Tests.Objects;

public class SignalTests : World
{
    [Fact]
    public void Each_listener_leaves_alone_and_a_cleared_signal_has_none()
    {
        var heard = "";
        var signal = new Signal();
        Action[] listeners = [() => heard += "a", () => heard += "b", () => heard += "c"];
        foreach (var listener in listeners)
            signal.Add(listener);
        signal.Remove(listeners[1]);
        // The second removal finds nothing and must do no harm. The first Raise then adds "ac" and
        // the second, without the first listener, adds "c".
        signal.Remove(listeners[1]);
        signal.Raise();
        signal.Remove(listeners[0]);
        signal.Raise();
        Assert.Equal("acc", heard);
        signal.Clear();
        signal.Raise();
        Assert.Equal("acc", heard);
    }

    [Fact]
    public void A_listener_that_throws_or_leaves_while_it_is_called_keeps_it_from_no_other()
    {
        var heard = 0;
        var signal = new Signal();
        signal.Add(() => throw new InvalidOperationException("on purpose"));
        signal.Add(Once);
        signal.Add(() => heard += 10);
        signal.Raise();
        signal.Raise();
        // The first Raise adds 1 and 10, the second only 10, as Once has removed itself. The
        // listener that throws is logged both times.
        Assert.Equal(21, heard);
        Assert.Equal(2, Complaints.Count(static text => text.Contains("on purpose")));

        void Once()
        {
            heard++;
            signal.Remove(Once);
        }
    }
}
