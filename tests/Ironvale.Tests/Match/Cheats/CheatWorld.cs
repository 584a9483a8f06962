/*
 * Sets up three peers, a server and two clients, up to the point where both clients have a tank.
 * The order matters: the peers start, load the map and register the pedestrian prefab before the
 * server begins to serve and the clients join. Derived classes step on from there to the state
 * they need.
 */
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Combat;

namespace Ironvale.Tests.Match;

/// <summary>A match before its round begins, with Bob, an honest player, and Mallory, whose client cheats.</summary>
public abstract class CheatWorld : PeerWorld
{
    protected readonly Peer server;
    protected readonly Peer mallory;
    protected readonly Peer bob;

    protected CheatWorld()
    {
        server = Add("server");
        mallory = Add("mallory");
        bob = Add("bob");
        foreach (var peer in new[] { server, mallory, bob })
        {
            var name = peer.Name;
            peer.Do(() => Front.Start(name));
        }
        StepUntil(() => server.Get(() => Front.IsInMenu));
        foreach (var peer in new[] { server, mallory, bob })
            peer.Do(() => Front.GoToMap("FreeForAll", 2, 2));
        StepUntil(() => bob.Get(() => Front.IsOnMap));
        foreach (var peer in new[] { server, mallory, bob })
            peer.Do(() => RegisterPoolNetwork.RegisterPrefab(Skirmish.Pedestrian));
        server.Do(() => Front.Serve());
        Join(mallory, "Mallory", 0);
        Join(bob, "Bob", 1, "porcupine");
    }

    /// <summary>Fires and lays mines as Mallory, and expects no shell and no mine.</summary>
    protected void AssertUnarmed()
    {
        // The shells and mines are claimed on the client but counted on the server, after 0.1
        // seconds for the messages to arrive.
        mallory.Do(() => Cheat.Fire(shells: 3, metresAway: 0));
        mallory.Do(() => Cheat.LayMines(2));
        StepFor(0.1);
        Assert.Equal((0, 0), server.Get(() => (Cheat.Shells("Mallory").Shells, Cheat.Mines().Count)));
    }

    /// <summary>
    /// The number must fit the order of joining, 0 for Mallory and 1 for Bob. The wait lets the
    /// connection come about before the server gives it a tank.
    /// </summary>
    private void Join(Peer peer, string name, int client, string vehicle = "armorcar")
    {
        peer.Do(() => Front.Join());
        StepFor(0.2);
        server.Do(() => Front.GiveTank(client, name, vehicle));
    }
}
