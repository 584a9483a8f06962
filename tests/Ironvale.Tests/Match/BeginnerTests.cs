using Ironvale.Combat.Ai;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Input;

namespace Ironvale.Tests.Match;

public class BeginnerTests : MatchTest
{
    [Fact]
    public void One_bot_at_a_time_fights_a_player_of_the_first_ranks()
    {
        StartBattle("FreeForAll");
        InputFeed.Press(Key.Up);
        var attacks = 0;
        for (var second = 0; second < 60; second++)
        {
            GameLoop.StepFor(1);
            Own.m_Health!.currentHealth = 10_000;
            var attackers = Bots.Count(static bot =>
                bot.IsAlive && bot.behaviorTree!.Get<SceneObject>("Enemy") == Own.m_Instance);
            Assert.InRange(attackers, 0, 1);
            attacks += attackers;
        }
        Assert.NotEqual(0, attacks);
    }

    [Fact]
    public void Most_shots_at_a_player_of_the_first_ranks_go_wide_to_either_side()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First().m_Instance;
        Assert.InRange(bot.Require<LandVehicle>().addOnSpeed, -0.9f, -0.1f);
        var ahead = Vector3.Normalize(Own.m_Instance.Position - bot.Position);
        var misses = Misses().Where(static miss => miss != Vector3.Zero).ToList();
        Assert.InRange(misses.Count, 55, 95);
        Assert.All(misses, miss =>
        {
            Assert.True(miss.Length() > 3.9f);
            Assert.Equal(0, Vector3.Dot(miss, ahead), 0.01f);
        });
        Assert.Contains(misses, miss => Vector3.Dot(miss, misses[0]) < 0);

        Own.m_PlayerIdentity!.patent = 3;
        Assert.All(Misses(), static miss => Assert.Equal(Vector3.Zero, miss));

        IEnumerable<Vector3> Misses() =>
            Enumerable.Range(0, 100).Select(_ => Beginners.DrawMiss(Own.m_Instance, by: bot)).ToList();
    }
}
