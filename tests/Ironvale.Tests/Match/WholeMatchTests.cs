/*
 * Plays battles against bots, first whole ones to see that they end and clean up, then the end of
 * a round between two distant tanks.
 */
using Ironvale.Match;

namespace Ironvale.Tests.Match;

public class WholeMatchTests : MatchTest
{
    [Theory]
    [InlineData("FreeForAll", 3)]
    [InlineData("TeamDeathmatch", 5)]
    [InlineData("LastManStanding", 1)]
    public void A_battle_against_bots_has_a_winner_and_leaves_nothing_behind(string mode, int target)
    {
        // The first battle is the measure: what the game creates once and keeps is counted here,
        // so only growth caused by the second battle fails.
        PlayToTheEnd(mode, seed: 1, target);
        var left = CountComponents();
        var held = Leftovers.Count();
        PlayToTheEnd(mode, seed: 2, target);

        Assert.Equal(left, CountComponents());
        // Except leaves the entries that are new since the first battle; those that have gone
        // meanwhile do no harm.
        Assert.Empty(Leftovers.Count().Except(held));
        Assert.Empty(GameManager.s_Tanks);
        Assert.Empty(GameManager.s_Vehicles);
        Assert.Empty(GameManager.s_EntityGame);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_last_two_of_a_round_find_each_other()
    {
        // Stops the behaviour tree that brings new soldiers, who could decide the round before the two tanks meet.
        StartBattle("LastManStanding", "LanternBay").m_AIBehaviorTree!.Stop();
        // The array is a copy, so killing bots cannot disturb the loop over them.
        foreach (var one in Bots.Skip(1).ToArray())
            Kill(one, null);
        var bot = Bots.First();
        var places = Scenes.FindAll<SpawnPoint>();
        Own.MoveToSpawnLocation(places[0].Object);
        // Measured from the player's new place, so the player has to be moved first.
        bot.MoveToSpawnLocation(places.MaxBy(static place => Vector3.Distance(place.Position, Own.m_Instance.Position))!.Object);
        Assert.True(Apart() > 90);
        StepUntil(() => Apart() < 45, 60);

        float Apart() => Vector3.Distance(bot.m_Instance.Position, Own.m_Instance.Position);
    }
}
