using Ironvale.Match;
using Ironvale.Peers;

namespace Ironvale.Tests.Match;

/// <summary>A match server and two players' devices, all of them in the menu.</summary>
public abstract class MatchWorld : PeerWorld
{
    protected readonly Peer server;
    protected readonly Peer alice;
    protected readonly Peer bob;

    protected MatchWorld()
    {
        server = Add("server");
        alice = Add("alice");
        bob = Add("bob");
        foreach (var peer in All)
        {
            var name = peer.Name;
            peer.Do(() => Front.Start(name));
        }
        StepUntil(() => server.Get(() => Front.IsInMenu));
    }

    public Peer[] All => [server, alice, bob];

    /// <summary>Loads the map everywhere and opens the server.</summary>
    /// <param name="mode">The mode's id.</param>
    /// <param name="players">The number of players for whom the match waits.</param>
    /// <param name="places">The number of places for players and bots together.</param>
    /// <param name="isHosted">Whether the server's device has a player too.</param>
    /// <param name="hasTrees">Whether trees are planted on the map.</param>
    protected void Meet(string mode, int players = 2, int places = 4, bool isHosted = false, bool hasTrees = false)
    {
        foreach (var peer in All)
            peer.Do(() => Front.GoToMap(mode, players, places));
        StepUntil(() => bob.Get(() => Front.IsOnMap));
        foreach (var peer in hasTrees ? All : [])
            peer.Do(() => Front.PlantTrees());
        server.Do(() => Front.Serve(isHosted));
    }

    /// <param name="peer">The device of the player who joins.</param>
    /// <param name="name">The player's name.</param>
    /// <param name="client">The client's number on the server, from 0 in the order of connecting.</param>
    /// <param name="vehicle">The player's vehicle.</param>
    protected void Join(Peer peer, string name, int client, string vehicle = "armorcar")
    {
        peer.Do(() => Front.Join());
        StepFor(0.2);
        server.Do(() => Front.GiveTank(client, name, vehicle));
    }

    protected void AwaitBattle(double within = 10) =>
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing), within);
}
