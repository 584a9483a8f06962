/*
 * Plays matches against bots and checks how gently they treat a player of low rank, and when that
 * ends. Three tests start a free-for-all, one a last-man-standing match; each then advances the
 * game loop by simulated time and reads the bots' state. The two tests about wide shots call the
 * miss calculation directly, many times over, because its results vary from draw to draw.
 */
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
            // Health is set again after each simulated second, so that damage can't add up and
            // kill the player during the minute.
            Own.m_Health!.currentHealth = 10_000;
            var attackers = Bots.Count(static bot =>
                bot.IsAlive && bot.behaviorTree!.Get<SceneObject>("Enemy") == Own.m_Instance);
            Assert.InRange(attackers, 0, 1);
            attacks += attackers;
        }
        // The range above also admits seconds without an attacker, so bots that never attack would
        // pass it. The sum proves that someone did.
        Assert.NotEqual(0, attacks);
    }

    [Fact]
    public void Most_shots_at_a_player_of_the_first_ranks_go_wide_on_the_side_where_the_gun_points()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First().m_Instance;
        Assert.InRange(bot.Require<LandVehicle>().addOnSpeed, -0.9f, -0.1f);
        var ahead = Vector3.Normalize(Own.m_Instance.Position - bot.Position);
        // The gun is turned away from the line to the player, once to each side, so that a miss
        // has a side to be compared with.
        foreach (var side in (float[])[-20, 20])
        {
            var gun = Vector3.Transform(ahead, Rotations.FromEuler(0, side, 0));
            bot.Require<Shooting>().turret!.Rotation = Rotations.Look(gun);
            var misses = Misses().Where(static miss => miss != Vector3.Zero).ToList();
            // Of 100 draws, 60 to 97 must miss, which leaves 3 to 40 that are aimed straight at
            // the player.
            Assert.InRange(misses.Count, 60, 97);
            Assert.All(misses, miss =>
            {
                Assert.True(miss.Length() > 3.9f);
                Assert.Equal(0, Vector3.Dot(miss, ahead), 0.01f);
                // The miss is at right angles to the line ahead, so only its sideways part counts
                // here: a positive product means the gun's side.
                Assert.True(Vector3.Dot(miss, gun) > 0);
            });
        }

        Own.m_PlayerIdentity!.patent = 3;
        Assert.All(Misses(), static miss => Assert.Equal(Vector3.Zero, miss));

        // The list fixes the draws. A lazy sequence would draw new misses each time it is walked
        // through.
        IEnumerable<Vector3> Misses() =>
            Enumerable.Range(0, 100).Select(_ => Beginners.DrawMiss(Own.m_Instance, by: bot)).ToList();
    }

    [Fact]
    public void Bots_are_slow_while_a_beginner_takes_part_in_the_round_and_soon_end_it_otherwise()
    {
        StartMatch("LastManStanding");
        Assert.All(Bots, static bot => Assert.InRange(bot.m_Shooting!.addFiresPerSecond, -0.9f, -0.1f));
        Kill(Own, Bots.First());
        GameLoop.StepFor(0.1);
        Assert.All(Bots, static bot => Assert.InRange(bot.m_Shooting!.addFiresPerSecond, 0.5f, 3));
        Assert.All(Bots, static bot => Assert.True(bot.m_Health!.currentHealth < bot.m_Health.startingHealth / 2));
        // Seven bots that never fight would take part for ever.
        StepUntil(static () => GameManager.Instance is not { state: GameState.Playing }, 21);
        StepUntil(static () => Own.IsAlive && GameManager.Instance is { state: GameState.Playing }, 30);
        // The haste of the last round must not outlive it: with the player alive again, the bots
        // are slow again.
        Assert.All(Bots, static bot => Assert.InRange(bot.m_Shooting!.addFiresPerSecond, -0.9f, -0.1f));
    }

    /// <summary>A player who hides with little health would otherwise wait for minutes until somebody ends this life.</summary>
    [Fact]
    public void A_beginner_who_hides_with_little_health_is_not_spared()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First().m_Instance;
        Assert.NotEqual(0, Misses());
        Own.m_Health!.currentHealth = Own.m_Health.startingHealth * 0.2f;
        GameLoop.StepFor(12);
        Assert.Equal(0, Misses());
        InputFeed.Tap(Key.Space);
        GameLoop.StepFor(1);
        Assert.NotEqual(0, Misses());

        int Misses() => Enumerable.Range(0, 50).Count(_ => Beginners.DrawMiss(Own.m_Instance, by: bot) != Vector3.Zero);
    }

    [Fact]
    public void A_bot_whose_gun_turns_slowly_aims_at_one_place_until_it_has_fired()
    {
        StartBattle("FreeForAll");
        var aimed = new Dictionary<TankManager, (double FiredAt, List<Vector3> Places)>();
        // Only frames in which a bot attacks the player are counted, once for each such bot, so
        // the loop lasts until enough of them are seen.
        for (var frames = 0; frames < 5 * GameLoop.FramesPerSecond;)
        {
            GameLoop.Step();
            Own.m_Health!.currentHealth = 10_000;
            foreach (var bot in Bots)
            {
                // A turret that can't turn never reaches its target, which gives the bot time to
                // change its mind.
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
                // Places are compared with the last one kept: a target that moves by 1.5 adds
                // nothing, but another 1.5 the same way makes 3 and adds a place.
                if (last.Places.Count == 0 || Vector3.Distance(last.Places[^1], place) > 2)
                    last.Places.Add(place);
                // At first, and for a moment after a shot, the gun still has its last target.
                Assert.InRange(last.Places.Count, 1, 2);
            }
        }
    }
}
