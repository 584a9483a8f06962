/*
 * Plays matches of FreeForAll, TeamDeathmatch and LastManStanding and checks scores, winners,
 * messages, achievements, team sizes and the passage from round to round. A test starts a match,
 * brings about its events with Kill, whose second argument is the destroyer or null for an
 * accident, and steps game time until the rules have reacted. It then reads the leaderboard, the
 * player profile or the state of the GameManager. Many tests lower killLimit to 1 in the running
 * match, so that a single kill decides it. Tanks are shared through the static list
 * GameManager.s_Tanks, and loops that destroy them walk over a copy.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Tests.Infantry;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

public class RuleTests : MatchTest
{
    /// <summary>
    /// A destroyed rival brings a point, and a friend or the own tank costs one. LastManStanding
    /// gives nothing for kills, because there the score counts won rounds.
    /// </summary>
    [Theory]
    [InlineData("FreeForAll", "another", 1)]
    [InlineData("FreeForAll", "itself", -1)]
    [InlineData("TeamDeathmatch", "an enemy", 1)]
    [InlineData("TeamDeathmatch", "a friend", -1)]
    [InlineData("TeamDeathmatch", "itself", -1)]
    [InlineData("LastManStanding", "another", 0)]
    [InlineData("LastManStanding", "itself", 0)]
    public void The_score_of_a_tank_depends_on_its_victim(string mode, string victim, int score)
    {
        // Set before the match starts, since the case with a friend needs shots within a team to
        // do harm.
        AllowFriendlyFire();
        var match = StartMatch(mode);
        Kill(victim switch
        {
            "itself" => Own,
            "a friend" => Bots.First(static bot => ColorOf(bot) == ColorOf(Own)),
            "an enemy" => Bots.First(static bot => ColorOf(bot) != ColorOf(Own)),
            _ => Bots.First(),
        }, Own);

        // The tank's own score may fall below zero, but the row of a team may not: for a destroyed
        // friend the tank has -1 and the row Max(-1, 0) = 0.
        Assert.Equal(score, Own.m_Score);
        Assert.Equal(mode == "TeamDeathmatch" ? Math.Max(score, 0) : score, match.lastLeaderboard.Single(RowOfOwn).Score);
        // A player gains no points for a rank by destroying their own tank.
        Assert.Equal(victim == "itself", PlayerDataManager.Instance!.roundScore == 0);
    }

    [Fact]
    public void A_player_who_has_hurt_a_tank_gains_nothing_by_its_accident()
    {
        StartMatch("FreeForAll");
        var victim = Bots.First();
        // One point of damage makes the player the last to have hurt this tank, yet the kill that
        // follows names nobody and must not fall back on that player.
        victim.m_Health!.TakeDamage(1, Own.m_Instance, Weapon.TankShell);
        Kill(victim, null);
        Assert.Equal((false, 0), (victim.IsAlive, Own.m_Score));
    }

    /// <summary>
    /// In the first case the player makes both kills, which gives two kills in the profile but one
    /// step. In the second a bot is quicker, so the player's kill counts in the profile and not for
    /// the achievement.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void The_first_kill_of_a_match_counts_for_an_achievement(bool isOwn, int steps)
    {
        StartMatch("FreeForAll");
        var bots = Bots.ToList();
        Kill(bots[0], isOwn ? Own : bots[1]);
        Kill(bots[2], Own);

        // The sum over the matching entries is 0 if the achievement isn't in the list at all, so
        // the case without progress needs no check of its own.
        Assert.Equal(steps, PlayerDataManager.Instance!.GetUnlockAchievements()
            .Where(static one => one.ID == GameConsts.achievement_first).Sum(static one => one.CurrentSteps));
        Assert.Equal(isOwn ? 2 : 1, PlayerDataManager.Instance.GetPlayerData("")!.scoreKilled);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Winning_without_being_destroyed_is_an_achievement(bool isDestroyed)
    {
        var match = StartMatch("FreeForAll");
        if (isDestroyed)
        {
            // The player has to be back before the deciding kill, so that the two cases differ
            // only in the earlier loss.
            Kill(Own, null);
            StepUntil(static () => Own.IsAlive, 10);
        }
        ((FreeForAll)match.rulesProcessor!).killLimit = 1;
        Kill(Bots.First(static bot => bot.IsAlive), Own);
        GameLoop.StepFor(1);
        Assert.Equal(!isDestroyed, PlayerDataManager.Instance!.GetUnlockAchievements()
            .Exists(static one => one is { ID: GameConsts.achievement_indestructible, IsUnlocked: true }));
    }

    [Theory]
    [InlineData(true, "minefield invincible victorious game_master")]
    [InlineData(false, "game_master")]
    public void A_match_counts_for_the_achievements_of_its_players_and_a_victory_for_more(bool wins, string achievements)
    {
        ((FreeForAll)StartMatch("FreeForAll").rulesProcessor!).killLimit = 1;
        var bots = Bots.ToList();
        // This kill reaches the limit and ends the match, either for the player or for a bot.
        Kill(bots[0], wins ? Own : bots[1]);
        GameLoop.StepFor(1);
        var counted = PlayerDataManager.Instance!.GetUnlockAchievements().ConvertAll(static one => one.ID);
        // The fixed array sets the order of the names, so the order in which the achievements were
        // counted plays no part. The lost match leaves only game_master.
        Assert.Equal(achievements, string.Join(' ', new[]
        {
            GameConsts.achievement_minefield, GameConsts.achievement_invincible, GameConsts.achievement_victorious,
            GameConsts.achievement_game_master,
        }.Where(counted.Contains)));
    }

    [Theory]
    [InlineData("FreeForAll")]
    [InlineData("LastManStanding")]
    public void A_player_reads_which_tank_has_destroyed_another(string mode)
    {
        StartMatch(mode);
        var bots = Bots.ToList();
        Kill(bots[0], bots[1]);
        GameLoop.StepFor(0.1);
        // The text takes the destroyer first and the victim second. Swapped arguments would
        // announce the wrong tank.
        Assert.True(WindowsManager.ExistToast(
            Strings.GetValue(GameManager.k_killText, bots[1].GetName(), bots[0].GetName())));
    }

    /// <summary>
    /// The messages differ with the rules: only FreeForAll takes a kill away for this, so only
    /// there may the text say so.
    /// </summary>
    [Theory]
    [InlineData("FreeForAll", "{0} destroyed their own tank and loses a kill")]
    [InlineData("LastManStanding", "{0} was destroyed")]
    public void A_player_reads_which_tank_has_destroyed_itself(string mode, string message)
    {
        StartMatch(mode);
        var bot = Bots.First();
        Kill(bot, bot);
        GameLoop.StepFor(0.1);
        Assert.True(WindowsManager.ExistToast(string.Format(message, Strings.NameOf(bot.GetName()))));
    }

    [Theory]
    [InlineData(HeliType.Attack, "Shoot down 10 attack helicopters")]
    [InlineData(HeliType.Transport, "Shoot down 10 transport helicopters")]
    [InlineData(HeliType.Drone, "Shoot down 10 drones")]
    public void Shooting_down_an_aircraft_counts_for_the_achievement_that_names_it(HeliType kind, string achievement)
    {
        StartMatch("FreeForAll");
        var prey = Pool.Require(Util.k_Pool).Take(AttackHelicopter.Template, new Vector3(0, 9, 0));
        // All three cases use the same template, so the achievement has to follow from this field.
        // It is set before the aircraft is spawned.
        prey.Require<Heli>().m_HeliType = kind;
        NetServer.Spawn(prey);
        prey.Require<Health>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);

        // Expects the achievement that was just counted at the end of the list.
        Assert.Equal(achievement, PlayerDataManager.Instance!.GetUnlockAchievements()[^1].localizedDescriptin);
    }

    [Fact]
    public void Destroying_a_tank_with_a_fire_drum_counts_for_an_achievement()
    {
        StartMatch("FreeForAll");
        var victim = Bots.First();
        // With 1 health left, the explosion is sure to be deadly wherever exactly it reaches the
        // tank.
        victim.m_Health!.currentHealth = 1;
        var drum = Pool.Require(Util.k_Pool).Take(Explosives.FireDrum, victim.m_Instance.Position + Vector3.UnitX * 3);
        NetServer.Spawn(drum);
        // The drum has no shooter here, so this field is what credits the explosion to the player.
        // It has to be set before the explosion.
        drum.Require<Explosion>().computerKills = Own.m_Instance;
        drum.Require<Explosion>().ApplyExplosion(null, MaterialEfect.defaultMat);

        Assert.Equal(1, Own.m_Score);
        Assert.Contains(
            PlayerDataManager.Instance!.GetUnlockAchievements(), static one => one.ID == GameConsts.achievement_fire_master);
    }

    /// <summary>
    /// With 1 health the impact kills the soldier, with 100 it only knocks him down. Both end as a
    /// ragdoll, and only the first may count.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(100, 0)]
    public void Running_over_a_soldier_counts_for_an_achievement_only_if_it_kills(float health, int steps)
    {
        StartMatch("FreeForAll");
        var tank = Own.m_Instance;
        var soldier = NetworkSpawnSoldierAtPoint.Spawn(
            Infantryman.Template, false, SoldierType.CityPolice, 0, Weapon.none, 0, Soldier.SoldierState.Patrol,
            InfantryTest.Idle, tank.Position + tank.Forward * 6, Quaternion.Identity, null, default);
        // Without armour the given health alone decides whether the impact is deadly. Current and
        // starting health are set together, so the soldier counts as unhurt.
        soldier.health.armor = 0;
        soldier.health.currentHealth = soldier.health.startingHealth = health;
        GameLoop.StepFor(0.2);
        // The condition also drives the tank: it sets the speed anew at each check, so nothing
        // slows it on the way. At 10 per second the 6 units take about 0.6 s, well within the
        // limit of 2.
        StepUntil(() =>
        {
            tank.Require<Body>().Velocity = tank.Forward * 10;
            return soldier.inRagdoll;
        }, 2);
        Assert.Equal(steps, PlayerDataManager.Instance!.GetUnlockAchievements()
            .Where(static one => one.ID == GameConsts.achievement_get_out_of_the_way).Sum(static one => one.CurrentSteps));
    }

    [Fact]
    public void All_players_read_which_team_wins()
    {
        var match = StartMatch("TeamDeathmatch");
        var rules = (TeamDeathmatch)match.rulesProcessor!;
        // Eight tanks make two teams of four, the player included.
        Assert.Equal(
            [4, 4], rules.teams.Select(static team => GameManager.s_Tanks.Count(tank => ColorOf(tank) == team.TeamColor)));

        rules.killLimit = 1;
        Kill(Bots.First(static bot => ColorOf(bot) != ColorOf(Own)), Own);
        StepUntil(() => match.nextState == GameState.EndGame);

        // The search begins at the end of the colour tag, so the test doesn't depend on how the
        // colour is written.
        Assert.Contains($">{rules.WinnerId}</color> wins the match!", Message);
    }

    [Fact]
    public void The_leaderboard_begins_with_the_best_and_of_equals_with_the_first()
    {
        var match = StartMatch("FreeForAll");
        var bots = Bots.ToList();
        // Bot 6 ends with two kills, bots 5 and 4 with one each. Bot 5 made its kill first and
        // therefore stands before bot 4, although it comes later in the list of bots.
        foreach (var (victim, killer) in (ReadOnlySpan<(int, int)>)[(0, 5), (1, 6), (2, 6), (3, 4)])
        {
            Kill(bots[victim], bots[killer]);
            // A step between the kills gives each a moment of its own. Without it there would be
            // no first among equals.
            GameLoop.Step();
        }
        Assert.Equal(
            [(1, 2), (2, 1), (3, 1)], match.lastLeaderboard.Take(3).Select(static row => (row.position, row.Score)));
        Assert.Equal(
            [bots[6].m_PlayerIdentity!.NetId, bots[5].m_PlayerIdentity!.NetId, bots[4].m_PlayerIdentity!.NetId],
            match.lastLeaderboard.Take(3).Select(static row => row.NetId));
    }

    [Theory]
    [InlineData("FreeForAll")]
    [InlineData("TeamDeathmatch")]
    public void Shells_in_the_air_when_the_match_is_decided_change_neither_winner_nor_scores(string mode)
    {
        var match = StartMatch(mode);
        if (match.rulesProcessor is FreeForAll all)
            all.killLimit = 1;
        else
            ((TeamDeathmatch)match.rulesProcessor!).killLimit = 1;
        var rivals = Bots.Where(static bot => ColorOf(bot) != ColorOf(Own)).ToList();
        // Decides the match. Winner and points are noted right after it, before the late kills.
        Kill(rivals[0], Own);
        var winner = match.rulesProcessor!.WinnerId;
        var points = PlayerDataManager.Instance!.roundScore;
        // If these three still counted, the player would have two kills, and the third rival would
        // gain one and lose it again by destroying itself.
        Kill(rivals[1], Own);
        Kill(Own, rivals[2]);
        Kill(rivals[2], rivals[2]);
        StepUntil(() => match.nextState == GameState.EndGame);

        Assert.Equal(winner, match.rulesProcessor.WinnerId);
        // In TeamDeathmatch this is the row of the player's team, in FreeForAll that of the
        // player.
        Assert.Equal(1, match.lastLeaderboard.Single(RowOfOwn).Score);
        Assert.Equal(0, match.lastLeaderboard.Where(static row => !RowOfOwn(row)).Max(static row => row.Score));
        // The points of the finished round are read from lastRoundScore, where they are kept after
        // the end.
        Assert.Equal(points, PlayerDataManager.Instance.lastRoundScore);
    }

    [Fact]
    public void Teams_stay_even_when_players_take_the_places_of_bots()
    {
        var match = StartMatch("TeamDeathmatch");
        for (short player = 1; player <= 3; player++)
        {
            // The newcomer joins a running match and takes part at once. The teams stay at four
            // each only if a bot of the same side makes room.
            match.CreatePlayerTank(
                player, NetServer.LocalConnection!, new PlayerCard(new VehicleData("armorcar"), "late", Color.White),
                takesPart: true);
            Assert.Equal([4, 4], GameManager.s_Tanks.CountBy(ColorOf).Select(static team => team.Value));
        }
        // When one of these players leaves, a bot takes the place.
        Util.RemoveNetworkInstance(GameManager.s_Tanks[^1].m_Instance);
        // The place is filled in the course of a step, so the teams are counted after one.
        GameLoop.Step();
        Assert.Equal([4, 4], GameManager.s_Tanks.CountBy(ColorOf).Select(static team => team.Value));
    }

    [Fact]
    public void Friends_begin_on_the_side_that_they_have_chosen_as_long_as_it_has_room()
    {
        var settings = GameSettings.Instance!;
        LobbyManager.Instance!.PlayAgainstBots(Map, settings.modeList.GetIndexModesByID("TeamDeathmatch"));
        // Eight places mean four for each side, the limit on which the expected numbers below are
        // based.
        settings.updateMathGame(settings.currentMatchGame with { MaxSize = 8 });
        // The friends have to arrive before the fight starts, while sides can still be filled by
        // choice.
        StepUntil(static () => GameManager.Instance is { CurrentOrNextState: GameState.Preround }, 20);
        var side = ColorOf(Own);
        for (short player = 1; player <= 4; player++)
        {
            GameManager.Instance!.CreatePlayerTank(
                player, NetServer.LocalConnection!, new PlayerCard(new VehicleData("armorcar"), "friend", side),
                takesPart: false);
            // The side begins with the player alone. Friends 1 to 3 raise it to 2, 3 and 4; for
            // the fourth, Min(5, 4) stays at 4, so that friend has to go to the other side.
            Assert.Equal(Math.Min(player + 1, 4), GameManager.s_Tanks.Count(tank => ColorOf(tank) == side));
        }
        // By the start of the fight bots have filled the remaining places.
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        Assert.Equal([4, 4], GameManager.s_Tanks.CountBy(ColorOf).Select(static team => team.Value));
    }

    [Fact]
    public void A_destroyed_player_loses_as_many_coins_of_the_round_as_others_can_collect()
    {
        StartMatch("FreeForAll");
        var player = PlayerDataManager.Instance!;
        player.AddRoundCurrency(player.CurrentUserID, 100);
        Kill(Own, Bots.First());
        GameLoop.StepFor(0.2);
        var lost = 100 - player.roundCurrency;
        // Of 100 coins between 5 and 10 may be lost. The exact number is left open, and the next
        // line compares it with what lies on the ground.
        Assert.InRange(lost, 5, 10);
        // The list can also hold showers that aren't in use, so only an active one counts, and
        // there has to be exactly one.
        Assert.Equal(lost, CoinParty.s_List.Single(static shower => shower.Object.ActiveInTree).AvaliableCoins);
    }

    [Fact]
    public void The_last_living_tank_wins_the_round_and_three_rounds_win_the_match()
    {
        var match = StartMatch("LastManStanding");
        for (var round = 1; round <= 3; round++)
        {
            // Checked at the start of all three rounds: tanks destroyed in the round before have
            // to live, move and have full health again.
            Assert.All(GameManager.s_Tanks, static tank => Assert.True(tank is { IsAlive: true, m_enabledMoviment: true }));
            Assert.All(GameManager.s_Tanks, static tank =>
                Assert.Equal(tank.m_Health!.startingHealth, tank.m_Health.currentHealth));
            // Each tank stands at a place of its own.
            Assert.Equal(
                8, GameManager.s_Tanks.Select(static tank => Vector3.Round(tank.m_Instance.Position / 3)).Distinct().Count());
            foreach (var bot in Bots.ToArray())
                Kill(bot, null);
            // In this mode the score is the number of rounds won, so it equals the round that has
            // just ended.
            StepUntil(() => Own.m_Score == round);
            // The third victory ends the match, so waiting for another Preround would be in vain.
            if (round == 3)
                break;
            StepUntil(() => match.nextState == GameState.Preround);
            Assert.EndsWith($"Round {round + 1}", Message);
            StepUntil(() => match.state == GameState.Playing);
        }
        Assert.Same(Own, match.rulesProcessor!.winner);
        Assert.Equal(GameState.EndGame, match.nextState);
    }

    [Theory]
    [InlineData("FreeForAll")]
    [InlineData("LastManStanding")]
    public void A_destroyed_player_sees_the_killer_until_the_own_tank_is_back(string mode)
    {
        var match = StartMatch(mode);
        var killer = Bots.First();
        Kill(Own, killer);
        // The camera turns to the killer only after a delay.
        GameLoop.StepFor(1.7);
        Assert.Equal([killer.m_Health!], CameraControl.s_LocalPlayes);
        // In FreeForAll the own tank returns by itself. Here it has to wait for the next round, so
        // the other bots are destroyed and the killer is left as the winner.
        if (mode == "LastManStanding")
        {
            foreach (var bot in Bots.Skip(1).ToArray())
                Kill(bot, null);
        }
        StepUntil(() => Own.IsAlive && match.state == GameState.Playing);
        GameLoop.StepFor(0.2);
        Assert.Equal([Own.m_Health!], CameraControl.s_LocalPlayes);
    }

    [Fact]
    public void The_display_counts_the_tanks_that_are_left_and_tells_a_destroyed_player_about_the_next_round()
    {
        var match = StartMatch("LastManStanding");
        var left = Scenes.FindFirst<UITanksLeft>()!;
        Kill(Bots.First(), null);
        GameLoop.StepFor(0.1);
        // Eight tanks less one bot leave 7, and the loss of the player's own tank makes it 6
        // below. Only a destroyed player reads the second sentence.
        Assert.Equal("7 tanks left", left.m_Text.Text);
        Kill(Own, null);
        GameLoop.StepFor(2);
        Assert.Equal("6 tanks left. You are back in the next round.", left.m_Text.Text);
        foreach (var bot in Bots.Skip(1).ToArray())
            Kill(bot, null);
        StepUntil(() => match.state != GameState.Playing);
        GameLoop.Step();
        Assert.False(left.m_Plate.Object.Active);
    }

    [Fact]
    public void No_tank_fights_on_between_two_rounds()
    {
        var match = StartBattle("LastManStanding", "LanternBay");
        GameLoop.StepFor(1);
        // Shows that bots do think during a round, so that the 0 between the rounds means
        // something.
        Assert.True(CountMinds() > 0);
        // Leaves one bot alive, because the question is whether a survivor goes on fighting
        // without opponents.
        foreach (var tank in GameManager.s_Tanks.Where(static tank => tank != Bots.Last()).ToArray())
            Kill(tank, null);
        StepUntil(() => match.nextState == GameState.Preplay);
        GameLoop.StepFor(1);
        Assert.Equal(0, CountMinds());
        StepUntil(() => match.state == GameState.Playing);
        GameLoop.StepFor(1);
        Assert.True(CountMinds() > 0);

        static int CountMinds() => TreeManager.Trees.Count(static tree => tree.Status == TreeStatus.Running);
    }

    [Fact]
    public void Soldiers_walk_on_in_the_next_round()
    {
        var match = StartBattle("LastManStanding", "LanternBay");
        var post = match.m_TeamASpawPoints!.Children[0].Position;
        var soldier = NetworkSpawnSoldierAtPoint.Spawn(
            Infantryman.Template, false, SoldierType.Military, 0, Weapon.none, 0, Soldier.SoldierState.Patrol,
            Infantry.InfantryTest.Idle, post, Quaternion.Identity, null, default);
        GameLoop.StepFor(0.5);
        soldier.m_NavMeshAgent.Speed = 4;
        soldier.m_NavMeshAgent.Destination = match.m_TeamBSpawPoints!.Children[0].Position;
        foreach (var bot in Bots.ToArray())
            Kill(bot, null);
        // The three waits have to come in this order. The state is still Playing when the last bot
        // falls, so a wait for Playing alone would end at once, in the old round.
        StepUntil(static () => Own.m_Score == 1);
        StepUntil(() => match.nextState == GameState.Preround);
        StepUntil(() => match.state == GameState.Playing);
        var place = soldier.Position;
        GameLoop.StepFor(2);
        // At a speed of 4 the soldier could cover up to 8 units in 2 s. More than 1 is enough to
        // show that he hasn't stopped.
        Assert.True(Vector3.Distance(place, soldier.Position) > 1);
    }

    [Fact]
    public void In_each_round_every_tank_begins_at_a_spawn_point_of_its_own_and_with_all_of_its_equipment()
    {
        var match = StartMatch("LastManStanding");
        var equipment = Own.m_PlayMove!.secondaryWeapon!;
        var mines = equipment.GetItensCount();
        // Uses up one piece of equipment, so that the full stock at the end has to come from the
        // new round.
        InputFeed.Tap(Key.B);
        GameLoop.StepFor(0.5);
        Assert.Equal(mines - 1, equipment.GetItensCount());
        var survivor = Bots.Last();
        // Moves the survivor away from where it stands. A round that puts only the destroyed tanks
        // back would leave it there and fail the count below.
        survivor.m_Instance.Position += new Vector3(9, 0, 9);
        foreach (var tank in GameManager.s_Tanks.Where(tank => tank != survivor).ToArray())
            Kill(tank, null);
        StepUntil(() => match.nextState == GameState.Preplay);
        StepUntil(() => match.nextState == GameState.Preround);
        GameLoop.StepFor(0.5);
        var points = Scenes.FindAll<SpawnPoint>();
        // Finds for each tank the first spawn point within 1.5 units. Tanks without one give -1
        // and are dropped, and two at the same point count once, so only eight separate places
        // make 8.
        Assert.Equal(8, GameManager.s_Tanks.Select(tank =>
            points.FindIndex(point => Vector3.Distance(point.Position, tank.m_Instance.Position) < 1.5f)).Where(static i => i >= 0)
            .Distinct().Count());
        StepUntil(() => match.state == GameState.Playing);
        Assert.Equal(mines, equipment.GetItensCount());
    }

    [Fact]
    public void A_round_without_survivors_is_a_draw()
    {
        var match = StartMatch("LastManStanding");
        // All tanks fall without a step in between, so the rules find nobody alive when they next
        // look.
        foreach (var tank in GameManager.s_Tanks.ToArray())
            Kill(tank, null);
        StepUntil(() => match.nextState == GameState.Preplay);

        Assert.StartsWith("The round is a draw", Message);
        Assert.All(match.lastLeaderboard, static row => Assert.Equal(0, row.Score));
        StepUntil(() => match.state == GameState.Playing);
        // After the draw a further round begins with all eight tanks.
        Assert.Equal(8, match.TanksLeft(includePlayer: true, includeBots: true));
    }

    /// <summary>
    /// Rows of single players are found by their NetId. Rows of teams have the NetId 0 and are
    /// found by the colour of the player's team instead.
    /// </summary>
    private static bool RowOfOwn(LeaderboardElement row) =>
        row.NetId == Own.m_PlayerIdentity!.NetId || (row.NetId == 0 && row.Color == ColorOf(Own));

    /// <summary>
    /// Tanks of one team share this colour, so the tests compare it to tell friends from enemies.
    /// </summary>
    private static Color ColorOf(TankManager tank) => tank.m_PlayerIdentity!.m_Color;
}
