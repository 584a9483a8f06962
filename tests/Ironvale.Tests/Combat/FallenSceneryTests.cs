/*
 * Runs a server and clients as separate peers in one test and compares which fences stand on each.
 * Serve and Join start a peer and then build the same scenery locally, so a peer begins with both
 * fences upright and learns of falls through the spawned Watch. Peers are reached through Do and
 * Get, and nothing passes between them until StepFor runs. Fences are addressed by number, 0 at x
 * = 0 and 1 at x = 10.
 */
using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat;

/// <summary>The server and each client have their own copies of two fences, and the server decides which of them stand.</summary>
public class FallenSceneryTests : PeerWorld
{
    private static readonly Template Watch = new("watch over scenery", static watch =>
    {
        watch.Add<NetObject>();
        watch.Add<FallenScenery>();
    });

    [Fact]
    public void A_fence_that_fell_on_the_server_lies_at_the_same_place_on_clients_also_on_those_that_join_later()
    {
        var server = Add("server");
        var alice = Add("alice");
        var bob = Add("bob");
        server.Do(static () => Serve());
        alice.Do(static () => Join());
        StepFor(2);
        server.Do(static () => Topple(0));
        StepFor(6);
        // Bob builds his fences upright long after the fall, so he can only know of it from what
        // the server tells those who join.
        bob.Do(static () => Join());
        StepFor(2);
        var place = server.Get(static () => PlaceOf(0));
        Assert.Equal((false, true), (server.Get(static () => Stands(0)), server.Get(static () => Stands(1))));
        foreach (var client in (Peer[])[alice, bob])
        {
            Assert.Equal((false, true), (client.Get(static () => Stands(0)), client.Get(static () => Stands(1))));
            Assert.Equal(place, client.Get(static () => PlaceOf(0)));
        }
    }

    /// <summary>
    /// Only Alice topples the fence, so it still stands on the server. The check after 0.8 seconds
    /// makes sure that it did fall before the 8 seconds in which it may be put up again.
    /// </summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_fence_that_fell_only_here_stands_up_again_while_the_player_does_not_see_it(bool isSeen, bool standsUp)
    {
        var server = Add("server");
        var alice = Add("alice");
        server.Do(static () => Serve());
        alice.Do(static () => Join());
        if (isSeen)
            alice.Do(static () => Look());
        StepFor(2);
        alice.Do(static () => Topple(1));
        StepFor(0.8);
        Assert.False(alice.Get(static () => Stands(1)));
        StepFor(8);
        Assert.Equal(standsUp, alice.Get(static () => Stands(1)));
    }

    private static void Serve()
    {
        Skirmish.Match.Serve();
        Build();
        SmallMatch.Spawn(Watch, default);
    }

    private static void Join()
    {
        Skirmish.Match.Join();
        Build();
        // A client needs the template registered to make its own copy of the Watch that the server
        // spawns.
        RegisterPoolNetwork.RegisterPrefab(Watch);
    }

    private static void Build()
    {
        new SceneObject("ground") { Position = -Vector3.UnitY }.Add(new BoxCollider { Size = new Vector3(80, 2, 80) });
        // The order of the positions gives the fences their numbers, so it has to be the same on
        // server and clients. Ten metres between them keep a falling fence of 2 metres away from
        // the other.
        foreach (var x in (int[])[0, 10])
            new LooseProp([], new Vector3(0.3f, 2, 3), 20, Substance.Wood)
                .Place(new Vector3(x, 0, 0), Quaternion.Identity, look: null);
    }

    /// <summary>
    /// Looks straight down from 30 metres, with the fence at x = 10 in view.
    /// </summary>
    private static void Look() =>
        new SceneObject("camera") { Position = new Vector3(0, 30, 0), Rotation = Rotations.FromEuler(90, 0, 0) }
            .Add(new Camera { HalfHeight = 20 });

    /// <summary>
    /// Includes inactive ones so that a hidden fence doesn't shift the number of the other.
    /// </summary>
    private static ImpactedEfect Fence(int number) => Scenes.FindAll<ImpactedEfect>(includeInactive: true)[number];

    private static void Topple(int number) => Fence(number).Topple(Vector3.UnitX);

    private static bool Stands(int number) => ImpactedEfect.IsUpright(Fence(number).Rotation);

    /// <summary>
    /// Rounded to a tenth of a metre, so tiny differences between peers don't count.
    /// </summary>
    private static string PlaceOf(int number) => $"{Fence(number).Position:0.0}";
}
