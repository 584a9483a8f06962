/*
 * Checks that peers keep separate worlds, that plain values can cross between a test and a peer,
 * and that misuse gives a helpful message. The tests run lambdas on a peer with Do and Get;
 * variables that a lambda captures are carried in, and assigned ones come back. Errors reach the
 * test as a PeerException, whose text Message returns.
 */
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests the library that runs several machines in one test.</summary>
public class PeerTests : PeerWorld
{
    /// <summary>
    /// Has to stay an instance field: a lambda that reads it captures the test object, which is the
    /// mistake that Mistakes_say_what_to_do provokes.
    /// </summary>
    private readonly int notStatic = 1;

    // The test process has a world of its own, which may still hold objects of the previous test.
    public PeerTests() => GameLoop.Begin();

    private enum Mood { Calm, Cross }

    private sealed record Report(string Name, Mood Mood, Vector3[] Places);

    [Fact]
    public void Each_peer_has_a_world_of_its_own_and_values_travel_in_and_out()
    {
        var alice = Add("alice");
        var bob = Add("bob");
        var wanted = new Report("only alice's", Mood.Cross, [Vector3.One]);
        var made = 0;
        alice.Do(() =>
        {
            // Assigned on alice's side; the check for a value other than 0 below proves that it
            // came back.
            made = new SceneObject(wanted.Name).Id;
            Assert.Equal(Mood.Cross, wanted.Mood);
        });
        StepFor(1);

        Assert.NotEqual(0, made);
        Assert.Equal([true, false], new[] { alice, bob }.Select(peer => peer.Get(() => Scenes.Find("/only alice's").IsAlive())));
        Assert.Null(Scenes.Find("/only alice's"));
        // Bob ran nothing, yet his clock moved on by the second that the test stepped.
        Assert.Equal(1, bob.Get(() => Clock.GameTime), 6);
        // Compares the arrays, because equality of records would compare the array references and
        // not their elements.
        Assert.Equal(wanted.Places, alice.Get(() => new Report("", Mood.Calm, wanted.Places)).Places);
    }

    [Fact]
    public void Mistakes_say_what_to_do()
    {
        var alice = Add("alice");
        var world = new SceneObject("here");
        Assert.Contains("make the methods and fields that it needs static", Message(() => alice.Get(() => notStatic)));
        Assert.Contains("The variable world is a SceneObject", Message(() => alice.Get(() => world.Name)));
        Assert.Contains("A SceneObject can't leave", Message(() => alice.Get(() => new SceneObject("there"))));
        Assert.StartsWith("alice: Assert.Equal() Failure", Message(() => alice.Do(() => Assert.Equal(1, 2))));
        // Adding the component succeeds. It throws in its first frame, so the error comes out of
        // Step.
        alice.Do(() => new SceneObject("bad").Add<Throws>());
        Assert.StartsWith("alice logged an exception: Throws of bad", Message(Step));
    }

    private static string Message(Action action) => Assert.Throws<PeerException>(action).Message;

    /// <summary>
    /// Takes the lambdas that return a value, such as those with Get; those with Do fit only the
    /// overload above.
    /// </summary>
    private static string Message(Func<object> action) => Assert.Throws<PeerException>(action).Message;

    private sealed class Throws : Component
    {
        protected internal override void OnFrame() => throw new InvalidOperationException("on purpose");
    }
}
