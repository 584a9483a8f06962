/*
 * Runs matches between a server and the clients alice and bob, who join, hang, idle, leave and
 * return, and checks that tanks, names, colours and texts still add up. Meet sets up the match,
 * Join brings a client in, and AwaitBattle comes before whatever needs a running round. Where
 * connecting and getting a tank must happen apart, a test calls Front.Join and Front.GiveTank
 * itself. Each peer holds its own state, so a test reads the server for the truth and a client for
 * what its player sees.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Players join, stop responding and leave during a match, which goes on for the other players.</summary>
public class ComingAndGoingTests : MatchWorld
{
    /// <summary>
    /// The names are sorted, so the expected texts don't depend on the order of the tanks. Bots
    /// show up as "Player 2" and so on.
    /// </summary>
    private string Names => server.Get(static () =>
        string.Join(", ", GameManager.s_Tanks.Select(static tank => tank.GetName()).Order()));

    [Fact]
    public void A_match_begins_without_a_client_that_hangs_and_lets_it_in_when_it_is_ready()
    {
        Meet("FreeForAll", places: 3);
        alice.Do(() => Front.Join());
        bob.Do(() => Front.Join());
        StepFor(0.2);
        server.Do(static () =>
        {
            Front.GiveTank(0, "Alice");
            Front.GiveTank(1, "Bob");
        });
        // These checks run while Bob hangs. His place still bears the bot's name "Player 2",
        // although the server has already given him the tank, and Alice can move all the same.
        Stall(bob, 30, () =>
        {
            Assert.Equal("Alice, Player 2, Player 3", Names);
            Assert.True(alice.Get(static () => Front.Tank("Alice").m_enabledMoviment));
        });
        StepFor(1);
        Assert.Equal("Alice, Bob, Player 3", Names);
        Assert.True(bob.Get(static () => Front.Tank("Bob").m_PlayerIdentity!.IsLocalPlayer && Front.IsAtHisTank));
        // Equal boards show that Bob also received the scores from the time he missed.
        Assert.Equal(alice.Get(() => Front.Leaderboard()), bob.Get(() => Front.Leaderboard()));
    }

    [Fact]
    public void A_player_who_leaves_before_the_first_round_does_not_delay_it_for_long()
    {
        Meet("TeamDeathmatch");
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        StepFor(1);
        bob.Do(() => Front.Leave());
        AwaitBattle(within: 30);
        // A bot has taken over Bob's place under the name "Player 2", so the match starts with
        // four tanks.
        Assert.Equal("Alice, Player 2, Player 3, Player 4", Names);
    }

    [Theory]
    [InlineData("FreeForAll", 6)]
    [InlineData("TeamDeathmatch", 2)]
    [InlineData("LastManStanding", 6)]
    public void Ten_visits_of_a_player_leave_the_match_as_full_and_as_colourful_as_it_was(string mode, int colours)
    {
        Meet(mode, players: 1, places: 6);
        Join(alice, "Alice", 0);
        AwaitBattle();
        for (var visit = 0; visit < 10; visit++)
        {
            Join(bob, "Bob", 1);
            // The match is counted after joining and again after leaving: a newcomer must displace
            // a bot, and a bot must fill the place left behind. A single tank too many or too few
            // fails at once.
            AssertFull();
            bob.Do(() => Front.Leave());
            StepFor(0.2);
            AssertFull();
        }
        StepFor(4);
        Assert.Equal(GameState.Playing, alice.Get(() => Front.Match.state));

        // In a team battle the six tanks share two colours. In the other modes each has its own,
        // so a replacement that took a used colour would lower the count to five.
        void AssertFull() => Assert.Equal((6, colours), server.Get(static () =>
            (GameManager.s_Tanks.Count, GameManager.s_Tanks.DistinctBy(static tank => tank.m_PlayerIdentity!.m_Color.Value).Count())));
    }

    [Fact]
    public void Only_the_server_finds_ways_for_a_bot_that_replaces_a_player()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        AwaitBattle();
        Join(bob, "Bob", 1);
        bob.Do(() => Front.Leave());
        StepFor(1);
        // Of the four tanks only Alice's is driven by a person, which leaves three agents on the
        // server, Bob's replacement included. Her client must run none.
        Assert.Equal((3, 0), (server.Get(CountAgents), alice.Get(CountAgents)));

        static int CountAgents() =>
            GameManager.s_Tanks.Count(static tank => tank.m_Instance.Require<NavigationAgent>().Enabled);
    }

    [Fact]
    public void Players_who_do_nothing_are_warned_and_sent_away_unless_they_are_alone_with_bots()
    {
        Meet("FreeForAll", players: 1, places: 2);
        Join(alice, "Alice", 0);
        AwaitBattle();
        // With so much health the bot can't destroy the tank. A new life would count as if Alice had done something.
        server.Do(static () => Front.Tank("Alice").m_Health!.currentHealth = 60_000);
        // Alice idles longer than the limit while only a bot is with her. That she may stay shows
        // in the later check of the names.
        StepFor(GameConsts.k_MaxInativeTime + 10);
        Join(bob, "Bob", 1);
        // Her time counts only from Bob's arrival. Five seconds before the alert there is no
        // warning yet, and eight seconds later, three past the alert, there is one.
        StepFor(GameConsts.k_AlertInativeTime - 5);
        Assert.Equal("", Warning());
        StepFor(8);
        Assert.NotEqual("", Warning());
        Assert.Equal("Alice, Bob", Names);
        StepFor(15);
        Assert.DoesNotContain("Alice", Names);

        string Warning() => alice.Get(static () => HUDPanel.Instance!.m_MessageText.Text);
    }

    [Fact]
    public void Players_read_who_has_joined_and_who_has_left()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        AwaitBattle();
        Join(bob, "Bob", 1);
        StepFor(1);
        Assert.Contains("Bob joined", News());
        bob.Do(() => Front.Leave());
        StepFor(1);
        Assert.Contains("Bob left", News());

        string News() => alice.Get(static () => string.Join("; ", WindowsManager.Instance!.m_NotificationPanel!.Object
            .GetAllInTree<InGameNotification>().Select(static row => row.GetNotificationText())));
    }

    [Fact]
    public void The_warning_of_a_player_who_did_nothing_ends_with_the_next_key_and_leaves_newer_messages_alone()
    {
        Meet("FreeForAll", places: 2);
        Join(alice, "Alice", 0);
        Join(bob, "Bob", 1);
        AwaitBattle();
        // The first round expects the key to clear the warning. In the second a newer message has
        // replaced the warning on Alice's screen, and the same key must not clear that one.
        foreach (var news in new[] { "", "Newer" })
        {
            // The warning is repeated each second. The test goes on between two repetitions, so that none replaces the newer
            // message.
            StepFor(GameConsts.k_AlertInativeTime + 1.5);
            Assert.NotEqual("", Message());
            if (news.Length > 0)
                alice.Do(static () => HUDPanel.ShowMessager("Newer"));
            // Both players act, as Bob's idle time runs on too.
            foreach (var peer in new[] { alice, bob })
                peer.Do(static () => Front.HeadFor(Vector2.Zero));
            StepFor(0.2);
            Assert.Equal(news, Message());
            // Letting go makes both idle again, which the second round needs for a new warning.
            foreach (var peer in new[] { alice, bob })
                peer.Do(static () => Front.LetGo());
        }

        string Message() => alice.Get(static () => HUDPanel.Instance!.m_MessageText.Text);
    }

    [Fact]
    public void A_client_that_gets_its_tank_before_it_is_ready_sees_the_scores_too()
    {
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        AwaitBattle();
        bob.Do(() => Front.Join());
        StepUntil(() => server.Get(static () => NetServer.Connections.Count == 2));
        // This guards the premise: Bob is connected but not yet ready when he gets his tank.
        // Otherwise the test would pass without trying the case.
        Assert.False(server.Get(static () => NetServer.Connections[1].IsReady));
        server.Do(() => Front.GiveTank(1, "Bob"));
        StepFor(0.5);
        Assert.Equal(alice.Get(() => Front.Leaderboard()), bob.Get(() => Front.Leaderboard()));
    }

    [Theory]
    [InlineData(4)]
    [InlineData(0.5)]
    [InlineData(-2)]
    public void A_player_who_joins_around_the_end_sees_the_results_and_no_other_text(double before)
    {
        // A positive number lets Bob join that many seconds before the win, a negative one after
        // it. With 4 he joins, four seconds pass and Alice wins; with -2 she wins, two seconds
        // pass and he joins. Math.Max turns the wait that doesn't apply into 0.
        Meet("FreeForAll", players: 1);
        Join(alice, "Alice", 0);
        AwaitBattle();
        if (before > 0)
            Join(bob, "Bob", 1);
        StepFor(Math.Max(before, 0));
        server.Do(() => Front.Win("Alice"));
        StepFor(Math.Max(-before, 0));
        if (before < 0)
            Join(bob, "Bob", 1);
        StepFor(1);
        Assert.True(bob.Get(static () => HUDPanel.ShowsResults));
        Assert.Equal(alice.Get(() => Front.News), bob.Get(() => Front.News));
        // Someone who joins half a second before the end would otherwise still have the goal of
        // the match on the screen.
        Assert.False(bob.Get(static () => HUDPanel.Instance!.m_Goal.Object.Active));
        StepFor(4);
        Assert.True(bob.Get(static () => HUDPanel.Instance!.endRoundScreen.Object.Active));
    }

    [Theory]
    [InlineData("FreeForAll")]
    [InlineData("TeamDeathmatch")]
    [InlineData("LastManStanding")]
    public void Players_who_are_lost_and_join_anew_leave_the_match_as_full_as_it_was(string mode)
    {
        Meet(mode, players: 1, places: 3);
        Join(alice, "Alice", 0);
        AwaitBattle();
        // More visits than there are bots to make room.
        for (var visit = 0; visit < 4; visit++)
        {
            var secret = $"{visit}";
            Join(bob, $"Bob {secret}", 1);
            server.Do(() => Front.Keep($"Bob {secret}", secret));
            bob.Do(() => Front.Leave());
            StepFor(0.2);
        }
        for (var visit = 0; visit < 4; visit++)
        {
            // The secrets must be built as in the first loop, because they alone tell the server
            // which lost player to give up.
            var secret = $"{visit}";
            server.Do(() => Front.Match.removePlayerWaintReconnection(secret));
            StepFor(0.5);
        }
        StepFor(2);
        // One player and two bots filled the three places at first, and neither the kept nor the
        // released visitors may change that number.
        Assert.Equal(3, server.Get(static () => GameManager.s_Tanks.Count));
    }
}
