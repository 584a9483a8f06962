using Ironvale.Match;
using Ironvale.Peers;
using Ironvale.Profile;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Equipment;

/// <summary>
/// A match of two players, Alice and Bob, and two bots, "Player 3" and "Player 4", who do nothing by themselves. The server and
/// each player run on a simulated device of their own. Many tests share the match, and each clears away what it placed.
/// </summary>
public sealed class EquipmentMatch : PeerWorld
{
    public EquipmentMatch()
    {
        Server = Add("server");
        Alice = Add("alice");
        Bob = Add("bob");
        foreach (var peer in All)
        {
            var name = peer.Name;
            peer.Do(() => Front.Start(name));
        }
        StepUntil(() => Server.Get(() => Front.IsInMenu));
        Alice.Do(() => PlayerDataManager.Instance!.selectCurrentPlayer("Alice's id", ""));
        foreach (var peer in All)
            peer.Do(() => Front.GoToMap("FreeForAll", 2, 4));
        StepUntil(() => Bob.Get(() => Front.IsOnMap));
        Server.Do(() => Front.Serve());
        Join(Alice, 0, "Alice");
        Join(Bob, 1, "Bob");
        StepUntil(() => Server.Get(() => Front.Match.state == GameState.Playing), 20);
        Server.Do(() => Depot.KeepPeace());
    }

    public Peer Server { get; }

    public Peer Alice { get; }

    public Peer Bob { get; }

    public Peer[] All => [Server, Alice, Bob];

    public void Run(double seconds)
    {
        for (; seconds > 0; seconds -= 5)
        {
            Alice.Do(() => Depot.Stir());
            Bob.Do(() => Depot.Stir());
            StepFor(Math.Min(seconds, 5));
        }
    }

    public void RunUntil(Func<bool> holds, double within, string what) => StepUntil(holds, within, what);

    private void Join(Peer peer, int client, string name)
    {
        peer.Do(() => Front.Join());
        StepFor(0.2);
        Server.Do(() => Front.GiveTank(client, name));
    }
}
