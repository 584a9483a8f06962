/*
 * Plays whole matches between a server and the two clients alice and bob inside one test, and
 * checks that they agree on what happens. A test sets up the match with Meet, brings in players
 * with Join, acts through Do, lets time pass with StepFor or StepUntil, and then reads through
 * Get. Code given to Do or Get works on the state of the peer it is called on, so the same Front
 * expression can give different answers on server, alice and bob. News needs time to travel, so
 * steps must come between an action on one peer and a check on another.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Peers;

namespace Ironvale.Tests.Match;

/// <summary>
/// The static helpers at the end work on a single device and must be called inside its Do. The
/// instance helpers compare several peers, so they belong outside.
/// </summary>
public class PeerMatchTests : MatchWorld
{
    [Fact]
    public void All_peers_agree_on_a_match_from_its_start_to_its_winner()
    {
        Meet("FreeForAll");
        Join(alice, "Alice", 0);
        // Alice alone must not start the match. Six seconds later it is still in StartUp, and only
        // Bob's arrival lets it go on to Playing.
        StepFor(6);
        Assert.Equal(GameState.StartUp, server.Get(() => Front.Match.state));

        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.PlaceVehicle());
        // Even turns destroy Bob and odd turns Player 3, so each dies five times and Alice gets
        // ten kills, which is enough to win. The wait at the top of the loop is needed because the
        // victim is a tank that was destroyed two turns earlier and may not be back yet.
        for (var kills = 0; kills < 10; kills++)
        {
            var victim = kills % 2 == 0 ? "Bob" : "Player 3";
            StepUntil(() => server.Get(() => Front.Tank(victim).IsAlive && Front.Tank(victim).m_enabledMoviment));
            server.Do(() => Front.Kill(victim, "Alice"));
            StepFor(0.5);
            // A bot may have destroyed a player just now, and the news is still on its way.
            StepUntil(() => server.Get(() => Front.Describe()) == alice.Get(() => Front.Describe()), 0.5);
            AssertAgreement();
        }
        // Cuts the text to its first 11 characters, the length of "1. Alice 10". The rows below
        // depend on what the bots have hit, so they differ from run to run.
        Assert.Equal("1. Alice 10", bob.Get(() => Front.Leaderboard())[..11]);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.PostGame), 20);
        Assert.Equal("Alice", bob.Get(() => Front.Winner));
    }

    [Fact]
    public void A_match_waits_for_the_tank_of_a_player_whose_data_comes_late()
    {
        Meet("FreeForAll", players: 1);
        // Uses Front.Join and sends the ready message by hand, so that Alice is connected and
        // ready while the server still has no tank for her. In that state no tank exists at all,
        // not even a bot's, and GiveTank later supplies what was missing.
        alice.Do(() => Front.Join());
        StepFor(1);
        alice.Do(GameManager.SendGameManagerReady);
        StepFor(8);
        Assert.Equal((GameState.StartUp, 0), server.Get(() => (Front.Match.state, GameManager.s_Tanks.Count)));
        server.Do(() => Front.GiveTank(0, "Alice"));
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
    }

    [Fact]
    public void A_player_who_joins_in_the_middle_takes_a_bots_place_and_has_the_same_state_as_the_others()
    {
        // With players set to 1, the match begins once Alice is there. Bob therefore meets a match
        // that is already running, in which bots hold the other places.
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.Kill("Player 3", "Alice"));
        StepFor(1);

        Join(bob, "Bob", 1);
        StepFor(1);
        AssertAgreement();
        // Before Bob came, the tanks were Alice and Player 2 to Player 4. Bob has replaced Player
        // 2, and Alice keeps the point she made before he joined. The scores are sorted by name,
        // so their order on the server doesn't matter.
        Assert.Equal("Alice 1, Bob 0, Player 3 0, Player 4 0", string.Join(", ", server.Get(() => Front.Scores()).Order()));
        Assert.True(bob.Get(() => Front.Tank("Bob").m_PlayerIdentity!.IsLocalPlayer));
        StepFor(2.5);
        Assert.True(bob.Get(() => Front.ShowsBattle));
    }

    [Fact]
    public void A_player_who_loses_the_master_on_the_way_into_the_battle_still_gets_there()
    {
        // Bob's program is restarted before Meet, and must be back in the menu before he can take
        // part in the match.
        bob.Do(RestartWithSilentMaster);
        StepUntil(() => bob.Get(() => Front.IsInMenu));
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        Join(bob, "Bob", 1);
        StepFor(1);
        // The connection is cut one second after Bob joined, while he is still on his way. His
        // entry into the battle must not depend on an answer that the master will never give.
        bob.Do(static () => Svm.Connection.Disconnect());
        StepFor(3);
        Assert.True(bob.Get(() => Front.ShowsBattle));
    }

    [Fact]
    public void The_battlefield_appears_slowly_to_players_who_come_before_the_first_round_or_in_a_later_one()
    {
        // With two places, the only opponent is the bot Player 2. Destroying it ends the round,
        // which is how the test gets to a later one.
        Meet("LastManStanding", players: 1, places: 2);
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.nextState == GameState.Preround));
        StepFor(1.5);
        // A value away from both ends shows that the cover is caught in the middle of its change.
        // A battlefield that appeared at once, or not at all, would fail here.
        Assert.InRange(alice.Get(() => Front.Cover), 0.05f, 0.95f);

        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.Kill("Player 2", "Alice"));
        // Waits until the old round is really over. Without the check that the state has left
        // Playing, the next wait could end at once in the round that is just finishing.
        StepUntil(() => server.Get(() => Front.Match.nextState == GameState.Preround && Front.Match.state != GameState.Playing));
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        Join(bob, "Bob", 1);
        StepFor(1.3);
        Assert.InRange(bob.Get(() => Front.Cover), 0.05f, 0.95f);
    }

    [Fact]
    public void All_clients_see_the_same_tanks_and_shields_also_one_that_joins_late()
    {
        Meet("FreeForAll", players: 1, places: 3);
        // Alice's vehicle has a shield of 40.
        Join(alice, "Alice", 0, "owl");
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.KeepOthersOut());
        AssertSights("Alice 100, Alice's 40 6", alice);
        // The damage is 21 more than the shield can take, so it uses up the shield and also wounds
        // the tank. With the shield then set to 17, both numbers differ from those at the start,
        // and a client that joins late can't pass by showing a fresh tank.
        server.Do(() => Front.Hurt("Alice", 40 + 21));
        server.Do(() => Front.Tank("Alice").m_Health!.SetShieldLevel(17));
        server.Do(() => Front.Kill("Player 3", "Player 2"));
        Join(bob, "Bob", 1);
        AssertSights("Alice 80, Alice's 17 6", alice, bob);

        // Alice's tank and her shield must both vanish from every view. When she comes back, they
        // must be there again with full values, not with the 80 and 17 from before.
        server.Do(() => Front.Kill("Alice", "Bob"));
        AssertSights("Bob 100", alice, bob);
        StepFor(1.5);
        alice.Do(() => Front.ComeBack());
        AssertSights("Alice 100, Alice's 40 6", alice, bob);
        // After this, Alice is no longer in the match, so only Bob's view is compared with the
        // server's.
        alice.Do(() => Front.Leave());
        AssertSights("Bob 100", bob);
    }

    [Fact]
    public void A_player_who_joins_right_before_a_round_is_on_every_screen_when_it_begins()
    {
        Meet("FreeForAll", players: 1, places: 2);
        Join(alice, "Alice", 0);
        // Bob joins at the last moment before the round, when Preround is already announced as the
        // next state. His tank must still reach Alice's screen, and hers must reach his.
        StepUntil(() => server.Get(() => Front.Match.nextState == GameState.Preround));
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.KeepOthersOut());
        AssertSights("Alice 100, Bob 100", alice, bob);
        // Bob has taken the place of the only bot, so the whole leaderboard is known and can be
        // compared without cutting it.
        Assert.Equal("1. Alice 0, 2. Bob 0", bob.Get(() => Front.Leaderboard()));
    }

    [Fact]
    public void A_client_that_joins_while_a_train_passes_sees_it_where_it_runs_tanks_over()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        server.Do(() => Front.PlaceTrain());
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        alice.Do(() => Front.HeadFor(new Vector2(0, 20)));
        StepUntil(() => server.Get(() => Front.Locomotive.Y > 0), 60);
        Join(bob, "Bob", 1);
        StepFor(1);
        // Holds Bob up after he has joined, so the check covers a client that has fallen behind as
        // well as one that came late. His train must still be within one unit of the server's.
        Stall(bob, 1);
        var train = server.Get(() => Front.Locomotive);
        Assert.All([alice, bob], peer => Assert.InRange(Vector3.Distance(train, peer.Get(() => Front.Locomotive)), 0, 1));
    }

    [Fact]
    public void Trees_that_were_run_over_lie_alike_on_every_client_also_on_one_that_joins_late()
    {
        Meet("FreeForAll", players: 1, places: 2, hasTrees: true);
        // The delay makes the clients hear of a fallen tree later than it falls on the server, so
        // they have to correct what they show.
        Network.Delay = 0.05;
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.KeepOthersOut());
        // Stops the bot, whose place Bob takes later. It would run over trees too, and fire at Alice.
        server.Do(static () => new SceneObject("Peace").Add<MatchTest.Peace>());
        Drive((13, 8), (13, 26), (18, 9), (21, 26));
        StepFor(3);
        Join(bob, "Bob", 1);
        StepFor(0.2);
        // A treetop lower than 2 counts as fallen. The lower limit of 5 makes sure that the drive
        // has hit enough trees for the comparison with Bob to mean something.
        Assert.InRange(server.Get(() => Front.Treetops).Count(static top => top.Y < 2), 5, 24);
        AssertSameTrees(bob);
        // Bob's tank is put far from Alice, because her camera shows a larger area when another tank is near. The game doesn't
        // move fallen trees to their right places while they are in her view.
        bob.Do(static () => Front.PutAt("Bob", new Vector2(26, -26)));
        // Alice stands beside the tree, but hasn't touched it, so it falls on her device only because it has fallen on the
        // server.
        var felled = server.Get(() => Front.FellTree());
        StepFor(5);
        Assert.InRange(alice.Get(() => Front.Treetops)[felled].Y, 0, 2);
        // The game moves fallen trees to their right places only where Alice doesn't see them. Bob leaves the trees too, since
        // her camera makes room for his tank.
        bob.Do(static () => Front.HeadFor(new Vector2(-20, -20)));
        Drive((13, 2), (0, 0), (0, -22), (-24, -26));
        // Her camera comes nearer some time after the last unit needed a larger picture.
        StepFor(12);
        AssertSameTrees(alice);

        // Gives one goal after another and allows five seconds for each, without checking that the
        // tank arrives. A way of four points therefore takes 20 seconds.
        void Drive(params ReadOnlySpan<(int X, int Z)> way)
        {
            foreach (var (x, z) in way)
            {
                var goal = new Vector2(x, z);
                alice.Do(() => Front.HeadFor(goal));
                StepFor(5);
            }
        }

        // Pairs the treetops by index and allows each pair to be 0.3 apart. This is little beside
        // the height of 2 that separates a standing tree from a fallen one, so a tree that lies in
        // another direction is noticed.
        void AssertSameTrees(Peer peer) => Assert.All(
            server.Get(() => Front.Treetops).Zip(peer.Get(() => Front.Treetops)),
            static tops => Assert.InRange(Vector3.Distance(tops.First, tops.Second), 0, 0.3f));
    }

    [Fact]
    public void A_player_drives_without_an_answer_of_the_master_and_sees_no_wounds_after_leaving()
    {
        Meet("FreeForAll");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.Hurt("Alice", 80));
        StepFor(3);
        // The pain must be felt before Alice leaves. Otherwise the last check would pass even if
        // leaving cleared nothing.
        Assert.True(alice.Get(() => Front.IsAtHisTank && Front.FeelsPain));
        alice.Do(() => Front.Leave());
        StepFor(1);
        Assert.False(alice.Get(() => Front.FeelsPain));
    }

    [Fact]
    public void A_player_who_comes_back_as_the_match_is_decided_stands_still_like_all_others()
    {
        Meet("FreeForAll");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.Kill("Bob", "Alice"));
        // The server accepts a return only some time after the tank was destroyed, so Bob waits
        // before he asks.
        StepFor(2);
        bob.Do(() => Front.ComeBack());
        // Looks at Bob's own view, so his device already shows a living tank when the match is
        // decided in the next step.
        StepUntil(() => bob.Get(() => Front.Tank("Bob").IsAlive));
        server.Do(() => Front.Win("Alice"));
        StepFor(1);
        // Checks Bob's tank on the server and on both clients, because a tank that was only
        // stopped on the server could still be driven on Bob's screen.
        Assert.All(All, peer => Assert.False(peer.Get(() => Front.Tank("Bob").m_enabledMoviment)));
    }

    [Fact]
    public void A_client_without_a_ticket_gets_no_tank_by_asking_and_delays_no_match()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        // Bob connects, but the server is never told to give him a tank, so his request has
        // nothing to rest on. The scores below show three bots beside Alice, and the match has
        // started without waiting for him.
        bob.Do(() => Front.JoinSilently());
        StepFor(0.2);
        bob.Do(() => Front.AskForTank());
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        Assert.Equal("Alice 0, Player 2 0, Player 3 0, Player 4 0", string.Join(", ", server.Get(() => Front.Scores()).Order()));
    }

    [Fact]
    public void A_client_with_an_endless_name_keeps_no_player_from_the_match()
    {
        Meet("FreeForAll", players: 1);
        bob.Do(() => Front.Join());
        StepFor(0.2);
        // The line break checks more than the length: the name must come out as "Bob xxx", on one
        // line. The description of the whole match must stay within 300 characters, so the name
        // has to be cut before it is sent on.
        server.Do(() => Front.GiveTank(0, "Bob\n" + new string('x', 40_000), looks: new string('y', 40_000)));
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        // Alice is number 1 here, because Bob connected before her and has number 0.
        Join(alice, "Alice", 1);
        StepFor(1);
        AssertAgreement();
        Assert.Contains("Bob xxx", alice.Get(() => Front.Describe()));
        Assert.InRange(alice.Get(() => Front.Describe()).Length, 0, 300);

        server.Do(() => Front.Kill("Alice", "Player 3"));
        StepFor(2);
        // Asks for a vehicle that doesn't exist. Alice must still get a tank, and Bob must see it
        // as an armorcar.
        alice.Do(() => Front.ComeBack(vehicle: "none", looks: new string('z', 30_000)));
        StepFor(1);
        AssertAgreement();
        Assert.Equal(("armorcar", "", ""), bob.Get(() => Front.Look("Alice")));
    }

    [Fact]
    public void A_kill_far_from_the_server_counts_like_one_on_the_spot()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        alice.Do(() => Front.PlayFor("Alice"));
        server.Do(() => Front.ShootDownHelicopter("Alice"));
        StepFor(0.5);
        // The helicopter is shot down on the server, so the achievement can only appear on Alice's
        // device if the server tells her of it.
        Assert.Contains("air_destroyer_ii", alice.Get(() => Front.Achievements));

        server.Do(() => Front.Kill("Player 2", "Alice"));
        StepFor(0.1);
        Assert.Equal("+400", alice.Get(() => Front.Signs));
    }

    [Fact]
    public void A_bot_takes_the_place_of_a_player_who_leaves()
    {
        Meet("FreeForAll");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        bob.Do(() => Front.Leave());
        StepFor(1);
        // The new bot is called Player 2, the name that was free when Bob had its place. Compare
        // the next test, where a player had that name.
        Assert.Equal("Alice 0, Player 2 0, Player 3 0, Player 4 0", string.Join(", ", alice.Get(() => Front.Scores()).Order()));
    }

    [Fact]
    public void A_player_who_comes_back_has_the_old_name_again_which_no_bot_has_taken()
    {
        Meet("FreeForAll");
        Join(alice, "Player", 0);
        Join(bob, "Player", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        // Both players chose the same name, so the second is called Player 2 and the bots begin at
        // Player 3.
        Assert.True(bob.Get(() => Front.Tank("Player 2").m_PlayerIdentity!.IsLocalPlayer));
        bob.Do(() => Front.Leave());
        StepFor(1);
        // The bot that replaces Bob becomes Player 5. Player 2 stays reserved, so that Bob can
        // have it again when he returns.
        Assert.Equal("Player 0, Player 3 0, Player 4 0, Player 5 0", string.Join(", ", server.Get(() => Front.Scores()).Order()));
        Join(bob, "Player", 1);
        StepFor(1);
        Assert.True(bob.Get(() => Front.Tank("Player 2").m_PlayerIdentity!.IsLocalPlayer));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_who_leaves_a_round_and_comes_back_has_no_second_life_in_it(bool hasDied)
    {
        Meet("LastManStanding");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        if (hasDied)
            server.Do(() => Front.Kill("Bob", "Alice"));
        StepFor(1);
        // Counted before Bob leaves, so the count includes him only if he is still alive. The bot
        // that replaces him must not change it in either case.
        var living = server.Get(static () => GameManager.s_Tanks.Count(static tank => tank.IsAlive));
        bob.Do(() => Front.Leave());
        StepFor(1);
        // The bot in the player's place waits for the next round too, if the player was out of this one.
        Assert.Equal(living, server.Get(static () => GameManager.s_Tanks.Count(static tank => tank.IsAlive)));
        Join(bob, "Bob", 1);
        StepFor(1);
        // This holds for both values of hasDied. Even a player who left alive has given up his
        // life for this round.
        Assert.False(server.Get(() => Front.Tank("Bob").IsAlive));
        // All tanks take part in the next round again, also that of a player who joins anew then.
        server.Do(static () =>
        {
            foreach (var bot in GameManager.s_Tanks.Where(static tank => tank.m_IsBot))
                Front.Kill(bot.GetName(), "Alice");
        });
        StepUntil(() => server.Get(() => Front.Match.state != GameState.Playing));
        // Bob leaves between the rounds and joins during the next one. He must be alive then,
        // which shows that the loss of his life ends with the round it belongs to.
        bob.Do(() => Front.Leave());
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing), 20);
        Join(bob, "Bob", 1);
        StepFor(1);
        Assert.True(server.Get(() => Front.Tank("Bob").IsAlive));
    }

    [Fact]
    public void A_gun_whose_owner_has_left_fires_for_the_server_alone()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.PlaceGun("Player 3"));
        // Alice must know of the gun and its owner first, so that the next wait sees a real
        // change.
        StepUntil(() => alice.Get(() => Front.Guns) == "Player 3's");
        server.Do(() => Front.Match.RemoveBot(Front.Tank("Player 3")));
        StepUntil(() => alice.Get(() => Front.Guns) != "Player 3's");
        // Server and client agree that the gun has no owner, but only the server's gun fights. If
        // the clients' guns did too, one shot could count several times.
        Assert.Equal(("nobody's, fights", "nobody's"), (server.Get(() => Front.Guns), alice.Get(() => Front.Guns)));
    }

    [Fact]
    public void An_idle_player_leaves_the_match_and_reads_why_but_an_idle_host_leaves_no_friend_alone()
    {
        Meet("FreeForAll", places: 2, isHosted: true);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        // Heading for a goal counts as activity, so Bob may stay for the 45 seconds. The host does
        // nothing in that time and stays too, because Bob is with him.
        bob.Do(() => Front.HeadFor(new Vector2(0, 20)));
        StepFor(45);
        Assert.True(server.Get(() => Front.IsOnMap) && bob.Get(() => Front.IsOnMap));

        bob.Do(() => Front.LetGo());
        var last = bob.Get(() => Clock.GameTime);
        StepUntil(() => bob.Get(() => Front.News) == "Are you still there? You leave the match in 15 s.", 20);
        // The warning comes about 15 seconds after the last activity and announces 15 more, so an
        // idle player is gone after some 30 seconds.
        Assert.InRange(bob.Get(() => Clock.GameTime) - last, 14.5, 15.5);
        StepUntil(() => bob.Get(() => Front.News) == "Are you still there? You leave the match in 10 s.", 6);

        // A player who answers the warning stays.
        bob.Do(() => Front.HeadFor(new Vector2(0, -20)));
        StepFor(1);
        Assert.Equal("", bob.Get(() => Front.News));
        bob.Do(() => Front.LetGo());
        // The time starts anew after Bob's answer, and he gets the full warning again. He is still
        // on the map 14 seconds into it, and in the menu within the next five.
        StepUntil(() => bob.Get(() => Front.News).Length > 0, 20);
        StepFor(14);
        Assert.True(bob.Get(() => Front.IsOnMap));
        StepUntil(() => bob.Get(() => Front.IsInMenu), 5);
        StepUntil(() => bob.Get(() => Front.Message == Strings.GetValue("Geral.SentAway")));
    }

    [Fact]
    public void A_host_may_be_idle_with_a_friend_in_the_lobby_and_alone_with_bots()
    {
        Meet("FreeForAll", players: 1, places: 1, isHosted: true);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        // Bob is in the host's lobby but not in the match, so this covers a friend who could still
        // come. Once he has left the lobby, the host is alone with bots and may be idle too.
        server.Do(() => ShareLobby("Bob"));
        StepFor(45);
        Assert.True(server.Get(() => Front.IsOnMap));

        server.Do(() => LeaveLobby("Bob"));
        StepFor(45);
        Assert.Equal((true, ""), server.Get(() => (Front.IsOnMap, Front.News)));
    }

    [Fact]
    public void The_statistics_count_a_lost_server_but_not_a_player_who_leaves()
    {
        Meet("FreeForAll");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        // The notes must begin before anyone leaves, so that a wrong entry for Bob would be seen.
        alice.Do(() => Front.KeepNotes());
        bob.Do(() => Front.KeepNotes());
        bob.Do(() => Front.Leave());
        StepFor(1);
        // Pulling the cable says no goodbye, unlike Bob's departure. Alice's device can only find
        // out by waiting in vain, which is why the note says TimedOut and the test allows 30
        // seconds.
        alice.Cable.Pull();
        StepFor(30);
        Assert.Empty(bob.Get(() => Front.LostConnections()));
        var loss = Assert.Single(alice.Get(() => Front.LostConnections()));
        Assert.Contains("\"modeId\":\"FreeForAll\",\"numberOfPlayers\":2,\"logMsg\":\"TimedOut\"", loss);
    }

    [Fact]
    public void A_player_whose_rivals_have_all_left_reads_so_before_the_match_ends_and_loses_no_server()
    {
        Meet("TeamDeathmatch", places: 2);
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        StepFor(0.5);
        alice.Do(() => Front.KeepNotes());
        bob.Do(() => Front.Leave());
        StepFor(2);
        // The news is read before the wait for the end of the connection, which fixes the order:
        // Alice first learns why, and then the match closes. Such an end must not be noted as a
        // lost connection.
        Assert.Equal(alice.Get(() => Strings.AllParticipantsDisconected), alice.Get(() => Front.News));
        StepUntil(() => !alice.Get(() => NetClient.IsConnected));
        StepFor(1);
        Assert.Empty(alice.Get(() => Front.LostConnections()));
    }

    [Fact]
    public void A_player_comes_back_only_when_the_server_offers_it_and_with_the_shield_it_offers()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        var place = server.Get(() => Front.Place("Alice"));
        // Alice is alive, so the request must change nothing: neither her place nor a shield of 50
        // may come of it.
        alice.Do(() => Front.ComeBack(50));
        StepFor(0.5);
        Assert.Equal((place, 0), server.Get(() => (Front.Place("Alice"), Front.Shield("Alice"))));

        server.Do(() => Front.Kill("Alice", "Player 2"));
        StepFor(1);
        alice.Do(() => Front.ComeBack(50));
        // About 1.4 seconds after the kill, the server has offered no return yet, so the request
        // has no effect.
        StepFor(0.4);
        Assert.False(server.Get(() => Front.Tank("Alice").IsAlive));
        StepFor(0.3);
        server.Do(() => Front.OfferReturn("Alice", shield: 30));
        // Alice asks for a shield of 50 but was offered 30, and gets 30. The server's number
        // counts, not the client's.
        alice.Do(() => Front.ComeBack(50));
        StepFor(0.5);
        Assert.Equal((true, 30), server.Get(() => (Front.Tank("Alice").IsAlive, Front.Shield("Alice"))));
    }

    [Fact]
    public void A_tank_that_comes_back_elsewhere_is_there_at_once_on_every_screen()
    {
        Meet("FreeForAll");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        alice.Do(() => Front.Tank("Alice").m_Instance.Position += Vector3.UnitX);
        StepFor(1);
        Network.Delay = 0.1;
        var point = server.Get(() => Front.PutElsewhere("Alice"));
        // Slightly longer than the delay of 0.1, so the clients have just heard of the new place.
        StepFor(0.15);
        // Checks each single step, because a tank that slid over from its old place, or jumped
        // back for a moment, would be in the right place again by the end.
        for (var i = 0; i < 30; i++)
        {
            Step();
            Assert.All(All, peer => Assert.InRange(peer.Get(() => Front.DistanceTo("Alice", point)), 0, 1));
        }
    }

    [Fact]
    public void A_player_whose_connection_was_lost_finds_tank_and_score_again()
    {
        Meet("FreeForAll", players: 2);
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.Kill("Bob", "Alice"));
        StepFor(1);

        // From here on a bot drives the tank, but it still counts as a human's and waits for the
        // player who knows the word "secret". Alice's device stays connected, so it can be seen
        // losing the tank and getting it back.
        server.Do(() => Front.Keep("Alice", "secret"));
        Assert.True(server.Get(() =>
            Front.Tank("Alice") is { m_IsBot: true, isHumanPlayer: true } && Front.Match.playerInWaintReconnection("secret")));
        StepFor(1);
        Assert.False(alice.Get(() => Front.Tank("Alice").m_PlayerIdentity!.IsLocalPlayer));

        server.Do(() => Front.GiveBack(0, "secret"));
        StepFor(1);
        Assert.True(alice.Get(() => Front.Tank("Alice").m_PlayerIdentity!.IsLocalPlayer));
        Assert.False(server.Get(() => Front.Tank("Alice").m_IsBot));
        Assert.Contains("Alice 1", server.Get(() => Front.Scores()));
    }

    [Fact]
    public void The_tank_of_a_player_who_is_lost_while_choosing_a_vehicle_fights_on()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        // While Alice is choosing a vehicle, her tank comes back only when she asks for it. Once
        // she is lost, nobody would ask, so the bot that takes over has to return by itself.
        server.Do(() => Front.Kill("Alice", "Player 2"));
        StepFor(2);
        server.Do(() => Front.Keep("Alice", "secret"));
        StepFor(0.5);
        Assert.True(server.Get(() => Front.Tank("Alice") is { IsAlive: true, m_enabledMoviment: true }));
    }

    [Fact]
    public void A_player_whose_connection_stays_lost_does_not_wait_longer_than_a_minute()
    {
        Meet("FreeForAll", players: 1);
        alice.Do(() => Front.Insist());
        Join(alice, "Alice", 0);
        AwaitBattle();
        alice.Cable.Pull();
        StepUntil(() => alice.Get(() => Front.News.StartsWith(Strings.ConnectionFailure)), 20);
        // The device is still trying 45 seconds after the message appeared, and has given up 20
        // seconds later. The limit must therefore lie between 45 and 65 seconds after the message.
        StepFor(45);
        Assert.True(alice.Get(() => NetClient.IsActive && Front.News.Length > 0));
        StepFor(20);
        Assert.Equal((false, ""), alice.Get(() => (NetClient.IsActive, Front.News)));
    }

    [Fact]
    public void Upgrades_that_a_player_has_bought_count_on_the_server_also_for_the_next_vehicle()
    {
        Meet("FreeForAll", players: 1);
        // Upgrades belong to a vehicle, so they are bought for both that Alice will drive, and
        // before she joins.
        foreach (var vehicle in (string[])["armorcar", "hornet"])
            alice.Do(() => Front.Own(vehicle, "INC_Armor1", "INC_Loader2", GameConsts.k_INC_TurretTurnN2));
        Join(alice, "Alice", 0);
        AwaitBattle();
        StepFor(1);
        AssertUpgrades();
        server.Do(() => Front.Kill("Alice", "Player 2"));
        StepFor(2);
        alice.Do(() => Front.ComeBack(vehicle: "hornet"));
        StepFor(1);
        Assert.Equal("hornet", server.Get(() => Front.Look("Alice").Vehicle));
        AssertUpgrades();

        // Armour and fire rate are read on the server, where damage and kills are decided. The
        // moving turret is checked on Alice's device, which steers it. The message shows both
        // numbers if one is too small.
        void AssertUpgrades()
        {
            var (armour, fireRate) = server.Get(() => Front.Upgrades("Alice"));
            Assert.True(armour > 0.05f && fireRate > 0.05f, $"{armour} {fireRate}");
            Assert.True(alice.Get(() => Front.Tank("Alice").m_LandVehicle!.enableMoveTurrent));
        }
    }

    [Fact]
    public void A_player_who_comes_back_finds_everything_in_its_new_state()
    {
        Meet("FreeForAll", places: 2);
        alice.Do(() => Front.Insist());
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        server.Do(() => Front.PlaceHay());
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        server.Do(() => Front.KeepOthersOut());
        // All that follows up to PlugIn happens while Alice hears nothing: Bob dies and returns
        // with another vehicle and look, and the hay breaks. She must learn the result from the
        // state she gets when she reconnects.
        alice.Cable.Pull();
        server.Do(() => Front.Keep("Alice", "secret"));
        server.Do(() => Front.Kill("Bob", "Alice"));
        StepFor(2.5);
        bob.Do(() => Front.ComeBack(vehicle: "owl", looks: "stripes"));
        server.Do(() => Front.BreakHay());
        StepFor(5);
        alice.Cable.PlugIn();
        StepUntil(() => alice.Get(() => NetClient.IsConnected));
        StepFor(0.5);
        foreach (var peer in All)
            Assert.Equal(("owl", "stripes", "stripes"), peer.Get(() => Front.Look("Bob")));
        AssertSights("", alice, bob);
        Assert.False(alice.Get(() => Front.HayStands));

        // In a real match, the server now checks the player's right to join, and then gives the tank back.
        Assert.NotEqual("", alice.Get(() => Front.News));
        // Alice has number 1 now and not the 0 she joined with, because Bob stayed connected and
        // she came after him.
        server.Do(() => Front.GiveBack(1, "secret"));
        StepFor(0.5);
        Assert.Equal("", alice.Get(() => Front.News));
        var place = server.Get(() => Cheat.PlaceOf("Alice"));
        alice.Do(() => Front.HeadFor(Vector2.Zero));
        StepFor(1.5);
        // The place is read on the server, so the distance shows that it obeys Alice's controls
        // again. The upper limit rules out a jump to some other place.
        Assert.InRange(Vector3.Distance(place, server.Get(() => Cheat.PlaceOf("Alice"))), 3, 20);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tank_of_a_player_who_stays_away_leaves_for_good_even_if_it_was_just_destroyed(bool isDestroyed)
    {
        Meet("FreeForAll", players: 2);
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepUntil(() => server.Get(() => Front.Match.state == GameState.Playing));
        // The tank now waits for its player. If it is destroyed in this state, its return is still
        // to come when it is removed, and that return must not bring it back.
        server.Do(() => Front.Keep("Alice", "secret"));
        if (isDestroyed)
            server.Do(() => Front.Kill("Alice", "Bob"));
        StepFor(1);
        Assert.True(server.Get(() => Front.Match.removePlayerWaintReconnection("secret")));
        // Longer than a destroyed tank takes to come back.
        StepFor(10);
        Assert.DoesNotContain("Alice", server.Get(() => Front.Describe()));
        Assert.DoesNotContain("Alice", bob.Get(() => Front.Describe()));
    }

    /// <summary>Restarts this device's program, and connects it to a master server that never answers.</summary>
    private static void RestartWithSilentMaster()
    {
        // The sockets work in memory and must be chosen before the server starts and the client
        // connects, since both are made from these factories.
        Svm.Advanced.ClientSocketFactory = static () => new MemoryClientSocket();
        Svm.Advanced.ServerSocketFactory = static () => new MemoryServerSocket();
        Front.Restart();
        var master = new SceneObject("Master").Add<ServerBehaviour>();
        // Bob's way into the battle loads another scene, which would otherwise destroy the master
        // and end the connection too early.
        master.Object.SurviveSceneLoads();
        master.StartServer(5000);
        // Both questions have a handler that does nothing, so they are received but the client
        // goes on waiting for an answer.
        foreach (var question in (short[])[SvmOpCodes.AesKeyRequest, SvmOpCodes.ClientProfileRequest])
            master.SetHandler(question, TestTerms.Free, static _ => { });
        Svm.Connection.Connect("", 5000);
    }

    /// <summary>Puts this device's player into a lobby with a friend who isn't in the match yet.</summary>
    private static void ShareLobby(string friend)
    {
        // The player of this device is "host", and the lobby's game is already running, as it is
        // for a host in the middle of a match.
        var lobby = new LobbyDataPacket { CurrentUserUsername = "host", LobbyState = LobbyState.GameInProgress };
        foreach (var member in (string[])["host", friend])
            lobby.Players[member] = new LobbyMemberData { Username = member };
        new JoinedLobby(lobby, Svm.Connection).SetListener(LobbyManager.Instance);
    }

    /// <summary>
    /// Needs the LobbyManager to exist, so it is called after ShareLobby on the same device.
    /// </summary>
    private static void LeaveLobby(string friend) =>
        LobbyManager.Instance!.OnMemberLeft(new LobbyMemberData { Username = friend });

    /// <param name="first">How the server's description of the battlefield begins.</param>
    /// <param name="guests">The clients that show the same as the server.</param>
    private void AssertSights(string first, params Peer[] guests)
    {
        // Gives earlier actions a second to reach the clients, so callers needn't wait themselves.
        // Only the beginning of the server's text is fixed by the caller, since the rest may list
        // bots. The clients must match all of it.
        StepFor(1);
        var truth = server.Get(() => Front.Sights());
        Assert.StartsWith(first, truth);
        Assert.All(guests, peer => Assert.Equal(truth, peer.Get(() => Front.Sights())));
    }

    private void AssertAgreement()
    {
        // Doesn't let time pass, so callers must step until the news has arrived. The server's
        // description is the measure for both clients, while the leaderboard is only compared
        // between Alice and Bob.
        var truth = server.Get(() => Front.Describe());
        var rows = alice.Get(() => Front.Leaderboard());
        Assert.Equal(truth, alice.Get(() => Front.Describe()));
        Assert.Equal(truth, bob.Get(() => Front.Describe()));
        Assert.Equal(rows, bob.Get(() => Front.Leaderboard()));
    }
}
