/*
 * Plays whole campaign levels in the simulated game loop and checks what a player would notice:
 * objectives, arrows, wrecks, music, stars, the display and the result panel. A test starts a
 * level by its name with a given seed, changes the scene by moving objects, dealing damage or
 * raising events, and advances time with Step, StepFor or StepUntil before it reads the outcome.
 * The state under test lives in shared singletons and static lists, such as GameManager.Instance
 * and MissionMark.s_List, so objects are looked up after StartLevel. A replay follows a fixed
 * order: fail an objective, wait for the result panel, call HandlePlayAgain, then wait for
 * GameState.Playing.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Scenery;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Equipment;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Plays the levels of the campaign, started as from the menu.</summary>
public class CampaignTests : MatchTest
{
    /// <summary>
    /// Reads the processor anew at each use, so it stays right after a level change. The cast
    /// throws if no level with single-player rules is running.
    /// </summary>
    private static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    /// <summary>How hard the levels are for real players is measured by the benchmark Levels.</summary>
    [Theory]
    [MemberData(nameof(GuidanceTests.Levels), MemberType = typeof(GuidanceTests))]
    public void A_player_who_never_misses_and_cannot_be_destroyed_wins_and_earns_each_star(string level)
    {
        StartLevel(level, seed: 1);
        // The test gives no input of its own after this line; the added component has to do all
        // the playing.
        Own.m_Instance.Add(new CodePlayer());
        var course = new List<string>();
        // Each pass logs one line and then plays one second, so the log is also the time limit.
        // The 300th entry fails the test after 299 seconds, and the whole course becomes the
        // message.
        while (!Rules.MatchOver)
        {
            // A mark without a target has a null health, which is printed as nothing.
            var marks = MissionMark.s_List.Select(static mark => $"{mark.Position:0} {mark.Target?.currentHealth:0}");
            course.Add($"{Own.m_Instance.Position:0} on the way to {string.Join(", ", marks)}");
            Assert.True(course.Count < 300, string.Join('\n', course));
            GameLoop.StepFor(1);
        }
        Assert.True(Rules.missionSuccessfullyCompleted);
        // Winning alone isn't enough: the objectives behind the stars have to be met too, and a
        // failure names the one that isn't.
        Assert.All(Rules.objectives, static one => Assert.True(one.IsMet, one.objectiveDescription));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_arrow_shows_the_way_from_the_beginning_of_a_stage_until_a_target_is_in_sight()
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        var stages = GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas;
        // The second pass depends on the first: destroying the targets at its end is what makes
        // the next stage active, and the check of stages[stage] then proves it.
        for (var stage = 0; stage < 2; stage++)
        {
            GameLoop.StepFor(0.5);
            StepUntil(static () => Scenes.FindFirst<ArrowGo>() is not null, 4);
            GameLoop.Step();
            var arrow = Scenes.FindFirst<ArrowGo>()!;
            Assert.True(stages[stage].Object.Active);
            // Height is dropped, so only the direction on the map counts. The dot product of two
            // unit vectors must exceed 0.75, which lets the arrow point up to about 41 degrees
            // away from the straight line to the stage.
            var way = (stages[stage].Position - arrow.Position) with { Y = 0 };
            // The road to the stage has bends.
            Assert.True(Vector3.Dot(Vector3.Normalize(way), Vector3.Transform(Vector3.UnitZ, arrow.Rotation)) > 0.75f);
            // The arrow stays in the middle of the picture while the camera moves.
            Own.m_Instance.Position += Vector3.UnitX * 3;
            GameLoop.StepFor(1);
            // The camera's focus is compared at the arrow's own height, so the limit of 0.2 is for
            // the horizontal distance only.
            var focus = arrow.m_CameraControl!.Position;
            Assert.InRange(Vector3.Distance(focus with { Y = arrow.Position.Y }, arrow.Position), 0, 0.2f);
            // Several seconds pass without the tank getting any closer, which shows that the arrow
            // doesn't vanish merely with time.
            GameLoop.StepFor(6);
            Assert.NotNull(Scenes.FindFirst<ArrowGo>());
            // The last corner of the approach is where the way to the target ends. Placing the
            // tank there replaces the drive, and the arrow has to be gone a tenth of a second
            // later.
            Own.m_Instance.Position = MissionMark.Approach.Corners[^1];
            GameLoop.StepFor(0.1);
            Assert.Null(Scenes.FindFirst<ArrowGo>());
            KillTargets();
        }

        static void KillTargets()
        {
            foreach (var target in Scenes.FindAll<Npc>())
                target.Object.Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
        }
    }

    [Fact]
    public void The_wreck_of_the_player_is_gone_when_the_tank_comes_back_in_its_place()
    {
        // No enemies near the start of this level are so dangerous that the tank would come back elsewhere.
        BattleScars.AreShown = true;
        StartLevel("HARVEST_ROAD", seed: 1);
        var place = Own.m_Instance.Position;
        Kill(Own, null);
        GameLoop.StepFor(1);
        // The wreck has to exist first, or the empty list at the end would also pass if wrecks
        // never appeared.
        Assert.Single(Scenes.FindAll<Wreck>());
        StepUntil(static () => Own.IsAlive);
        GameLoop.StepFor(0.5);
        // The missing wreck only means something if the tank really is back where it was
        // destroyed, hence the limit of 2 units.
        Assert.InRange(Vector3.Distance(Own.m_Instance.Position, place), 0, 2);
        Assert.Empty(Scenes.FindAll<Wreck>());
    }

    [Fact]
    public void The_wreck_of_a_player_who_has_lost_a_level_sinks_only_when_the_result_closes()
    {
        // Wrecks are counted below, so this static switch is set before the level starts, as in
        // the other test about wrecks.
        BattleScars.AreShown = true;
        StartLevel("HARVEST_ROAD", seed: 1);
        // Uses up the player's lives without naming their number. Each blow waits until the tank
        // is alive and may move again, so that one life is lost per pass.
        while (!Rules.MatchOver)
        {
            StepUntil(static () => Own is { IsAlive: true, m_enabledMoviment: true });
            Kill(Own, null);
        }
        var result = WindowsManager.Instance!.m_LevelEndPlayer!.Object;
        StepUntil(() => result.Active);
        // The wreck has to outlast 20 seconds of an open result panel, while 3 seconds are enough
        // for it to go once the panel is closed.
        GameLoop.StepFor(20);
        Assert.Single(Scenes.FindAll<Wreck>());
        result.Active = false;
        GameLoop.StepFor(3);
        Assert.Empty(Scenes.FindAll<Wreck>());
    }

    [Fact]
    public void A_level_that_is_played_again_marks_each_target_once_and_all_scenery_stands()
    {
        StartLevel("RUNAWAY_ORE", seed: 1);
        Assert.Equal(2, MissionMark.s_List.Count);
        // Keeps each prop together with its position and up vector as they are now. The object is
        // a live reference, so the last check compares its later pose with these stored values;
        // the up vector reveals a prop that lies toppled in its right place.
        var props = Scenes.FindAll<ImpactedEfect>().ConvertAll(static prop => (prop.Object, prop.Position, prop.Object.Up));
        var (felled, place, _) = props.MinBy(static prop => Vector3.Distance(prop.Position, Own.m_Instance.Position));
        felled.Require<Body>().IsKinematic = false;
        // Scaling by the mass makes the push equally effective whether the nearest prop is light
        // or heavy. The body had to stop being kinematic first, since a kinematic body doesn't
        // react to forces.
        felled.Require<Body>().Push(new Vector3(5, 1, 0) * felled.Require<Body>().Mass);
        GameLoop.StepFor(1);
        // Without proof that the prop has moved, the final comparison would pass even if a replay
        // restored nothing.
        Assert.NotEqual(place, felled.Position);
        Rules.ObjectiveFailed(Rules.objectives[0]);
        StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
        GameManager.Instance!.HandlePlayAgain();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        Assert.Equal(2, MissionMark.s_List.Count);
        Assert.All(props, static prop => Assert.Equal((prop.Position, prop.Up), (prop.Object.Position, prop.Object.Up)));
    }

    [Fact]
    public void A_level_that_is_played_again_begins_at_its_start_even_if_an_enemy_stands_there()
    {
        StartLevel("DRY_WELLS", seed: 1);
        var start = Own.m_Instance.Position;
        // Moves the player's tank 30 units away, so that the start is free for the enemy.
        Own.m_Instance.Position = start - new Vector3(30, 0, 0);
        StepUntil(static () => Scenes.FindAll<LandVehicle>().Exists(static one => one.Object != Own.m_Instance), 30);
        var enemy = Scenes.FindAll<LandVehicle>().Find(static one => one.Object != Own.m_Instance)!;
        Rules.ObjectiveFailed(Rules.objectives[0]);
        StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
        GameManager.Instance!.HandlePlayAgain();
        // This condition also acts: whenever it is asked, it puts the enemy back onto the start if
        // it is still active. The place therefore stays occupied right up to the moment when play
        // begins again.
        StepUntil(() =>
        {
            if (enemy.Object.ActiveInTree)
                enemy.Position = start;
            return GameManager.Instance is { state: GameState.Playing };
        });
        // Until the enemy is gone, the two vehicles push each other aside.
        Assert.InRange(Vector3.Distance(start, Own.m_Instance.Position), 0, 4);
    }

    [Theory]
    [InlineData("FERRYMAN")]
    [InlineData("WHITE_WOLF")]
    [InlineData("THE_WORKS")]
    public void The_music_changes_when_the_boss_is_next(string level)
    {
        StartLevel(level, seed: 1);
        // Kept as the very object, so that the last line can check that the same clip returns.
        var usual = AudioManager.Instance!.MusicSource!.Clip;
        // Switches the last stage on directly instead of playing up to it. No step runs before the
        // next check, so the clip has to change at once.
        GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas[^1].Object.Active = true;
        Assert.Equal("battle duel", AudioManager.Instance.MusicSource.Clip?.Name);
        // The next play starts with the first music.
        Rules.StartRound();
        Assert.Same(usual, AudioManager.Instance.MusicSource.Clip);
    }

    [Fact]
    public void The_launchers_of_the_station_fire_at_players_who_come_near()
    {
        StartLevel("RADIO_SILENCE", seed: 1);
        BeginPlaying();
        var isHit = false;
        // The handler runs for each hit, and |= keeps the flag set, so later damage by another
        // weapon can't clear it.
        Own.m_Health!.onTakeDamage += (_, _, weapon) => isHit |= weapon == Weapon.SmallTrackMissile;
        Own.m_Instance.Position = new Vector3(42, 3, -10);
        // There is no assertion in this test; its verdict lies in this wait for the flag.
        StepUntil(() => isHit, 20);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lorry_full_of_fuel_goes_off_beside_the_player_unless_a_shot_hits_it_before(bool isShot)
    {
        StartLevel("PAYDAY", seed: 1);
        var harm = 0f;
        // With a million points of health, the tank survives both the blast and stray enemies, so
        // a respawn can't disturb the measurement.
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        // Adds up only damage done by the fuel lorry; hits by other weapons count as 0.
        Own.m_Health.onTakeDamage += (amount, _, weapon) => harm += weapon == Weapon.FuelTruck ? amount : 0;
        var start = Own.m_Instance.Position;
        StepUntil(static () => Scenes.FindFirst<LandBombVehicle>() is not null, 30);
        // The lorry is moved close to the player, since a stray shot could hit it on its long way.
        var lorry = Scenes.FindFirst<LandBombVehicle>()!;
        lorry.Position = start - (12 * Vector3.UnitZ);
        Own.m_Instance.Position = start;
        if (isShot)
        {
            // The bullet is taken from the pool and its hit applied directly to the lorry's
            // collider, so neither aim nor flight can spoil the case. Its weapon type is set
            // before the hit is applied.
            var bullet = Pool.Require(Util.k_Pool).Take(Projectiles.Bullet, lorry.Position + Vector3.UnitY).Require<Explosion>();
            bullet.weaponType = Weapon.MachineGun;
            bullet.ApplyHit(lorry.Object.GetInTree<Collider>(), MaterialEfect.Metal);
        }
        // The lorry disappears in both cases, whether it is shot or reaches the player, so this
        // wait serves both.
        StepUntil(static () => Scenes.FindFirst<LandBombVehicle>() is null, 20);
        // One comparison covers both cases: a shot lorry must do no harm at all, and one left
        // alone must do some.
        Assert.Equal(isShot, harm == 0);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_stolen_ore_lies_on_its_lorry_in_each_play()
    {
        StartLevel("RUNAWAY_ORE", seed: 1);
        // The second pass plays in the scene that StartRound has reset, which would show a load
        // that is attached only the first time.
        for (var play = 0; play < 2; play++)
        {
            GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas[^1].Object.Active = true;
            GameLoop.StepFor(2);
            // Single also fails if a lorry of the first play were still there beside the new one.
            var lorry = Scenes.FindAll<LandVehicle>().Single(static one => one.m_VehicleType == VehicleType.Transport);
            Assert.Equal("OreLorry(Clone)", lorry.render?.Name);
            Rules.StartRound();
            GameLoop.StepFor(0.5);
        }
    }

    [Theory]
    [InlineData(-54, 54)]
    [InlineData(-10, 12)]
    [InlineData(2, 10)]
    public void The_stolen_ore_reaches_its_tunnel_unless_the_player_stops_it(float x, float z)
    {
        StartLevel("RUNAWAY_ORE", seed: 1);
        // The player does nothing here and can't be destroyed in practice, so the end of the match
        // is left to the lorry.
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e6f;
        Own.m_Instance.Position = new Vector3(x, 3, z);
        GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas[^1].Object.Active = true;
        GameLoop.StepFor(2);
        var lorry = Scenes.FindAll<LandVehicle>().Single(static one => one.m_VehicleType == VehicleType.Transport);
        StepUntil(static () => Rules.MatchOver, 200);
        Assert.False(Rules.hasWinner);
        // The expected place takes the lorry's own height, so the limit of 7 units is horizontal.
        Assert.InRange(Vector3.Distance(lorry.Position, new Vector3(57, lorry.Position.Y, -11)), 0, 7);
    }

    [Fact]
    public void The_stolen_ore_gets_far_away_from_its_start_even_if_each_shot_hits_it()
    {
        StartLevel("RUNAWAY_ORE", seed: 1);
        var stages = GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas;
        // The first stage is switched off, so that only the last one with the moving ore is in
        // play.
        stages[0].Object.Active = false;
        stages[^1].Object.Active = true;
        GameLoop.StepFor(0.5);
        // Only a mark that moves has a speed above zero, which picks out the lorry.
        var mark = MissionMark.s_List.Find(static one => one.Speed > 0)!;
        var way = mark.WayLeft!.Value;
        var left = way;
        // The pause is the time in which the player's gun loads, charges and turns.
        for (; !Rules.MatchOver; GameLoop.StepFor(1.6))
        {
            // Read before the blow, since that blow may end the match. After the loop, left holds
            // the way that remained just before the final shot.
            left = mark.WayLeft!.Value;
            mark.Target!.TakeDamage(34, Own.m_Instance, Weapon.TankShell);
        }
        Assert.True(Rules.hasWinner);
        // The ratio is the part of the way still ahead. If 100 units were left at first and 40
        // before the last shot, it is 0.4, so the lorry covered 60 percent. The limits stand for
        // 35 to 65 percent covered.
        Assert.InRange(left / way, 0.35f, 0.65f);
    }

    [Fact]
    public void Ordinary_crates_land_away_from_the_ring_for_which_the_player_waits()
    {
        StartLevel("DRY_WELLS", seed: 1);
        StepUntil(static () => MissionMark.s_List.Count > 0);
        var ring = MissionMark.s_List[0].Position;
        // A single drop point could miss the ring by luck, so 300 are drawn, and each must keep at
        // least 8 units away.
        Assert.All(
            Enumerable.Range(0, 300).Select(static _ => CrateSpawner.Instance!.FindDropPoint()),
            place => Assert.True(Vector3.Distance(place, ring) >= 8));
    }

    [Fact]
    public void A_lands_vehicle_is_earned_once_and_kept()
    {
        for (var play = 1; play <= 2; play++)
        {
            StartLevel("FERRYMAN", seed: play);
            // Announces the destruction of a boss instead of fighting one; the event alone has to
            // win the level.
            TimeEventManager.PostNotification(GameConsts.k_EVENT_DESTROY_NPC, new TargetBos());
            StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
            GameLoop.StepFor(6);
            GameManager.Instance!.HandleEndGame();
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
            // The player's data is read only after this restart, so the check covers what was kept
            // and not just what was in memory.
            Front.Restart();
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
            var player = PlayerDataManager.Instance!;
            Assert.True(player.IsTankUnlocked("rhino"));
            // In the second pass the level has been won twice, yet there must still be one entry
            // for the vehicle.
            Assert.Single(player.GetPlayerData("")!.coinsTransactions, static line => line.source.EndsWith("rhino"));
        }
    }

    [Fact]
    public void Stars_of_a_level_look_won_only_when_the_player_cannot_lose_them_any_more()
    {
        StartLevel("HARVEST_ROAD", seed: 1);
        var display = HUDPanel.Instance!.Object.Require<UIMission>();
        // One star is for the health of the player's tank, the other one for destroyed enemies.
        Assert.Equal("open open", Seen());
        // The shield is added on top, so that four fifths of the health are lost after it has
        // taken its part. With a health of 100 and a shield of 50, the damage is 130 and 20 points
        // remain.
        Own.m_Health!.TakeDamage(0.8f * Own.m_Health.startingHealth + Own.m_Health.shieldLevel, null, Weapon.TankShell);
        Assert.Equal("lost open", Seen());
        // Only the events are posted, with blank enemies, so the count rises without any fight.
        for (var i = 0; i < 22; i++)
            TimeEventManager.PostNotification(GameConsts.k_EVENT_DESTROY_NPC, new Npc());
        Assert.Equal("lost won", Seen());

        // Lets the display catch up and then names each visible star by its texture. Whatever is
        // neither the won nor the open texture is reported as "lost".
        string Seen()
        {
            GameLoop.StepFor(0.2);
            return string.Join(' ', display.m_Stars
                .Where(static star => star.Object.Active)
                .Select(star => star.m_AchievedImage!.Texture == display.m_WonStar ? "won"
                    : star.m_AchievedImage.Texture == display.m_OpenStar ? "open" : "lost"));
        }
    }

    [Fact]
    public void Stars_of_an_earlier_play_stay_golden_while_their_tasks_count_again()
    {
        // Has to be stored before the level starts, so that the display finds the stars of an
        // earlier play.
        PlayerDataManager.Instance!.GetLevelData("FIRST_LIGHT").objectivesAchieved = [true, true, true];
        StartLevel("FIRST_LIGHT", seed: 1);
        var display = HUDPanel.Instance!.Object.Require<UIMission>();
        // The timed task is the third objective but the second mark, so the two indexes differ by
        // one.
        var timed = display.m_Marks[1];
        var limit = (TimedFailure)Rules.objectives[2];
        GameLoop.StepFor(0.2);
        // Both sides are read without a step in between, so they show the same moment. The seconds
        // are rounded up: 41.2 left reads "42s".
        Assert.Equal((display.m_WonStar, $"{MathF.Ceiling(limit.TimeLeft)}s"), Seen());
        // Runs just past the limit. The star must then look kept instead of lost, and its
        // countdown must be empty.
        GameLoop.StepFor(limit.TimeLeft + 0.2);
        Assert.Equal((display.m_KeptStar, ""), Seen());

        (Texture?, string) Seen() => (timed.m_AchievedImage!.Texture, timed.m_SummaryText!.Text);
    }

    [Fact]
    public void The_display_says_the_aim_of_the_level_and_counts_the_targets_of_its_stage()
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        var display = HUDPanel.Instance!.Object.Require<UIMission>();
        Assert.Equal(("Drive the raiders out", "", "0 / 6"), Read());
        Kill(Scenes.FindFirst<Npc>()!);
        Assert.Equal(("Drive the raiders out", "", "1 / 6"), Read());
        var seconds = MathF.Ceiling(((TimedFailure)Rules.objectives[2]).TimeLeft);
        Assert.Equal($"Win within {seconds}s", display.m_Stars[1].m_SummaryText!.Text);
        Assert.False(display.m_Task.Object.ActiveInTree);
        GameManager.Instance!.HandleEndGame();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.False(display.m_Plate.Object.Active);

        // The display isn't looked up again, so the test relies on the same panel serving both
        // levels.
        StartLevel("HARVEST_ROAD", seed: 1);
        Kill(Scenes.FindFirst<Npc>()!);
        Assert.Equal(("Fight your way to the mill", "Shoot or run over the soldiers", "1 / 7"), Read());
        // When the number changes, it is larger for a moment, and still keeps its distance from the text.
        Kill(Scenes.FindFirst<Npc>()!);
        var widest = 0f;
        for (var i = 0; i < 30; i++)
        {
            GameLoop.Step();
            // The width on the screen divided by the plain width is the present enlargement: 44
            // over 40 gives 1.1, the least that the peak must reach within these 30 frames.
            widest = MathF.Max(widest, display.m_Progress.Rect.ScreenArea.Width / display.m_Progress.Rect.Width);
            Assert.True(display.m_Progress.Rect.ScreenArea.X > display.m_Task.Rect.ScreenArea.MaxX + 7);
        }
        Assert.InRange(widest, 1.1f, 2);
        // When only the drive to the mill is left, no enemies are marked as targets.
        var stages = GameManager.Instance.Object.Require<AssingObjetiveArea>().objetiveAreas;
        stages[0].Object.Active = false;
        stages[^1].Object.Active = true;
        Assert.Equal(("Fight your way to the mill", "Drive into the ring at the mill", ""), Read());
        // Single returns the only mark, so this checks both that there is just one and that it has
        // no targets.
        Assert.Empty(Assert.Single(MissionMark.s_List).Targets);
        GameManager.Instance.HandleEndGame();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);

        (string Goal, string Task, string Progress) Read()
        {
            // Waits for the display to update. The number can stand beside the task or beside the
            // goal, and joining the two texts finds it in either place.
            GameLoop.StepFor(0.3);
            return (display.m_Goal.Text, display.m_Task.Text, display.m_Progress.Text + display.m_GoalProgress.Text);
        }

        // Within this test, this local function hides the Kill with two arguments that other tests
        // call.
        static void Kill(Npc enemy) => enemy.Object.Require<HealthCustom>().TakeDamage(1e6f, Own.m_Instance, Weapon.TankShell);
    }

    [Fact]
    public void A_defeat_says_what_destroyed_the_player_most_often_in_this_play()
    {
        StartLevel("PAYDAY", seed: 1);
        var end = WindowsManager.Instance!.m_LevelEndPlayer!.Object.Require<UILevelEndPanel>();
        // Four mines against two shells. The blows must also use up the player's lives, since Lose
        // then waits for the result panel.
        Lose(Weapon.TankMine, Weapon.TankShell, Weapon.TankMine, Weapon.TankShell, Weapon.TankMine, Weapon.TankMine);
        Assert.Equal("Mines got you. Shoot them from afar, or drive around them.", end.m_txMsg.Text);
        GameLoop.StepFor(4);
        GameManager.Instance!.HandlePlayAgain();
        // Fire leads this play by 4 to 2, but over both plays mines would lead by 6 to 4. The
        // expected text therefore appears only if the count starts afresh.
        Lose(Weapon.Fire, Weapon.TankMine, Weapon.Fire, Weapon.TankMine, Weapon.Fire, Weapon.Fire);
        Assert.Equal(Strings.GetValue("LevelEndPlayer.byFire"), end.m_txMsg.Text);
        GameLoop.StepFor(4);
        GameManager.Instance!.HandlePlayAgain();
        Lose(Weapon.none, Weapon.TankShell, Weapon.none, Weapon.TankShell, Weapon.none, Weapon.none);
        Assert.Equal(Strings.GetValue("LevelEndPlayer.byAccident"), end.m_txMsg.Text);

        // HandlePlayAgain doesn't finish the replay by itself, so this first waits for a closed
        // panel and a running game. It then deals one deadly blow per life. The weapons are a
        // span, which a lambda can't capture, so the waits mustn't refer to it.
        void Lose(params ReadOnlySpan<Weapon> weapons)
        {
            StepUntil(() => !end.Object.Active && GameManager.Instance is { state: GameState.Playing });
            foreach (var weapon in weapons)
            {
                StepUntil(static () => Own is { IsAlive: true, m_enabledMoviment: true });
                Own.m_Health!.TakeDamage(1e6f, null, weapon);
            }
            StepUntil(() => end.Object.Active);
        }
    }

    [Fact]
    public void The_camera_shows_a_winner_among_guests_and_is_free_again_when_the_result_closes()
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        StepUntil(static () => Own is { IsAlive: true, m_enabledMoviment: true });
        var view = GameManager.Instance!.m_CameraControl!;
        // Remembered before the victory, to check that the camera turns back exactly to it.
        var usual = view.Rotation;
        var gun = Pool.Require(Util.k_Pool).Take(GunStand.Template, Own.m_Instance.Position + Vector3.UnitZ * 6);
        gun.Require<mg_stand>().SetLeader(Own.m_Instance);
        NetServer.Spawn(gun);
        GameLoop.Step();
        // The player's health bar and the signs of a gun that belongs to the player must be hidden
        // during the celebration. They are checked as visible first, or their absence would prove
        // nothing.
        SceneObject[] signs =
        [
            Own.m_Instance.GetInTree<UIHealthBar>()!.Object, gun.GetInTree<Canvas>()!.Object, gun.GetInTree<LaserBeam>()!.Object,
        ];
        Assert.All(signs, sign => Assert.True(IsDrawn(sign)));
        Rules.ObjectiveAchieved(Rules.objectives[0]);
        var result = WindowsManager.Instance!.m_LevelEndPlayer!.Object;
        StepUntil(() => result.Active);
        GameLoop.StepFor(5);
        // Compared as beginnings of names, so that an instance such as "Fan(Clone)" counts too.
        string[] guests = ["FlagWaver", "Fan", "King", "Skeleton"];
        Assert.InRange(
            Scenes.FindAll<Animator>()
                .Count(one => guests.Any(guest => one.Object.Name.StartsWith(guest, StringComparison.Ordinal))),
            2, 6);
        Assert.NotEmpty(CameraControl.s_Story);
        Assert.Equal(view.StillSize!.Value, view.mainCamera!.HalfHeight, 0.2f);
        var display = HUDPanel.Instance!.Object.Require<UiGroup>();
        Assert.Equal(0, display.Alpha);
        Assert.All(signs, sign => Assert.False(IsDrawn(sign)));

        // Closing the panel must undo everything within a single step: the story, the fixed size,
        // the hidden display, the rotation and the signs.
        result.Active = false;
        GameLoop.Step();
        Assert.Empty(CameraControl.s_Story);
        Assert.Null(view.StillSize);
        Assert.Equal(1, display.Alpha);
        Assert.Equal(0, Rotations.Angle(usual, view.Rotation), 0.1f);
        Assert.All(signs, sign => Assert.True(IsDrawn(sign)));

        // A sign can be hidden by being inactive or by a layer that the camera leaves out, and
        // both count as not drawn.
        bool IsDrawn(SceneObject sign) => sign.ActiveInTree && Layers.Contains(view.mainCamera!.LayerMask, sign.Layer);
    }

    [Fact]
    public void Enemies_that_are_left_after_a_victory_stop_and_show_a_white_flag()
    {
        StartLevel("DEPOT_NINE", seed: 1);
        StepUntil(static () => Own is { IsAlive: true, m_enabledMoviment: true });
        SceneObject? enemy = null;
        // The condition stores its find as well as testing it, so the enemy is known when the wait
        // ends.
        StepUntil(() => (enemy = GameManager.s_Vehicles.Find(IsOnLongWay)) is not null, 60);
        Own.m_Instance.Position = enemy!.Position + new Vector3(12, 1, 0);
        Rules.ObjectiveAchieved(Rules.objectives[0]);
        // Two seconds are allowed for braking; during the next three, the enemy may move by no
        // more than 0.1.
        GameLoop.StepFor(2);
        var end = enemy.Position;
        GameLoop.StepFor(3);
        Assert.Equal(0, Vector3.Distance(enemy.Position, end), 0.1f);
        Assert.Contains(enemy.Children, static child => child.Name.StartsWith("WhiteFlag", StringComparison.Ordinal));

        // Accepts only a vehicle with more than 25 units still to go and a speed above 2, so its
        // later halt can't be explained by arrival.
        static bool IsOnLongWay(SceneObject one) => one != Own.m_Instance
            && one.Get<NavigationAgent>() is { RemainingDistance: > 25 } agent && agent.Velocity.Length() > 2;
    }
}
