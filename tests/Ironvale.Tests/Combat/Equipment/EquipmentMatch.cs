using Ironvale.Match;
using Ironvale.Peers;
using Ironvale.Profile;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Equipment;

/// <summary>
/// A match of two players, Alice and Bob, and two bots, "Player 3" and "Player 4", who do nothing by themselves. The server and
/// each player run on a simulated device of their own. Many tests share the match, and each clears away what it placed.
/// </summary>
public sealed class EquipmentMatch : MatchWorld
{
    public EquipmentMatch()
    {
        Alice.Do(() => PlayerDataManager.Instance!.selectCurrentPlayer("Alice's id", ""));
        Meet("FreeForAll");
        Join(Alice, "Alice", 0);
        Join(Bob, "Bob", 1);
        AwaitBattle(20);
        Server.Do(() => Depot.KeepPeace());
    }

    public Peer Server => server;

    public Peer Alice => alice;

    public Peer Bob => bob;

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
}
