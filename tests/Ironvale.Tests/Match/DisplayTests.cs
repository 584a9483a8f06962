/*
 * Plays matches of one person against bots and checks what the screen shows: leaders, results,
 * messages, names above tanks and touch controls. StartMatch begins a match, Kill takes the victim
 * first and the killer second, and time passes only through GameLoop and StepUntil, so a test must
 * step before it reads a change that takes time. The display, the settings and the player's
 * account outlive a match, which is why several tests play a second one or return to the lobby.
 * Tests of the layout switch the camera control off, put tanks at points of the screen and compare
 * areas in pixels.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>The screens that players see on the way from the main menu through a match and back.</summary>
public class DisplayTests : MatchTest
{
    /// <summary>
    /// The rows are read from top to bottom as the player sees them, since Y grows upwards,
    /// whatever their order in the tree.
    /// </summary>
    private static List<string> Leaders =>
        [.. HUDPanel.Instance!.m_PanelScore.Object
            .GetAllInTree<InGameNotification>()
            .OrderByDescending(static row => row.Position.Y)
            .Select(static row => row.GetNotificationText())];

    [Fact]
    public void The_second_match_looks_like_the_first_and_is_left_the_same_way()
    {
        // The display is the same object in both rounds, so anything that the first match leaves
        // behind fails the same checks in the second.
        for (var i = 0; i < 2; i++)
        {
            var hud = HUDPanel.Instance!;
            StartMatch("FreeForAll");
            GameLoop.Step();
            Assert.Same(Windows.m_HUDPanel, Windows.currentPanel);
            Assert.False(hud.m_FadingScreen.Object.Active);
            Assert.Equal("", Message);
            Kill(Bots.First(), Own);
            GameLoop.StepFor(3);
            Assert.Equal(["1º Player - 1 kill", "2º Player 2 - 0 kills"], Leaders);
            Assert.NotEqual("0", hud.m_tx_Score.Text);

            InputFeed.Tap(Key.Escape);
            GameLoop.StepFor(0.3);
            Assert.True(Windows.abandonGamePanelActive());
            // The question whether to leave stops the game's time, and leaving must work from that
            // state.
            Assert.Equal(0, Clock.TimeScale);
            Click("Leave");
            StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
            Assert.Same(Windows.mainPainel, Windows.currentPanel);
            Assert.False(Windows.AnyModalActive());
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_display_appears_once_when_a_player_gets_ready_during_a_match()
    {
        StartMatch("FreeForAll");
        var shown = 0;
        // The handler is added only after the match has started, so the showing at the start is
        // not counted.
        HUDPanel.Instance!.OnShowIndicator += () => shown++;
        Windows.ChangeToNetworkLobbyPlayerPanel(false, false);
        GameLoop.StepFor(0.5);
        Assert.Equal(1, shown);
    }

    [Fact]
    public void A_destroyed_player_returns_without_a_key()
    {
        StartMatch("FreeForAll");
        Kill(Own, Bots.First());
        GameLoop.StepFor(0.5);
        Assert.True(Own.m_Health!.IsDeath());
        // No input is fed between the destruction and this wait, so the tank has to return by
        // itself.
        StepUntil(static () => !Own.m_Health!.IsDeath(), 20);
        Assert.Same(Windows.m_HUDPanel, Windows.currentPanel);
    }

    [Theory]
    [InlineData("FreeForAll", 2)]
    [InlineData("TeamDeathmatch", 1)]
    [InlineData("LastManStanding", 1)]
    public void The_end_of_a_match_shows_all_scores_and_marks_the_players_own(string mode, int place)
    {
        var match = StartMatch(mode);
        var winner = Bots.First();
        // The first two tanks are taken to be the player's own and the winner's, which leaves only
        // others as victims.
        var others = GameManager.s_Tanks.Skip(2).ToList();
        if (match.rulesProcessor is FreeForAll rules)
        {
            // With a limit of 2 the winner's second kill ends the match. The player has one kill
            // by then and comes second, as the row expects.
            rules.killLimit = 2;
            Kill(others[0], Own);
            Kill(others[1], winner);
            Kill(others[2], winner);
        }
        else if (match.rulesProcessor is TeamDeathmatch teams)
        {
            teams.killLimit = 1;
            // The first bot may be on the player's own side, so the victim is picked by its
            // different colour.
            Kill(Bots.First(static bot => bot.m_PlayerIdentity!.m_Color.Value != Own.m_PlayerIdentity!.m_Color.Value), Own);
        }
        else
        {
            ((LastManStanding)match.rulesProcessor!).m_roundsToWin = 1;
            // The copy keeps the loop independent of changes that a kill may cause in the list. No
            // one is named as the killer, and the player wins as the last one left.
            foreach (var bot in Bots.ToList())
                Kill(bot, null);
        }
        StepUntil(static () => HUDPanel.Instance!.m_Results.Object.Active);

        var rows = HUDPanel.Instance!.m_Results.Object.GetAllInTree<UIMatchResult>();
        Assert.Equal(
            match.lastLeaderboard.Select(static row => (row.Description, $"{row.Score}")),
            rows.Select(static row => (row.m_Name.Text, row.m_Score.Text)));
        // Exactly one row may bear the mark, and its index is one less than the place: second
        // place gives [1].
        Assert.Equal([place - 1], Enumerable.Range(0, rows.Count).Where(i => rows[i].m_Own.Object.Active));
        // The winner's name is wrapped in a colour tag, so the text is cut after the first closing
        // bracket and the end tag is removed. Without a bracket IndexOf gives -1, the cut starts
        // at 0 and the whole text stays.
        Assert.Equal($"{rows[0].m_Name.Text} wins the match!", Message[(Message.IndexOf('>') + 1)..].Replace("</color>", ""));
        GameLoop.StepFor(2);
        Click("Menu");
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.False(HUDPanel.Instance.m_Results.Object.ActiveInTree);
    }

    [Fact]
    public void The_end_of_a_match_shows_all_coins_that_it_brought_also_those_collected_later()
    {
        var match = StartMatch("FreeForAll");
        ((FreeForAll)match.rulesProcessor!).killLimit = 1;
        var player = PlayerDataManager.Instance!;
        var coins = player.Currency;
        var victim = Bots.First();
        // The victim is moved to within four metres of the player, so that its coins can still
        // roll in to him after the match has ended.
        victim.m_Instance.Position = Own.m_Instance.Position + new Vector3(4, 0, 0);
        Kill(victim, Own);
        StepUntil(static () => HUDPanel.Instance!.m_Results.m_Gains.Object.ActiveInTree);
        GameLoop.StepFor(12);
        // Without a coin that arrives late the comparison below would prove nothing about coins
        // collected after the end.
        Assert.True(player.roundCurrency > 0, "No coin has rolled in after the end.");
        var gains = HUDPanel.Instance!.m_Results.m_Gains;
        // The texts are read while the results are on the screen, but the account only in the
        // lobby, so that the gain is compared with what the player really keeps.
        var told = (gains.m_Score.Text, gains.m_Coins.Text);
        Click("Menu");
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        Assert.Equal(("+400", $"+{player.Currency - coins}"), told);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_end_of_a_match_shows_the_players_tank_from_near_and_celebrates_only_a_winner(bool isWon)
    {
        var match = StartMatch("FreeForAll");
        ((FreeForAll)match.rulesProcessor!).killLimit = 1;
        var bot = Bots.First();
        // The limit of one kill ends the match at once either way; the flag only swaps victim and
        // killer.
        Kill(isWon ? bot : Own, isWon ? Own : bot);
        StepUntil(static () => HUDPanel.ShowsResults);
        GameLoop.Step();
        Assert.NotNull(match.m_CameraControl!.StillSize);
        var party = HUDPanel.Instance!.m_Party;
        // The lights are recognised by the beginning of their name, which they share with the
        // object they are copied from.
        Assert.Equal(isWon, Scenes.FindAll<PointLight>().Any(light => light.Name.StartsWith(party.m_Spotlight.Original.Name)));
        GameLoop.StepFor(3);
        Click("Menu");
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Neither the near view nor the celebration may carry over into the next match.
        Assert.Null(StartMatch("FreeForAll").m_CameraControl!.StillSize);
        Assert.False(party.Object.ActiveInTree);
    }

    /// <summary>The table of results lists only the two teams, so the player's own numbers are shown apart from it.</summary>
    [Fact]
    public void The_end_of_a_team_battle_tells_the_players_own_kills_and_losses()
    {
        var match = StartMatch("TeamDeathmatch");
        ((TeamDeathmatch)match.rulesProcessor!).killLimit = 2;
        var enemies = Bots.Where(static bot => GameManager.AreOpponents(Own.m_Instance, bot.m_Instance)).ToList();
        // The player's loss has to come first, because his second kill reaches the limit of 2 and
        // ends the match.
        Kill(Own, enemies[0]);
        Kill(enemies[0], Own);
        Kill(enemies[1], Own);
        StepUntil(static () => HUDPanel.Instance!.m_Results.m_Gains.Object.ActiveInTree);
        Assert.Equal("You: 2 kills, 1 loss", HUDPanel.Instance!.m_Results.m_Gains.m_OwnPart.Text);
    }

    [Fact]
    public void Results_of_a_battle_that_a_player_started_alone_stay_until_they_are_left_and_count_only_their_own_match()
    {
        var player = PlayerDataManager.Instance!;
        for (var i = 0; i < 2; i++)
        {
            // The balance is read anew for each match. If the second match still counted the gains
            // of the first, its figures would be too high.
            var coins = player.Currency;
            var match = StartMatch("FreeForAll");
            ((FreeForAll)match.rulesProcessor!).killLimit = 1;
            player.AddRoundCurrency(player.CurrentUserID, 7);
            Kill(Bots.First(), Own);
            var results = HUDPanel.Instance!.m_Results;
            StepUntil(() => results.m_Gains.Object.ActiveInTree);
            // Two minutes without input show that these results don't close by themselves.
            GameLoop.StepFor(120);
            Assert.True(results.Object.ActiveInTree);
            var told = (results.m_Gains.m_Score.Text, results.m_Gains.m_Coins.Text);
            Click("Menu");
            StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
            Assert.Equal(("+400", $"+{player.Currency - coins}"), told);
        }
    }

    [Fact]
    public void Play_starts_a_free_for_all_against_seven_bots_and_says_how_to_win()
    {
        GameLoop.StepFor(1.6);
        Click("Play");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
        Assert.Equal(("FreeForAll", 7), (GameSettings.Instance!.mode!.Id, Bots.Count()));
        var goal = HUDPanel.Instance!.m_Goal;
        Assert.Equal(
            (1f, "Everyone for themselves. Ten kills win."), (goal.Alpha, goal.Object.Require<UIMatchGoal>().m_Goal.Text));
        GameLoop.StepFor(4);
        // The goal is fully visible when play begins and must be gone four seconds later.
        Assert.False(goal.Object.Active);
    }

    [Fact]
    public void A_loading_match_does_not_show_the_goal_of_the_last_one_even_in_its_first_frame()
    {
        StartMatch("FreeForAll");
        LobbyManager.Instance!.StopClbk();
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        GameSettings.Instance!.SetModeIndex(GameSettings.Instance.modeList.GetIndexModesByID("TeamDeathmatch"));
        Windows.ShowSplashInProgress();
        // No frame is stepped between opening the screen and reading it, so the text must already
        // fit the new mode when the screen opens. A text that is only updated in the next frame
        // would fail.
        Assert.Equal(
            "Your side has blue names. Each kill is a point; twenty win.", Windows.loadPanel!.Object.GetInTree<UIMatchGoal>()!.m_Goal.Text);
    }

    [Fact]
    public void A_player_who_is_out_of_the_round_reads_that_and_the_name_of_the_killer_wherever_the_killer_drives()
    {
        StartMatch("LastManStanding");
        var killer = Bots.First();
        Kill(Own, killer);
        GameLoop.StepFor(3);
        var camera = Camera.Main!;
        // The camera would otherwise move during the test, and the killer could not be put at
        // chosen heights in the picture.
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        var message = Scenes.FindFirst<UITanksLeft>()!.m_Plate.ScreenArea;
        for (var metres = -6; metres <= 10; metres += 2)
        {
            // The killer stands 80 metres in front of the camera, from 6 metres below the middle
            // of the view to 10 above it. His name thus passes through the region where the
            // message may stand.
            killer.m_Instance.Position = camera.Object.Position + camera.Object.Up * metres + camera.Object.Forward * 80;
            GameLoop.Step();
            GameLoop.Step();
            var name = camera.WorldToScreen(Scenes.FindFirst<KillerPlate>()!.Position);
            // The name is taken as an area of 200 by 40 pixels around its point on the screen.
            Assert.False(message.Overlaps(new Rect(name.X - 100, name.Y - 20, 200, 40)), $"The name stands at {name}.");
        }
    }

    [Fact]
    public void A_click_on_the_picture_of_the_mine_lays_one_and_without_mines_the_player_reads_why_not()
    {
        StartMatch("FreeForAll");
        var carried = Own.m_PlayMove!.secondaryWeapon!;
        var full = carried.GetItensCount();
        var picture = HUDPanel.Instance!.m_im_SecondaryWeapon.Rect;
        // One click is made for each mine carried, and the count at the start of each round shows
        // that the click before laid exactly one.
        for (var left = full; left > 0; left--)
        {
            Assert.Equal(left, carried.GetItensCount());
            InputFeed.Click(picture.ScreenArea.Centre);
            GameLoop.StepFor(0.2);
        }
        // Laying the last mine brings no message yet. Only the next attempt, here with the key,
        // says that none is left.
        Assert.False(WindowsManager.ExistToast(Strings.GetValue("Geral.NoneLeftToPlace")));
        InputFeed.Tap(Key.B);
        GameLoop.StepFor(0.2);
        Assert.True(WindowsManager.ExistToast(Strings.GetValue("Geral.NoneLeftToPlace")));
    }

    [Fact]
    public void A_click_on_the_picture_of_the_next_equipment_selects_it()
    {
        StartMatch("FreeForAll");
        var carried = Own.m_PlayMove!.secondaryWeapon!;
        var next = HUDPanel.Instance!.m_im_NextWeapon;
        // While only the mine is carried there is nothing to change to, so the picture is hidden
        // until the drone is added.
        Assert.False(next.Object.Active);
        carried.AddSecondaryWeapon(TankLibrary.GetTankDataForIndex(0), [ArtefactLibrary.Instance!.GetDataForId(ArtefactType.Drone)]);
        GameLoop.StepFor(0.2);
        // The first click goes from the mine to the drone and the second back to the mine, so the
        // selection runs in a circle.
        foreach (var isMine in (bool[])[false, true])
        {
            InputFeed.Click(next.Rect.ScreenArea.Centre);
            GameLoop.StepFor(0.2);
            Assert.Equal(isMine, carried.IsMineSelected);
        }
    }

    [Fact]
    public void A_message_leaves_the_players_tank_and_its_name_uncovered_wherever_the_tank_is()
    {
        StartMatch("FreeForAll");
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        HUDPanel.ShowMessager("TEAM DEATHMATCH\n\nFIGHT!!!");
        var plate = Scenes.FindAll<NameCanvas>().Single(static name => name.m_NameText.Text == "Player");
        for (var height = 0.1f; height < 1; height += 0.1f)
        {
            // The tank is put on the vertical middle line, starting at a tenth of the height and
            // rising by a tenth each time.
            Put(Own, new Vector2(0.5f, height) * new Vector2(Window.Width, Window.Height));
            GameLoop.StepFor(0.1);
            var name = Camera.Main!.WorldToScreen(plate.Position);
            // The area is 40 pixels wide and reaches from 60 below the name's point to 10 above
            // it, which takes in both the tank and its name.
            var tank = new Rect(name.X - 20, name.Y - 60, 40, 70);
            Assert.False(TakenBy(OverBattle.Announcement)!.Value.Overlaps(tank), $"The name stands at {name}.");
        }
    }

    [Fact]
    public void No_name_lies_on_the_score()
    {
        StartMatch("FreeForAll");
        Scenes.FindFirst<CameraControl>()!.Enabled = false;
        var enemy = Bots.First();
        var name = Scenes.FindAll<NameCanvas>().Single(one => one.Object.Parent == enemy.m_Instance);
        var score = HUDPanel.Instance!.m_PanelScore;
        var wasBehind = false;
        for (var below = 0; below < 100; below += 10)
        {
            // The name floats above its tank. Lowering the tank by ten pixels at a time therefore
            // draws the name across the score.
            Put(enemy, score.ScreenArea.Centre - new Vector2(0, below));
            GameLoop.StepFor(0.1);
            var at = Camera.Main!.WorldToScreen(name.Position);
            wasBehind |= score.ScreenArea.Contains(new Vector2(at.X, at.Y));
            Assert.False(ScreenPlace.IsAnyIn(score.ScreenArea, OverBattle.Name), $"{below} pixels below");
        }
        // This makes sure that the name's point really fell within the score at least once.
        // Otherwise the test could pass without any conflict.
        Assert.True(wasBehind);
    }

    [Theory]
    [InlineData("short message")]
    [InlineData("large message")]
    [InlineData("arrow above a target")]
    [InlineData("thumb")]
    public void A_players_name_gives_way_to_more_important_signs(string sign)
    {
        StartMatch("FreeForAll");
        var camera = Scenes.FindFirst<CameraControl>()!;
        camera.Enabled = false;
        // In the middle of the map there is ground behind all signs.
        camera.Position -= Own.m_Instance.Position with { Y = 0 };
        foreach (var bot in Bots)
        {
            // All bots are put at the same point, and kinematic bodies stay there instead of
            // falling or pushing each other apart.
            bot.m_Instance.Require<Body>().IsKinematic = true;
            Put(bot, new Vector2(900, 400));
        }
        var kind = OverBattle.Thumb;
        if (sign == "short message")
        {
            kind = OverBattle.News;
            WindowsManager.TellNews("The next one lands in the ring.", 60);
        }
        else if (sign == "large message")
        {
            kind = OverBattle.Announcement;
            HUDPanel.ShowMessager("Are you still there? You leave the match in 12 s.");
        }
        else if (sign == "thumb")
        {
            TouchControl.AreEnabled = true;
        }
        else
        {
            kind = OverBattle.Guide;
            MissionArrow.OfPlace.Place(Camera.Main!.ScreenToWorld(new Vector3(300, 300, 80)));
        }
        GameLoop.StepFor(2);
        var enemy = Bots.First();
        var name = enemy.m_Instance.GetInTree<NameCanvas>()!.Object.Require<UiGroup>();
        // The name is first tried at a free spot, where it must be visible, and then behind the
        // sign. A name that never appears would thus fail too.
        foreach (var isBehind in (bool[])[false, true])
        {
            var place = isBehind ? ScreenPlace.Taken.First(place => place.Kind == kind).Area.Centre : new Vector2(640, 300);
            // The tank is put 3.6 metres lower so that its name, not its hull, lands on the spot.
            // The fraction gives the pixels per metre: a window 720 high with a HalfHeight of 18
            // would have 20, and so an offset of 72.
            Put(enemy, place - new Vector2(0, 3.6f * Window.Height / (2 * Camera.Main!.HalfHeight)));
            GameLoop.StepFor(0.5);
            Assert.Equal(isBehind ? 0 : 1, name.Alpha);
        }
    }

    [Fact]
    public void The_screen_hides_the_preparations_for_the_next_round()
    {
        var match = StartMatch("LastManStanding");
        ((LastManStanding)match.rulesProcessor!).m_roundsToWin = 2;
        var curtain = HUDPanel.Instance!.m_Curtain;
        Own.m_Instance.Position += new Vector3(3, 0, 0);
        foreach (var bot in Bots.ToList())
            Kill(bot, null);
        // The bots being alive again is the sign that the next round is being prepared. At that
        // moment the curtain must cover the screen completely.
        StepUntil(() => Bots.All(static bot => bot.IsAlive));
        Assert.Equal((1f, true), (curtain.Alpha, curtain.Object.ActiveInTree));
        GameLoop.StepFor(0.6);
        Assert.False(curtain.Object.Active);
        StepUntil(() => match.state == GameState.Playing);
        foreach (var bot in Bots.ToList())
            Kill(bot, null);
        GameLoop.StepFor(4);
        // No round follows the deciding victory, so the curtain must not close over the results.
        Assert.True(match.gameIsFinished);
        Assert.False(curtain.Object.Active);
    }

    [Fact]
    public void On_a_touch_screen_all_controls_are_apart_from_each_other_and_on_the_screen()
    {
        // The option has to be read before the match starts, since the controls are looked up as
        // soon as it runs.
        StartOptions.Read(["-touch"]);
        StartMatch("FreeForAll");
        GameLoop.StepFor(0.1);
        var areas = TouchJoystick.Instance!.Object
            .GetAllInTree<TouchControl>()
            .Select(static control => control.Rect.ScreenArea)
            .ToList();
        Assert.Equal(5, areas.Count);
        Assert.All(areas, area =>
        {
            // The corner and the two far edges together show that the whole area lies on the
            // screen.
            Assert.True(new Rect(0, 0, 1280, 720).Contains(area.Position) && area.MaxX <= 1280 && area.MaxY <= 720, $"{area}");
            // The controls are compared as circles with their width as diameter: two that are 100
            // wide must have their centres at least 100 apart. Each control finds itself at
            // distance 0, so exactly one hit means that it touches no other.
            Assert.Single(areas, other => Vector2.Distance(other.Centre, area.Centre) < (other.Width + area.Width) / 2);
        });
    }
}
