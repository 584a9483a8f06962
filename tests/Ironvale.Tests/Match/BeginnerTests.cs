using Ironvale.Combat.Ai;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Match;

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
    public void Most_shots_at_a_player_of_the_first_ranks_go_wide_on_the_side_where_the_gun_points()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First().m_Instance;
        Assert.InRange(bot.Require<LandVehicle>().addOnSpeed, -0.9f, -0.1f);
        var ahead = Vector3.Normalize(Own.m_Instance.Position - bot.Position);
        foreach (var side in (float[])[-20, 20])
        {
            var gun = Vector3.Transform(ahead, Rotations.FromEuler(0, side, 0));
            bot.Require<Shooting>().turret!.Rotation = Rotations.Look(gun);
            var misses = Misses().Where(static miss => miss != Vector3.Zero).ToList();
            Assert.InRange(misses.Count, 60, 97);
            Assert.All(misses, miss =>
            {
                Assert.True(miss.Length() > 3.9f);
                Assert.Equal(0, Vector3.Dot(miss, ahead), 0.01f);
                Assert.True(Vector3.Dot(miss, gun) > 0);
            });
        }

        Own.m_PlayerIdentity!.patent = 3;
        Assert.All(Misses(), static miss => Assert.Equal(Vector3.Zero, miss));

        IEnumerable<Vector3> Misses() =>
            Enumerable.Range(0, 100).Select(_ => Beginners.DrawMiss(Own.m_Instance, by: bot)).ToList();
    }

    [Fact]
    public void A_bot_whose_gun_turns_slowly_aims_at_one_place_until_it_has_fired()
    {
        StartBattle("FreeForAll");
        var aimed = new Dictionary<TankManager, (double FiredAt, List<Vector3> Places)>();
        for (var frames = 0; frames < 5 * GameLoop.FramesPerSecond;)
        {
            GameLoop.Step();
            Own.m_Health!.currentHealth = 10_000;
            foreach (var bot in Bots)
            {
                bot.m_LandVehicle!.turretSpeed = 0;
                if (!bot.IsAlive || bot.behaviorTree!.Get<SceneObject>("Enemy") != Own.m_Instance)
                {
                    aimed.Remove(bot);
                    continue;
                }
                frames++;
                var firedAt = bot.m_Shooting!.FiredAt;
                if (!aimed.TryGetValue(bot, out var last) || last.FiredAt != firedAt)
                    aimed[bot] = last = (firedAt, []);
                var place = bot.m_Instance.Require<AutoFire>().target;
                if (last.Places.Count == 0 || Vector3.Distance(last.Places[^1], place) > 2)
                    last.Places.Add(place);
                // At first, and for a moment after a shot, the gun still has its last target.
                Assert.InRange(last.Places.Count, 1, 2);
            }
        }
    }
}
