/*
 * Checks objectives in two roles: as the first one, which decides the level, and as later ones,
 * which earn or lose stars. Most cases are rows of data with a name, the expected outcome, an
 * action that adds the objective and an action that causes the event. A theory builds the level
 * with Play, triggers the event, steps the loop briefly and reads the state from Rules. Several
 * tests then call LoseAndPlayAgain and repeat the event, which shows that nothing is carried over
 * between plays.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Tests.Match;

/// <summary>The objectives that decide a level, and those that earn or lose its stars.</summary>
public class ObjectiveTests : MadeUpLevel
{
    /// <summary>An event, and the state of a star's objective after it.</summary>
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
            "an item for somebody else", LockState.NewlyUnlocked, static level => level.Add<NoPowerUp>(),
            static () => TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, Own.m_Health!.NetId + 1000)
        },
        {
            "coins won, and some lost", LockState.NewlyUnlocked, static level => level.Add<CoinCollection>().m_CollectionLimit = 30,
            static () => { Earn(20); PlayerDataManager.Instance!.RemoveRoundCurrency("", 15); Earn(10); }
        },
        {
            "coins won", LockState.NewlyUnlocked, static level => level.Add<CoinCollection>().m_CollectionLimit = 30,
            static () => Earn(20, 10)
        },
        {
            "coins won, with a cloud save loaded between", LockState.Locked,
            static level => level.Add<CoinCollection>().m_CollectionLimit = 30,
            static () =>
            {
                Earn(20);
                // Loading a save in the middle of a play must neither add to the coins won nor
                // count them again. 20 and 5 make 25 of 30, so the star stays locked, while
                // counting the 20 twice would give 45 and unlock it.
                PlayerDataManager.Instance!.MagerDataStore(new DataStore(), replace: false, join: false);
                Earn(5);
            }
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

    [Fact]
    public void The_texts_of_objectives_name_their_numbers()
    {
        // The objectives hang on a bare object without a match, so their texts have to come from
        // their own fields.
        var level = new SceneObject("level");
        Objective[] all =
        [
            level.Add(new NpcKillLimit { m_KillsForSuccess = 4 }),
            level.Add(new NpcKillLimit { m_KillsForSuccess = 4, m_IsSecondaryEnemy = true }),
            level.Add(new DontTakeDamage { m_HealthRatio = 0.5f }),
            level.Add(new CoinCollection { m_CollectionLimit = 30 }),
            level.Add(new TimedSuccess { m_Timer = 20 }),
        ];
        // The numbers in the texts aren't always the raw fields: a ratio of 0.5 reads as 50%, and
        // the objective for secondary enemies names 3 where m_KillsForSuccess is 4.
        Assert.Equal(
            ["Kill 4 enemies", "Kill 3 escorting tanks", "Keep health above 50%", "Collect 30 coins", "Survive for 20 seconds"],
            all.Select(static one => one.objectiveDescription));
    }

    /// <summary>
    /// The star's objective sits at index 1, behind a GetToLocation that decides the level. Events
    /// that leave the level open are repeated in a second play, which must end in the same state.
    /// </summary>
    [Theory, MemberData(nameof(Stars))]
    public void Events_win_or_lose_a_star_in_each_play(
        string what, LockState expected, Action<SceneObject> objective, Action happens)
    {
        // These 500 coins are savings from before the level. If they counted, the row that earns
        // 20 of 30 coins would unlock its star.
        PlayerDataManager.Instance!.AddCurrency(500, "test", "", pAutoSave: false);
        // Three lives leave room for the row in which the player dies once, as that death must not
        // end the level.
        Play(lives: 3, static level => level.Add<GetToLocation>(), objective);
        for (var play = 1; play <= 2; play++)
        {
            happens();
            // The short step lets the game react to the event before the state is read.
            GameLoop.StepFor(0.1);
            Assert.True(expected == Rules.objectives[1].lockState, $"{what}, play {play}: {Rules.objectives[1].lockState}");
            // These three events bring a vehicle into a zone, which ends the level. For the other
            // rows the match must still be running, so the same comparison also catches a star
            // that wrongly ends the level.
            var isDecided = what is "a target that escapes" or "an escort that arrives" or "somebody else arrives";
            Assert.Equal(isDecided, Rules.MatchOver);
            // A victory saves the star, so only lost levels begin with it unchanged.
            if (isDecided)
                return;
            LoseAndPlayAgain();
        }
    }

    [Fact]
    public void Stars_of_an_earlier_play_stay_and_count_anew_in_the_next()
    {
        Play(
            lives: 3,
            static level => level.Add<GetToLocation>(),
            static level => level.Add<NoPowerUp>(),
            static level => level.Add<Collection>().m_CollectionLimit = 2);
        // Using an item breaks NoPowerUp before the level is won, so its star is lost in this
        // play.
        TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, Own.m_Health!.NetId);
        // One arrival wins the level through GetToLocation but is just one of the two that
        // Collection needs.
        Enter(important: false);
        // PlayAgain doesn't wait for the end of the match itself, so that has to be reached here.
        StepUntil(() => GameManager.Instance!.nextState == GameState.EndGame);
        PlayAgain();
        // The new play starts from fresh states. NoPowerUp counts as achieved until it is broken,
        // while the other two must be earned and so begin locked.
        Assert.Equal([LockState.Locked, LockState.NewlyUnlocked, LockState.Locked], States());
        TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, Own.m_Health!.NetId);
        // The rule is live again in the second play: one item takes the star away at once.
        Assert.Equal(LockState.Locked, Rules.objectives[1].lockState);
    }

    /// <summary>An event, and whether it wins a level with this objective, loses it or decides nothing.</summary>
    public static TheoryData<string, bool?, Action<SceneObject>, Action> Levels => new()
    {
        { "prey escapes", false, static level => level.Add<Chase>(), static () => Enter(important: true) },
        { "one of several escapes", false, static level => level.Add<ChaseAndDestroy>(), static () => Enter(important: true) },
        { "somebody else arrives", null, static level => level.Add<Chase>(), static () => Enter(important: false) },
        { "a companion escapes", null, static level => level.Add<ChaseAndDestroy>(), static () => Enter(important: false) },
        { "the escorted arrives", true, static level => level.Add<Escort>(), static () => Enter(important: true) },
        { "the escorted falls", false, static level => level.Add<Escort>(), static () => DestroyMaster() },
        { "a guard falls", null, static level => level.Add<Escort>(), static () => Destroy<TargetNpc>(Own) },
        {
            "no boss falls", null, static level => level.Add<KillBos>().m_KillsForSuccess = 1,
            static () => Destroy<TargetNpc>(Own)
        },
    };

    /// <summary>
    /// The objective under test comes first and so decides the level. The DontDie behind it stays
    /// unbroken throughout, which makes it the star that a loss must withhold.
    /// </summary>
    [Theory, MemberData(nameof(Levels))]
    public void The_first_objective_wins_or_loses_the_level_and_a_loss_brings_no_star(
        string what, bool? isWon, Action<SceneObject> objective, Action happens)
    {
        Play(lives: 3, objective, static level => level.Add<DontDie>());
        happens();
        GameLoop.StepFor(0.1);
        // A match that still runs yields null here, so an expected null means that the event
        // decided nothing, and true or false means a win or a loss.
        Assert.True(isWon == (Rules.MatchOver ? Rules.hasWinner : null), what);
        if (isWon is null)
            return;
        StepUntil(static () => GameManager.Instance!.nextState == GameState.EndGame);
        // The saved result is read after the way back to the lobby, so the test covers what
        // leaving the level stores.
        GameManager.Instance!.HandleEndGame();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // After a win both entries are true. After a loss both are false, although the player
        // never died and DontDie alone would have been fulfilled.
        Assert.Equal([isWon.Value, isWon.Value], Saved());
    }

    /// <summary>Events that decide nothing alone, and don't add up from one play to the next.</summary>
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
    /// Each event goes part of the way and is repeated in three plays. If progress were kept, 20
    /// coins of 30 would become 40 in the second play and unlock the star, and a second death would
    /// exceed the one allowed.
    /// </summary>
    [Theory, MemberData(nameof(HalfWays))]
    public void Each_play_counts_from_zero(string what, LockState expected, Action<SceneObject> objective, Action happens)
    {
        // None of the events kills a boss, so KillBos keeps the level open. GetToLocation wouldn't
        // do here, because the row with an arrival would win it.
        Play(lives: 3, static level => level.Add<KillBos>(), objective);
        for (var play = 1; play <= 3; play++)
        {
            happens();
            GameLoop.StepFor(0.1);
            Assert.True(expected == Rules.objectives[1].lockState, $"{what}, play {play}: {Rules.objectives[1].lockState}");
            LoseAndPlayAgain();
        }
    }

    [Fact]
    public void A_level_that_is_played_again_has_no_marks_of_old_shots()
    {
        Play(lives: 3, static level => level.Add<KillBos>());
        Own.m_Shooting!.ImediateFire();
        // The shell needs time to fly and leave its mark.
        GameLoop.StepFor(3);
        Assert.Contains(DecalPool.s_List, static mark => mark.Object.ActiveInTree);
        LoseAndPlayAgain();
        // The pool may keep its entries for later use. What counts is that none of them is still
        // active in the scene.
        Assert.DoesNotContain(DecalPool.s_List, static mark => mark.Object.ActiveInTree);
    }

    [Fact]
    public void An_escort_that_dies_before_its_boss_fails_only_this_play()
    {
        Play(lives: 3, static level => level.Add<KillBos>(), static level => level.Add<EscortUntilTargetDies>());
        // This unit isn't marked as primary, so it stands for the escort. It falls first, and the
        // master's death afterwards can't repair the objective.
        Destroy<TargetNpc>(Own);
        DestroyMaster();
        Assert.Equal(LockState.Locked, Rules.objectives[1].lockState);
        // Neither kill was a TargetBos, so the level is still running and has to be lost on
        // purpose.
        LoseAndPlayAgain();
        // In the new play the master falls while no escort has died, and that achieves the
        // objective. A failure remembered from the first play would keep it locked.
        DestroyMaster();
        Assert.Equal(LockState.NewlyUnlocked, Rules.objectives[1].lockState);
    }

    [Fact]
    public void The_clock_of_a_held_place_stands_until_the_player_of_the_next_attempt_is_there()
    {
        Play(lives: 3, static level => level.Add<TimedSuccess>().m_Timer = 60);
        // The place lies 10 units beside the tank and has a radius of 4, so the tank is outside
        // until the test moves it there.
        var place = Own.m_Instance.Position + new Vector3(10, 0, 0);
        HeldPlace.Place(place, radius: 4);
        Own.m_Instance.Position = place;
        GameLoop.StepFor(1);
        var goal = (TimedObjective)Rules.objectives[0];
        // First make sure that the clock really ran while the place was held, otherwise the full
        // 60 below would prove nothing.
        Assert.True(HeldPlace.IsHeld && goal.TimeLeft < 60);
        LoseAndPlayAgain();
        // The next attempt begins away from the place, so it isn't held and the clock stands at
        // its full 60 even though the match is already Playing.
        Assert.Equal((false, 60), (HeldPlace.IsHeld, goal.TimeLeft));
    }

    /// <summary>
    /// Failing the primary objective ends the level whatever the star's state is. The wait for
    /// EndGame must come before PlayAgain, which assumes that the result is already on its way.
    /// </summary>
    private void LoseAndPlayAgain()
    {
        Rules.ObjectiveFailed(Rules.objectives[0]);
        StepUntil(static () => GameManager.Instance!.nextState == GameState.EndGame);
        PlayAgain();
    }
}
