/*
 * Plays small levels made of a few objectives and checks how they are won, lost, saved, paid for
 * and continued. Play starts a level with the given lives and objectives; the tests then cause
 * deaths, kills or arrivals and step the game until the results panel opens or the lobby returns.
 * Saved results and shown stars follow the order in which the objectives were added, the first
 * being the victory itself. Currency and saved stars belong to the player data, so they carry over
 * from one play to the next within a test.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Content.Mines;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Match;

/// <summary>The course of a level, from its lives to its reward.</summary>
public class CampaignRulesTests : MadeUpLevel
{
    [Fact]
    public void The_last_life_decides_and_only_a_won_level_is_remembered()
    {
        Play(lives: 1, static level => level.Add<NpcKillLimit>().m_KillsForSuccess = 1, static level =>
            level.Add<DontDie>().m_MaxDie = 1);
        // With one life in reserve the first death only costs that life; the second one ends the
        // match without a winner.
        Kill(Own, null);
        StepUntil(() => Own.IsAlive);
        Assert.False(Rules.MatchOver);
        Kill(Own, null);
        StepUntil(() => GameManager.Instance!.nextState == GameState.EndGame);
        Assert.Equal((true, false), (Rules.MatchOver, Rules.hasWinner));
        // The loss must leave nothing behind, neither the kill nor the star for staying alive.
        Assert.Equal([false, false], Saved());

        // Enter begins the level again, but only some time after the player's last key press in the battle.
        GameLoop.StepFor(4);
        InputFeed.Tap(Key.Enter);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        // The new attempt starts from scratch: the kill is still to be done, while the star for
        // not dying holds until deaths take it away. The reserve life is back as well.
        Assert.Equal([LockState.Locked, LockState.NewlyUnlocked], States());
        Assert.Equal(1, Own.m_Health!.lives);
        Destroy<Npc>(Own);
        StepUntil(() => GameManager.Instance!.nextState == GameState.EndGame);
        Assert.True(Rules.missionSuccessfullyCompleted);
        GameManager.Instance!.HandleEndGame();
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Both stars are read after the return to the lobby, so they have outlasted the level.
        Assert.Equal([true, true], Saved());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_level_pays_for_each_victory_and_its_panel_leads_back_to_the_menu()
    {
        const int coins = 75;
        const int late = 5;
        var player = PlayerDataManager.Instance!;
        for (var play = 1; play <= 2; play++)
        {
            Play(lives: 1, static level => level.Add<GetToLocation>().reward = new Reward(
                RewardType.Bonus, GameConsts.k_GOLD_ID, coins));
            UISelecteTerritory.s_lastSelect = new SceneObject("Chosen").Add<UISelecteTerritory>();
            Enter(important: false);
            var panel = WindowsManager.Instance!.m_LevelEndPlayer!.Object;
            StepUntil(() => panel.Active);
            var end = panel.Require<UILevelEndPanel>();
            // A key that the player still presses from the battle doesn't close the results.
            InputFeed.Tap(Key.Escape);
            GameLoop.StepFor(4);
            // Four seconds after the results appear the button is still hidden and dead, and two
            // seconds later it works. The early Escape must not have been kept for that moment.
            Assert.Equal((false, 0), (end.m_BackButton.Interactable, end.m_BackButton.Object.Require<UiGroup>().Alpha));
            GameLoop.StepFor(2);
            Assert.Equal((true, 1), (end.m_BackButton.Interactable, end.m_BackButton.Object.Require<UiGroup>().Alpha));
            // The first play expects 75 coins. The second expects 2 * 75 + 5 = 155, since the late
            // coins of the first play were kept.
            Assert.Equal(play * coins + (play - 1) * late, player.Currency);
            // Coins may still be collected when the level is over.
            player.AddRoundCurrency(player.CurrentUserID, late);
            GameLoop.StepFor(3);
            // The sum takes in the late coins, 75 + 5 = 80, while the line of the star keeps to
            // its own 75.
            Assert.Equal($"+{coins + late}", end.m_rewards[0].text.Text);
            Assert.EndsWith($" {coins}", end.m_mainStar.m_Coins!.Text);
            // This is the last level, so its first victory ends the campaign.
            Assert.Equal(play == 1, end.m_txMsg.Object.Active);
            // The two plays leave by different ways, so both the button and the key are tried.
            if (play == 1)
                end.m_BackButton.Submit();
            else
                InputFeed.Tap(Key.Escape);
            StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
            // The list is emptied so that the second play doesn't find entries left by the first.
            GameSettings.Instance!.singlePlayerMapList.itemList.Clear();
            // After the first victory no level stays chosen, so that the campaign's map chooses the next one.
            Assert.Equal(play == 1, UISelecteTerritory.s_lastSelect is null);
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_won_level_marks_the_stars_that_only_an_earlier_play_earned()
    {
        // All three stars count as earned before the level starts.
        Saved().AddRange([true, true, true]);
        Play(
            lives: 1, static level => level.Add<GetToLocation>(), static level => level.Add<NoPowerUp>(),
            static level => level.Add<DontDie>());
        // Reporting a used item breaks the objective that forbids power-ups, so this play earns
        // only the other two stars.
        TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, Own.m_Health!.NetId);
        Enter(important: false);
        var panel = WindowsManager.Instance!.m_LevelEndPlayer!.Object;
        StepUntil(() => panel.Active);
        var end = panel.Require<UILevelEndPanel>();
        ObjectiveUI[] stars = [end.m_mainStar, .. end.m_stars];
        // Only the middle entry, the star without power-ups, is missing from this play but saved
        // from before.
        Assert.Equal([false, true, false], stars.Select(static star => star.m_SummaryText!.Text.EndsWith("(earned earlier)")));
        // The star of the victory is the largest one, in the middle.
        Assert.Equal(
            [end.m_stars[0], end.m_mainStar, end.m_stars[1]],
            stars.OrderBy(static star => star.m_LargeImage!.Rect.Position.X));
        Assert.Same(end.m_mainStar, stars.MaxBy(static star => star.m_LargeImage!.Rect.Width));
    }

    [Theory]
    [InlineData(false, false, "The island is free!")]
    [InlineData(true, false, "All 4 stars!")]
    [InlineData(false, true, "Victory")]
    public void The_last_level_and_the_last_star_end_the_campaign_with_words_of_their_own(
        bool hasOtherStars, bool isWonAlready, string title)
    {
        // The other level is won in each case; only its second star varies. In the first case this
        // victory completes the levels but a star is missing. In the second, two stars there and
        // two here make all 4. In the third, this level was won before and a star is still
        // missing, so the plain title remains.
        PlayerDataManager.Instance!.GetLevelData("other").objectivesAchieved = [true, hasOtherStars];
        Saved().AddRange([isWonAlready, false]);
        var levels = GameSettings.Instance!.singlePlayerMapList.itemList;
        // Only the other level stays in the list, so that no further level of the game is left
        // unwon.
        levels.Clear();
        levels.Add(new SceneItemDetail { itemId = "other" });
        Play(lives: 1, static level => level.Add<GetToLocation>(), static level => level.Add<DontDie>());
        Enter(important: false);
        var panel = WindowsManager.Instance!.m_LevelEndPlayer!.Object;
        StepUntil(() => panel.Active);
        Assert.Equal(title, panel.Require<UILevelEndPanel>().m_txTitle.Text);
    }

    /// <summary>The booster's share of each earned amount is rounded separately.</summary>
    [Fact]
    public void With_a_booster_a_won_level_shows_exactly_the_coins_that_arrive()
    {
        var player = PlayerDataManager.Instance!;
        var booster = new ConsumableItem { itemName = "booster", addOnCoins = 0.25f, timeLife = 60 };
        player.AddConsumableItems(booster, "test", pAutoSave: false);
        player.addInBuffer(booster);
        Play(
            lives: 1, static level => level.Add<GetToLocation>().reward = new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 73));
        // These coins are earned before the victory, and 5 more after the panel has opened; both
        // belong to the battle's line.
        player.AddRoundCurrency(player.CurrentUserID, 9);
        Enter(important: false);
        var panel = WindowsManager.Instance!.m_LevelEndPlayer!.Object;
        StepUntil(() => panel.Active);
        player.AddRoundCurrency(player.CurrentUserID, 5);
        GameLoop.StepFor(6);
        var end = panel.Require<UILevelEndPanel>();
        // With a quarter added, 73 gives 18 more, 9 gives 2 and 5 gives 1, so 91 + 11 + 6 = 108.
        // Rounding the total of 87 once would give 109, and the panel would disagree with the
        // player's account.
        Assert.Equal("+108", end.m_rewards[0].text.Text);
        // Two lines above the sum tell where its coins come from: the star and the battle.
        Assert.EndsWith(" 91", end.m_mainStar.m_Coins!.Text);
        Assert.EndsWith(" 17", end.m_Found.m_Coins!.Text);
        end.m_BackButton.Submit();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
        Assert.Equal(91 + 11 + 6, player.Currency);
    }

    [Fact]
    public void A_player_who_closes_the_program_on_the_results_has_won_the_level()
    {
        Win();
        // The program restarts while the results are still open, without the button or any key.
        // The victory and its coins must therefore have been stored by then.
        Front.Restart();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal([true, true], Saved());
        Assert.Equal(85, PlayerDataManager.Instance!.Currency);
        // Another victory pays for the level again, but not for its star.
        Win();
        // Only the 50 for the victory are added; the 25 for staying alive were paid with the first
        // win.
        Assert.Equal(85 + 50, PlayerDataManager.Instance.Currency);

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

    [Fact]
    public void A_level_that_is_played_again_has_none_of_the_mines_of_the_last_play()
    {
        // The level is set up once and then only restarted, because the test is about what a
        // restart leaves behind.
        Play(lives: 0, static level => level.Add<KillBos>());
        for (var play = 1; play <= 3; play++)
        {
            Assert.Empty(Scenes.FindAll<MineActivation>());
            var mines = Own.m_PlayMove!.secondaryWeapon!.GetByTypeSecondaryWeapons(ArtefactType.TankMine);
            // One mine is laid in each play, so a full stock of 3 in the second and third shows
            // that it was refilled.
            Assert.Equal((3, 3), (mines.Count, mines.MaxNum));
            InputFeed.Tap(Key.B);
            GameLoop.StepFor(1);
            Assert.Single(Scenes.FindAll<MineActivation>());
            // Failing the objective directly ends the play without a death, and the laid mine is
            // still there when the level starts again.
            Rules.ObjectiveFailed(Rules.objectives[0]);
            StepUntil(static () => GameManager.Instance!.nextState == GameState.EndGame);
            PlayAgain();
        }
        // The mine no longer knows the player who laid it, so that player gets nothing for what it destroys next.
        var again = Pool.Require(GameConsts.PoolName).Take(MineTemplates.TankMine, new Vector3(0, 50, 0));
        // A pool hands out used objects again, so whatever a mine still held from its last owner
        // would turn up here.
        Assert.Null(again.Require<Explosion>().computerKills);
    }

    [Fact]
    public void A_player_who_signs_in_during_a_level_wins_it_for_that_account()
    {
        Play(lives: 1, static level => level.Add<GetToLocation>());
        PlayerDataManager.Instance!.selectCurrentPlayer("ann", "");
        // The account changes twice during the level, so a victory credited to the player of its
        // start, or to the first of the two, would not be found below.
        PlayerDataManager.Instance.selectCurrentPlayer("ben", "");
        Enter(important: false);
        StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
        Assert.Equal([true], Saved());
    }

    [Fact]
    public void A_lost_level_goes_on_with_a_living_tank()
    {
        // Without a reserve life a single death loses the level, long before the timer can win it.
        Play(lives: 0, static level => level.Add<TimedSuccess>().m_Timer = 10);
        Kill(Own, null);
        StepUntil(static () => WindowsManager.Instance!.m_LevelEndPlayer!.Object.Active);
        // Longer than the timer of 10, so its whole span could pass while the results are shown.
        GameLoop.StepFor(12);
        GameManager.Instance!.HandleContinueGame();
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        GameLoop.StepFor(1);
        // Being alive is not enough: the tank must also be allowed to move, crates must fall again
        // and the end screen must be gone.
        Assert.True(Own.IsAlive && Own.m_enabledMoviment);
        Assert.True(CrateSpawner.Instance!.isSpawnerActive);
        Assert.False(HUDPanel.Instance!.endRoundScreen.Object.Active);
        // The continued level can still be won, so its timer has to run on after the loss.
        StepUntil(static () => Rules.missionSuccessfullyCompleted);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_lost_level_goes_on_for_a_video_and_next_time_begins_anew()
    {
        Front.Restart("-ads");
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // The offer of a video needs a scheduled event. After its start, the game waits up to a minute for a time server before
        // it handles such events.
        GameLoop.StepFor(65);
        Play(lives: 0, static level => level.Add<GetToLocation>());
        var end = WindowsManager.Instance!.m_LevelEndPlayer!.Object.Require<UILevelEndPanel>();
        // This stands for the death of an ally who had to be guarded, so another life would not help.
        Lose(static () => Rules.ObjectiveFailed(Rules.objectives[0]));
        // A failed objective offers only a new attempt, since a life gained by a video couldn't
        // undo it.
        Assert.Equal((true, false), (end.m_bbPlayAgain.Object.Active, end.m_bbAdOffer.Object.Active));
        // Only a victory is celebrated.
        Assert.DoesNotContain(
            Scenes.FindAll<PointLight>(), light => light.Name.StartsWith(end.m_Party.m_Spotlight.Original.Name));
        InputFeed.Tap(Key.Enter);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        Lose(Die);
        // After a death a life does help, so the video takes the place of the new attempt.
        Assert.Equal((false, true), (end.m_bbPlayAgain.Object.Active, end.m_bbAdOffer.Object.Active));
        end.m_bbAdOffer.Submit();
        GameLoop.StepFor(7);
        InputFeed.Tap(Key.Enter);
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing } && Own.IsAlive);
        Lose(Die);
        // The level already went on once for a video, so the next death offers only a new attempt.
        Assert.Equal((true, false), (end.m_bbPlayAgain.Object.Active, end.m_bbAdOffer.Object.Active));
        Assert.Empty(Complaints);

        static void Die() => Kill(Own, null);

        // Waits for the panel and then five seconds more, so that the offers are in place and
        // Enter is accepted when the caller goes on.
        void Lose(Action how)
        {
            how();
            StepUntil(() => end.Object.Active);
            GameLoop.StepFor(5);
        }
    }
}
