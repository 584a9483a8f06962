/*
 * Builds small single-player levels in code, plays them in the running game, and checks when a
 * level ends, which objectives count as won, what is saved and what is paid. A test hands Play a
 * number of lives and callbacks that add objectives, and Play returns once the game is running.
 * Helpers then cause events, such as a destroyed target, an arrival or a hit, and the test steps
 * the game loop until the rules have reacted. Results are read from the current rules processor,
 * the saved level data or the results panel. PlayAgain expects a play that has already ended.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Mines;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

/// <summary>
/// The order of the callbacks given to Play matters: the objective at index 0 is the primary one
/// and decides the level, the later ones are extra stars. Objectives that forbid something, such as
/// DontDie or NoPowerUp, begin a play as NewlyUnlocked and fall to Locked when broken. Those that
/// demand something, such as Collection, begin as Locked.
/// </summary>
public class CampaignRulesTests : MatchTest
{
    /// <summary>
    /// Looked up anew at each use, so that after a restart the tests read the processor that the
    /// game manager holds then, not one kept from the previous play.
    /// </summary>
    private static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    [Fact]
    public void The_last_life_decides_and_only_a_won_level_is_remembered()
    {
        // One life means one return: the first death leaves the match open and the second ends it.
        // The second death also exceeds m_MaxDie = 1, so neither objective is met in this play.
        Play(lives: 1, static level => level.Add<NpcKillLimit>().m_KillsForSuccess = 1, static level =>
            level.Add<DontDie>().m_MaxDie = 1);
        Kill(Own, null);
        StepUntil(() => Own.IsAlive);
        Assert.False(Rules.MatchOver);
        Kill(Own, null);
        StepUntil(() => GameManager.Instance!.nextState == GameState.EndGame);
        Assert.Equal((true, false), (Rules.MatchOver, Rules.hasWinner));
        // Read before the restart, because the same two entries turn true after the win further
        // down.
        Assert.Equal([false, false], Saved());

        // Enter alone begins again, once the battle's keys have rested.
        GameLoop.StepFor(4);
        InputFeed.Tap(Key.Enter);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        // The kill limit waits for its kill again, and DontDie has forgotten the two deaths of the
        // lost play.
        Assert.Equal([LockState.Locked, LockState.NewlyUnlocked], States());
        // The lives are back at the level's full number as well, not at what the lost play left.
        Assert.Equal(1, Own.m_Health!.lives);
        Destroy<Npc>(Own);
        StepUntil(() => GameManager.Instance!.nextState == GameState.EndGame);
        Assert.True(Rules.missionSuccessfullyCompleted);
        GameManager.Instance!.HandleEndGame();
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal([true, true], Saved());
        Assert.Empty(Complaints);
    }

    /// <summary>What happens, and what becomes of an objective that isn't the first.</summary>
    public static TheoryData<string, LockState, Action<SceneObject>, Action> Stars => new()
    {
        {
            "three of any kind", LockState.NewlyUnlocked, static level => level.Add<NpcKillLimit>(),
            static () => { Destroy<Npc>(Own); Destroy<TargetNpc>(Own); Destroy<TargetBos>(null); }
        },
        {
            "killed by others", LockState.Locked, static level => level.Add<NpcKillLimit>().m_KillsForSuccess = 1,
            static () => Destroy<Npc>(null)
        },
        {
            "a boss that others killed", LockState.NewlyUnlocked, static level => level.Add<KillBos>().m_KillsForSuccess = 1,
            static () => Destroy<TargetBos>(null)
        },
        { "a target that escapes", LockState.Locked, static level => level.Add<Chase>(), static () => Enter(important: true) },
        {
            "an escort that arrives", LockState.NewlyUnlocked, static level => level.Add<Escort>(),
            static () => Enter(important: true)
        },
        { "somebody else arrives", LockState.Locked, static level => level.Add<Escort>(), static () => Enter(important: false) },
        {
            "one more death than allowed", LockState.Locked, static level => level.Add<DontDie>().m_MaxDie = 0,
            static () => Kill(Own, null)
        },
        {
            "a scratch", LockState.NewlyUnlocked, static level => level.Add<DontTakeDamage>().m_HealthRatio = 0.5f,
            static () => Damage(0.2f, Weapon.TankShell)
        },
        {
            "a heavy hit", LockState.Locked, static level => level.Add<DontTakeDamage>().m_HealthRatio = 0.5f,
            static () => Damage(0.7f, Weapon.TankShell)
        },
        {
            "a hit by a mine", LockState.Locked, static level => level.Add<DontTakeDamageByMine>(),
            static () => Damage(0.2f, Weapon.TankMine)
        },
        {
            "a hit by a shell", LockState.NewlyUnlocked, static level => level.Add<DontTakeDamageByMine>(),
            static () => Damage(0.2f, Weapon.TankShell)
        },
        {
            "an item", LockState.Locked, static level => level.Add<NoPowerUp>(),
            static () => TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, Own.m_Health!.NetId)
        },
        {
            "coins won", LockState.NewlyUnlocked, static level => level.Add<CoinCollection>().m_CollectionLimit = 30,
            static () => Earn(20, 10)
        },
        {
            "old savings", LockState.Locked, static level => level.Add<CoinCollection>().m_CollectionLimit = 30,
            static () => Earn(20)
        },
        {
            "time over", LockState.Locked, static level => level.Add<TimedFailure>().m_Timer = 1,
            static () => GameLoop.StepFor(1.1)
        },
        {
            "time held out", LockState.NewlyUnlocked, static level => level.Add<TimedSuccess>().m_Timer = 1,
            static () => GameLoop.StepFor(1.1)
        },
    };

    /// <summary>
    /// Puts the objective under test at index 1, behind a GetToLocation that only an arrival in a
    /// zone fulfils. So most events change the star without ending the level, and the star's state
    /// can be read while the match is still open.
    /// </summary>
    [Theory, MemberData(nameof(Stars))]
    public void A_star_is_won_or_lost_by_what_happens(
        string what, LockState expected, Action<SceneObject> objective, Action happens)
    {
        // Savings from before the level must not count towards CoinCollection. With 500 already
        // owned, earning 20 still misses the limit of 30, while 20 + 10 reaches it.
        PlayerDataManager.Instance!.AddCurrency(500, "test", "", pAutoSave: false);
        // With three lives, the single death in the DontDie case costs the star but doesn't end
        // the match.
        Play(lives: 3, static level => level.Add<GetToLocation>(), objective);
        happens();
        GameLoop.StepFor(0.1);
        Assert.True(expected == Rules.objectives[1].lockState, $"{what}: {Rules.objectives[1].lockState}");
        // These three cases send a truck into a zone, which fulfils the primary GetToLocation
        // whoever drives it. In the other cases the match must still be open.
        Assert.Equal(what is "a target that escapes" or "an escort that arrives" or "somebody else arrives", Rules.MatchOver);
    }

    /// <summary>
    /// Breaks NoPowerUp and completes only half of Collection in a play that is won, then checks
    /// that the next play starts from fresh states.
    /// </summary>
    [Fact]
    public void Stars_of_an_earlier_play_stay_and_count_anew_in_the_next()
    {
        Play(
            lives: 3,
            static level => level.Add<GetToLocation>(),
            static level => level.Add<NoPowerUp>(),
            static level => level.Add<Collection>().m_CollectionLimit = 2);
        // The item has to be used before the arrival, since the arrival ends the play.
        TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, Own.m_Health!.NetId);
        Enter(important: false);
        StepUntil(() => GameManager.Instance!.nextState == GameState.EndGame);
        PlayAgain();
        // GetToLocation is open again although it was just won, NoPowerUp is intact again although
        // it was broken, and the one arrival of two is forgotten.
        Assert.Equal([LockState.Locked, LockState.NewlyUnlocked, LockState.Locked], States());
        // A second use shows that the objective still reacts to the event after a restart, and
        // doesn't merely show its initial state.
        TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, Own.m_Health!.NetId);
        Assert.Equal(LockState.Locked, Rules.objectives[1].lockState);
    }

    /// <summary>What happens, and whether that wins a level with this objective, loses it or decides nothing.</summary>
    public static TheoryData<string, bool?, Action<SceneObject>, Action> Levels => new()
    {
        { "prey escapes", false, static level => level.Add<Chase>(), static () => Enter(important: true) },
        { "one of several escapes", false, static level => level.Add<ChaseAndDestroy>(), static () => Enter(important: true) },
        { "somebody else arrives", null, static level => level.Add<Chase>(), static () => Enter(important: false) },
        { "the escorted arrives", true, static level => level.Add<Escort>(), static () => Enter(important: true) },
        { "the escorted falls", false, static level => level.Add<Escort>(), static () => DestroyMaster() },
        { "a guard falls", null, static level => level.Add<Escort>(), static () => Destroy<TargetNpc>(Own) },
        {
            "no boss falls", null, static level => level.Add<KillBos>().m_KillsForSuccess = 1,
            static () => Destroy<TargetNpc>(Own)
        },
    };

    /// <summary>
    /// Here the objective under test is the primary one, and DontDie is a star that stays fulfilled
    /// because nobody destroys the player. That makes visible whether a fulfilled star is saved
    /// when the level is lost.
    /// </summary>
    [Theory, MemberData(nameof(Levels))]
    public void The_first_objective_wins_or_loses_the_level_and_a_loss_brings_no_star(
        string what, bool? isWon, Action<SceneObject> objective, Action happens)
    {
        Play(lives: 3, objective, static level => level.Add<DontDie>());
        happens();
        GameLoop.StepFor(0.1);
        // While the match is open the result is null, so one comparison covers won, lost and
        // undecided.
        Assert.True(isWon == (Rules.MatchOver ? Rules.hasWinner : null), what);
        // An undecided level has no end to wait for, so the steps below would never see EndGame.
        if (isWon is null)
            return;
        StepUntil(static () => GameManager.Instance!.nextState == GameState.EndGame);
        GameManager.Instance!.HandleEndGame();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Both entries follow the result: a loss saves false even for DontDie, which was kept.
        Assert.Equal([isWon.Value, isWon.Value], Saved());
    }

    /// <summary>What isn't enough for a result, and doesn't add up over two plays.</summary>
    public static TheoryData<string, LockState, Action<SceneObject>, Action> HalfWays => new()
    {
        {
            "one kill of two", LockState.Locked, static level => level.Add<NpcKillLimit>().m_KillsForSuccess = 2,
            static () => Destroy<Npc>(Own)
        },
        {
            "one place of two", LockState.Locked, static level => level.Add<Collection>().m_CollectionLimit = 2,
            static () => Enter(important: false)
        },
        {
            "20 coins of 30", LockState.Locked, static level => level.Add<CoinCollection>().m_CollectionLimit = 30,
            static () => Earn(5, 15)
        },
        {
            "the one death that is allowed", LockState.NewlyUnlocked, static level => level.Add<DontDie>().m_MaxDie = 1,
            static () => Kill(Own, null)
        },
        {
            "half the time", LockState.NewlyUnlocked, static level => level.Add<TimedFailure>().m_Timer = 6,
            static () => GameLoop.StepFor(1)
        },
        {
            "half the time held out", LockState.Locked, static level => level.Add<TimedSuccess>().m_Timer = 6,
            static () => GameLoop.StepFor(1)
        },
    };

    /// <summary>
    /// Repeats the same insufficient event in three plays. If a counter survived a restart, the
    /// second play would give it away: 1 + 1 kills reach 2, 20 + 20 coins pass 30, and two deaths
    /// exceed the one allowed.
    /// </summary>
    [Theory, MemberData(nameof(HalfWays))]
    public void Each_play_counts_from_nothing(string what, LockState expected, Action<SceneObject> objective, Action happens)
    {
        Play(lives: 3, static level => level.Add<KillBos>(), objective);
        for (var play = 1; play <= 3; play++)
        {
            happens();
            GameLoop.StepFor(0.1);
            Assert.True(expected == Rules.objectives[1].lockState, $"{what}, play {play}: {Rules.objectives[1].lockState}");
            // None of the events fulfils or fails the primary KillBos, so the test fails it by
            // hand to end the play. The star must be checked before that.
            Rules.ObjectiveFailed(Rules.objectives[0]);
            StepUntil(static () => GameManager.Instance!.nextState == GameState.EndGame);
            PlayAgain();
        }
    }

    /// <summary>
    /// The order of the two deaths decides: when the ordinary target falls first, the master's
    /// death no longer wins the star. In the next play the master falls alone, and the star is won.
    /// </summary>
    [Fact]
    public void An_escort_that_falls_before_its_master_spoils_only_this_play()
    {
        Play(lives: 3, static level => level.Add<KillBos>(), static level => level.Add<EscortUntilTargetDies>());
        Destroy<TargetNpc>(Own);
        DestroyMaster();
        // Checked without stepping the game, so the rules have to take in both deaths during the
        // calls themselves.
        Assert.Equal(LockState.Locked, Rules.objectives[1].lockState);
        Rules.ObjectiveFailed(Rules.objectives[0]);
        StepUntil(static () => GameManager.Instance!.nextState == GameState.EndGame);
        PlayAgain();
        DestroyMaster();
        Assert.Equal(LockState.NewlyUnlocked, Rules.objectives[1].lockState);
    }

    /// <summary>
    /// Wins the same level id twice. The objective's 75 coins are paid the first time only, whereas
    /// the 5 coins added after the end are paid in both plays.
    /// </summary>
    [Fact]
    public void A_won_level_pays_once_and_its_panel_leads_back_to_the_menu()
    {
        const int coins = 75;
        const int late = 5;
        var player = PlayerDataManager.Instance!;
        for (var play = 1; play <= 2; play++)
        {
            // The primary objective stands alone here, so the level's own reward of 10 is not
            // paid: the first win brings 75, not 85.
            Play(lives: 1, static level => level.Add<GetToLocation>().reward = new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, coins));
            UISelecteTerritory.s_lastSelect = new SceneObject("Chosen").Add<UISelecteTerritory>();
            Enter(important: false);
            var panel = WindowsManager.Instance!.m_LevelEndPlayer!.Object;
            StepUntil(() => panel.Active);
            // Whoever presses it in the heat of the battle is not to miss the results.
            InputFeed.Tap(Key.Escape);
            GameLoop.StepFor(6);
            // Play 1 expects 75 + 0 * 5 = 75. Play 2 expects 75 + 1 * 5 = 80, which is the first
            // reward and the late coins of play 1, with nothing for winning again.
            Assert.Equal(coins + (play - 1) * late, player.Currency);
            // Coins roll on when the level is over.
            player.AddRoundCurrency(player.CurrentUserID, late);
            GameLoop.StepFor(3);
            var end = panel.Require<UILevelEndPanel>();
            // The panel shows what this play brought, not the balance: 75 + 5 gives "+80" in play
            // 1, and 0 + 5 gives "+5" in play 2.
            Assert.Equal($"+{(play == 1 ? coins : 0) + late}", end.m_rewards[0].text.Text);
            if (play == 1)
                end.m_BackButton.Submit();
            else
                InputFeed.Tap(Key.Escape);
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
            // Play adds an entry with the id "test" at each call, so the old one has to go before
            // the second round.
            GameSettings.Instance!.singlePlayerMapList.itemList.Clear();
            // After the first victory the map leads on to the next level.
            Assert.Equal(play == 1, UISelecteTerritory.s_lastSelect is null);
        }
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The program is restarted while the results are still shown, without HandleEndGame. Stars and
    /// coins must therefore have been stored by the time the panel appears.
    /// </summary>
    [Fact]
    public void Whoever_ends_the_program_on_the_results_has_won_all_the_same()
    {
        Win();
        Front.Restart();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal([true, true], Saved());
        // 50 for the primary objective, 25 for the star and 10 for the level with all its stars
        // make 85. Winning again below adds nothing.
        Assert.Equal(85, PlayerDataManager.Instance!.Currency);
        Win();
        Assert.Equal(85, PlayerDataManager.Instance.Currency);

        void Win()
        {
            Play(
                lives: 1,
                static level => level.Add<GetToLocation>().reward = new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 50),
                static level => level.Add<DontDie>().reward = new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 25));
            Enter(important: false);
            StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
            GameLoop.StepFor(1);
        }
    }

    /// <summary>
    /// Lays one mine in each of three plays. A mine left in the scene would break the first check
    /// of the next play, and a used or doubled stock would break the count of 3 out of 3.
    /// </summary>
    [Fact]
    public void A_level_begins_again_without_the_last_plays_mines_and_with_no_more_of_them_on_board()
    {
        Play(lives: 0, static level => level.Add<KillBos>());
        for (var play = 1; play <= 3; play++)
        {
            Assert.Empty(Scenes.FindAll<MineActivation>());
            var mines = Own.m_PlayMove!.secondaryWeapon!.GetByTypeSecondaryWeapons(ArtefactType.TankMine);
            Assert.Equal((3, 3), (mines.Count, mines.MaxNum));
            InputFeed.Tap(Key.B);
            GameLoop.StepFor(1);
            Assert.Single(Scenes.FindAll<MineActivation>());
            Rules.ObjectiveFailed(Rules.objectives[0]);
            StepUntil(static () => GameManager.Instance!.nextState == GameState.EndGame);
            PlayAgain();
        }
        // Whoever lays the same mine next gets no help from its last owner, and gives him none.
        var again = Pool.Require(GameConsts.PoolName).Take(MineTemplates.TankMine, new Vector3(0, 50, 0));
        Assert.Null(again.Require<Explosion>().computerKills);
    }

    /// <summary>
    /// The account changes twice between the start and the win, and the result is looked up for
    /// whoever is signed in at the end.
    /// </summary>
    [Fact]
    public void Whoever_signs_in_during_a_level_wins_it_for_his_account()
    {
        Play(lives: 1, static level => level.Add<GetToLocation>());
        PlayerDataManager.Instance!.selectCurrentPlayer("ann", "");
        PlayerDataManager.Instance.selectCurrentPlayer("ben", "");
        Enter(important: false);
        StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
        Assert.Equal([true], Saved());
    }

    /// <summary>
    /// With no lives the first death loses the level. Continuing has to bring back a tank that can
    /// drive, hide the end screen and leave the timed objective able to finish.
    /// </summary>
    [Fact]
    public void A_lost_level_goes_on_with_a_living_tank()
    {
        Play(lives: 0, static level => level.Add<TimedSuccess>().m_Timer = 10);
        Kill(Own, null);
        StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
        // Longer than the level's 10 seconds, so the time spent on the results outlasts the whole
        // timer before the player goes on.
        GameLoop.StepFor(12);
        GameManager.Instance!.HandleContinueGame();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        GameLoop.StepFor(1);
        Assert.True(Own.IsAlive && Own.m_enabledMoviment);
        Assert.False(HUDPanel.Instance!.endRoundScreen.Object.Active);
        StepUntil(static () => Rules.missionSuccessfullyCompleted);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Goes through three losses and checks which button is offered: play again after a failed
    /// objective, the video after a death, and play again once more when the tank dies after the
    /// video has already been used in that play.
    /// </summary>
    [Fact]
    public void A_lost_level_goes_on_for_a_video_and_next_time_begins_anew()
    {
        Front.Restart("-ads");
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Events that were due wait so long for a time server.
        GameLoop.StepFor(65);
        Play(lives: 0, static level => level.Add<GetToLocation>());
        // Fetched once, since the same panel serves all three losses.
        var end = WindowsManager.Instance!.m_LevelEndPlayer!.Object.Require<UILevelEndPanel>();
        // Another life would change nothing: who had to be guarded is gone.
        Lose(static () => Rules.ObjectiveFailed(Rules.objectives[0]));
        Assert.Equal((true, false), (end.m_bbPlayAgain.Object.Active, end.m_bbAdOffer.Object.Active));
        InputFeed.Tap(Key.Enter);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        Lose(Die);
        Assert.Equal((false, true), (end.m_bbPlayAgain.Object.Active, end.m_bbAdOffer.Object.Active));
        end.m_bbAdOffer.Submit();
        GameLoop.StepFor(7);
        InputFeed.Tap(Key.Enter);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing } && Own.IsAlive);
        Lose(Die);
        Assert.Equal((true, false), (end.m_bbPlayAgain.Object.Active, end.m_bbAdOffer.Object.Active));
        Assert.Empty(Complaints);

        static void Die() => Kill(Own, null);

        // Waits until the panel is up and then five seconds more, so that the Enter or button
        // press that follows is accepted.
        void Lose(Action how)
        {
            how();
            StepUntil(() => end.Object.Active);
            GameLoop.StepFor(5);
        }
    }

    private static LockState[] States() => [.. Rules.objectives.Select(static one => one.lockState)];

    /// <summary>
    /// The id must match the itemId that Play sets. The entries are in the order of the level's
    /// objectives.
    /// </summary>
    private static List<bool> Saved() => PlayerDataManager.Instance!.GetLevelData("test").objectivesAchieved;

    /// <summary>
    /// Needs at least one objective, because index 0 is marked as primary and an empty array would
    /// throw. Each call makes a template with a name of its own, but keeps the id "test", so that
    /// repeated wins count as the same level.
    /// </summary>
    private void Play(sbyte lives, params Action<SceneObject>[] objectives)
    {
        var rules = new Template($"Level {Guid.NewGuid()}", level =>
        {
            // The objectives have to be on the level before the processor's list is filled from
            // it, or the list would miss them.
            foreach (var add in objectives)
                add(level);
            var processor = level.Add<SinglePlayerRulesProcessor>();
            processor.m_lives = lives;
            processor.m_Objectives = [.. level.GetAll<Objective>()];
            processor.m_Objectives[0].isPrimaryObjective = true;
        });
        var level = new SceneItemDetail
        {
            itemId = "test",
            sceneName = Map,
            rulesProcessor = rules,
            // Only with all stars, of which there must be one.
            reward = [new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 10)],
        };
        GameSettings.Instance!.singlePlayerMapList.itemList.Add(level);
        LobbyManager.Instance!.CreateSinglePlayerGame(level);
        LobbyManager.Instance.startSinglePlay("");
        // The property pattern is simply false while there is no game manager yet, where a plain
        // member access would throw.
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
    }

    /// <summary>
    /// Call it when the play has reached EndGame. It restarts the level through the game manager
    /// instead of building a new one, so anything left over from the last play would show.
    /// </summary>
    private void PlayAgain()
    {
        GameLoop.StepFor(4);
        GameManager.Instance!.HandlePlayAgain();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
    }

    /// <summary>
    /// Spawns a target of type T and destroys it at once with far more damage than it can bear. A
    /// null killer stands for a death that isn't the player's doing. No frame is stepped here, so
    /// the caller does that if the rules need one.
    /// </summary>
    private static void Destroy<T>(TankManager? killer, Action<T>? prepare = null) where T : Npc, new()
    {
        var target = new SceneObject("Target");
        target.Add<Engine.Multiplayer.NetObject>();
        var health = target.Add<HealthCustom>();
        var npc = target.Add<T>();
        // Runs before the spawn, so that a flag such as isPrimaryObjective is already set when the
        // target enters the game.
        prepare?.Invoke(npc);
        Engine.Multiplayer.NetServer.Spawn(target);
        health.TakeDamage(1e6f, killer?.m_Instance, Weapon.TankShell);
    }

    private static void DestroyMaster() => Destroy<TargetNpc>(null, static master => master.isPrimaryObjective = true);

    /// <summary>Something drives into a zone.</summary>
    private static void Enter(bool important)
    {
        // The truck and its trailer bring two colliders into the zone but must count as one
        // arrival: one call leaves a Collection with a limit of 2 unfinished.
        var zone = new SceneObject("Zone");
        zone.Position = new Vector3(0, 50, 0);
        zone.Add(new BoxCollider { IsTrigger = true });
        zone.Add<TargetZone>();
        var truck = new SceneObject("Truck");
        truck.Position = zone.Position;
        // A kinematic body isn't pulled down by gravity, so the truck stays in the zone at this
        // height.
        truck.Add(new Body { IsKinematic = true });
        truck.Add<BoxCollider>();
        new SceneObject("Trailer", truck).Add<BoxCollider>();
        if (important)
        {
            truck.Add<HealthCustom>();
            truck.Add<TargetNpc>().isPrimaryObjective = true;
        }
        // Gives the physics time to report the contact. Both objects are then removed, so that the
        // next call is a new arrival.
        GameLoop.StepFor(0.1);
        zone.Destroy();
        truck.Destroy();
    }

    /// <summary>
    /// Takes the shield away first, so that it can't absorb the hit. The share refers to the
    /// starting health: with a limit of 0.5, a hit of 0.2 keeps the star and one of 0.7 loses it.
    /// Without bots the hit has no attacker.
    /// </summary>
    private static void Damage(float share, Weapon weapon)
    {
        Own.m_Health!.SetShieldLevel(0);
        Own.m_Health.TakeDamage(Own.m_Health.startingHealth * share, Bots.FirstOrDefault()?.m_Instance, weapon);
    }

    /// <summary>
    /// Books each amount in a call of its own, so that the cases also test the adding up: 20 and 10
    /// reach a limit of 30, 5 and 15 don't.
    /// </summary>
    private static void Earn(params int[] coins)
    {
        foreach (var some in coins)
            PlayerDataManager.Instance!.AddRoundCurrency("", some);
    }
}
