/*
 * Checks that Mallory's shots and mines come to nothing before the round, and that one shot counts
 * once it is in play, so the empty result isn't due to a claim that never works.
 */
using Ironvale.Match;

namespace Ironvale.Tests.Match;

public class EarlyCheatTests : CheatWorld
{
    [Fact]
    public void A_cheating_client_neither_fires_nor_lays_mines_before_the_round()
    {
        StepUntil(() => server.Get(() => Front.Match is { state: GameState.TimedTransition, nextState: GameState.Preround }));
        StepFor(1);
        AssertUnarmed();
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        mallory.Do(() => Cheat.Fire(shells: 1, metresAway: 0));
        StepFor(0.1);
        Assert.Equal(1, server.Get(() => Cheat.Shells("Mallory").Shells));
    }
}
