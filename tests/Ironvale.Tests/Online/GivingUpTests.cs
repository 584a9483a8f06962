/*
 * Checks that a player who gives up a search, a way into a lobby or a match stays out of it, and
 * can start anew at once. Tests make the master server slow, either by holding a question back and
 * answering it after the player has given up, or with MemoryPeer.Lag. The last test goes through
 * the ways in which a lobby can end, and compares the managers' state afterwards with that after
 * an ordinary visit.
 */
using Ironvale.Engine.Input;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.Tests.Match;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Online;

public sealed class GivingUpTests : OnlineScreenTest
{
    [Theory]
    [InlineData(SvmOpCodes.GetRoomAccess)]
    [InlineData(SvmOpCodes.GetLobbyRoomAccess)]
    [InlineData(CustomOpCodes.MatchmakerGetRoomAccess)]
    public void A_ticket_that_arrives_after_the_player_has_given_up_leads_nowhere(short question)
    {
        IIncommingMessage? asked = null;
        // Keeps the question without answering it, so that the test can choose to answer after the
        // player has given up.
        Master.SetHandler(question, TestTerms.Free, message => asked = message);
        var games = LobbyManager.Instance!;
        switch (question)
        {
            case SvmOpCodes.GetRoomAccess:
                // In this test, a game with the tag 1 makes the client ask for a room directly,
                // without a lobby.
                games.Join(MatchGame.Create() with { Scene = "LanternBay", tag = 1 }, null);
                break;
            case SvmOpCodes.GetLobbyRoomAccess:
                games.CreateGame("LanternBay", 0, false, "Attic", 4, "", 0, true, null);
                GameLoop.StepFor(0.5);
                games.joinRemoteServer();
                break;
            default:
                games.CreateGame("LanternBay", 0, 4, showConnectionPanel: true);
                GameLoop.StepFor(0.5);
                // Reports a match to the searching player, who then asks for access to it.
                Master.ConnectedPeers.Values.Single().SendMessage(CustomOpCodes.MatchmakerGameReady, new byte[16]);
                break;
        }
        GameLoop.StepFor(0.5);
        // Some ways show a message whose first button gives up; where there is none, Escape does
        // it.
        if (Windows.AnyModalActive())
            Click("First");
        else
            Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        // Fails if the client never asked. The answer grants access to a map that exists, so only
        // the player's change of mind can keep the scene from loading.
        asked!.Respond(new RoomAccessPacket { SceneName = "LanternBay" }, ResponseStatus.Success);
        GameLoop.StepFor(2);
        Assert.Equal(("", false), (Scenes.ActiveName, Windows.inGameScene));
    }

    [Theory]
    [InlineData(0.5, false)]
    [InlineData(0.5, true)]
    [InlineData(1.2, true)]
    public void A_player_who_gives_up_a_slow_way_into_a_lobby_can_join_one_again_at_once(double patience, bool opensOwn)
    {
        var match = MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)OpenLobby().Id };
        var games = LobbyManager.Instance!;
        // Set after the friend's lobby is open, so that only the player's own way into it is slow.
        // Giving up after 0.5 or 1.2 seconds interrupts the exchange at different points.
        MemoryPeer.Lag = 0.5;
        games.Join(match, null);
        GameLoop.StepFor(patience);
        Click("First");
        if (opensOwn)
            games.CreateGame("LanternBay", 0, false, "Attic", 4, "", 0, true, null);
        else
            games.Join(match, null);
        GameLoop.StepFor(6);
        // His own lobby holds only the player, and the friend's holds both. Six seconds leave time
        // for late answers to the first attempt, which must neither close the new lobby nor bring
        // up a message.
        Assert.Equal(("Lobby", false, opensOwn ? 1 : 2), (CurrentPanel, Windows.AnyModalActive(), games.numPlayers));
    }

    [Fact]
    public void A_player_who_gives_up_joining_a_lobby_stays_in_the_menu_and_takes_no_place_there()
    {
        var lobby = OpenLobby();
        MemoryPeer.Lag = 0.5;
        LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)lobby.Id }, null);
        GameLoop.StepFor(1.2);
        Click("First");
        GameLoop.StepFor(5);
        // The one member is the lobby's opener. If the master let the player in late, he must have
        // left again by now.
        Assert.Equal(("Main", false, 1), (CurrentPanel, Windows.AnyModalActive(), lobby.Members.Count));
    }

    [Fact]
    public void A_search_that_was_given_up_never_begins_even_if_the_player_is_back()
    {
        IIncommingMessage? asked = null;
        // A search first sends the player's data to the master. Holding that answer back keeps the
        // search from beginning.
        Master.SetHandler(CustomOpCodes.ProfileSetMyClientData, TestTerms.Free, message => asked = message);
        Click("Online");
        GameLoop.StepFor(3);
        Click("Start");
        Tap(Key.Escape);
        // The player is on the same panel again when the answer comes, so an open panel alone must
        // not let the old search begin.
        Click("Online");
        GameLoop.StepFor(0.5);
        asked!.Respond(ResponseStatus.Success);
        GameLoop.StepFor(0.5);
        Assert.False(LobbyManager.Instance!.IsSearching);
    }

    [Fact]
    public void A_player_who_gives_up_a_match_does_not_come_back_to_its_lobby()
    {
        Click("Online");
        LobbyManager.Instance!.Join(
            MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)OpenLobby().Id }, null);
        GameLoop.StepFor(0.5);
        Assert.Equal("Lobby", CurrentPanel);
        GameSettings.Instance!.isOnline = true;
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        LobbyManager.Instance.StopClbk();
        Scenes.Load(LobbyManager.lobbyScene);
        List<string> seen = [];
        // Looks at the panel after every single step, because a lobby that showed only for a
        // moment would escape a check at the end.
        for (var i = 0; i < 60; i++)
        {
            GameLoop.Step();
            seen.Add(CurrentPanel);
        }
        Assert.DoesNotContain("Lobby", seen);
    }

    /// <summary>Each way in which the player's time in a lobby can end.</summary>
    public static TheoryData<string, Action> Ends => new()
    {
        { "left before the match", static () => LobbyManager.Instance!.exitSvmLobby() },
        {
            "left while the game server starts", static () =>
            {
                // Sets the state directly, so that the player leaves during the start of a server
                // that doesn't really run.
                LobbyManager.Instance!.OnLobbyStateChange(LobbyState.StartingGameServer);
                LobbyManager.Instance.exitSvmLobby();
            }
        },
        { "given up", static () => { EnterMatch(); LobbyManager.Instance!.StopClbk(); Scenes.Load(LobbyManager.lobbyScene); } },
        {
            "finished", static () =>
            {
                EnterMatch();
                TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_END, new ResultGameEnd());
                GameLoop.StepFor(2);
                LobbyManager.Instance!.exitSvmLobby();
            }
        },
        {
            "cut off", static () =>
            {
                EnterMatch();
                Svm.Connection.Disconnect();
                Scenes.Load(LobbyManager.lobbyScene);
                GameLoop.StepFor(2);
            }
        },
    };

    [Theory, MemberData(nameof(Ends))]
    public void A_player_finds_the_next_lobby_in_the_same_way_however_the_last_one_ended(string how, Action end)
    {
        // The first visit doesn't count: what the managers set up once and then keep would
        // otherwise look like a leftover.
        JoinLobby();
        LobbyManager.Instance!.exitSvmLobby();
        GameLoop.StepFor(1);
        var menu = DescribeManagers();
        var wanted = JoinLobby();
        end();
        GameLoop.StepFor(3);
        // Only needed where the end was a lost connection: the player has to connect and log in
        // again before he can join the next lobby.
        if (!Svm.Connection.IsConnected)
        {
            Svm.Connection.Connect("127.0.0.1", Master.Port);
            Svm.Client.Auth.LogInAsGuest(static (_, _) => { });
            GameLoop.StepFor(0.5);
        }
        // Compares the menu with the menu and the lobby with the lobby. After the end, isOnline
        // and m_isLobbyLost may differ, but in the next lobby only isOnline may, so a lost lobby
        // must be forgotten by then.
        var leftovers = DescribeManagers().DifferencesFrom(menu, ["isOnline", "m_isLobbyLost"])
            .Concat(JoinLobby().DifferencesFrom(wanted, ["isOnline"])).ToList();
        Assert.True(leftovers.Count == 0, $"{how}:\n{string.Join('\n', leftovers)}");
    }

    private Dictionary<string, string> JoinLobby()
    {
        if (CurrentPanel == "Main")
            Click("Online");
        // Each call opens a new lobby for the player to join, so no visit depends on a lobby that
        // an earlier one has left.
        LobbyManager.Instance!.Join(
            MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)OpenLobby().Id }, null);
        GameLoop.StepFor(3);
        Assert.Equal("Lobby", CurrentPanel);
        return DescribeManagers();
    }

    private static Dictionary<string, string> DescribeManagers() =>
        UnitState.OfAll(static root => root.Name is "Lobbies" or "Games");

    /// <summary>
    /// Pretends that a match has begun by going through the steps on the screen, without a game
    /// server or a map.
    /// </summary>
    private static void EnterMatch()
    {
        GameSettings.Instance!.isOnline = true;
        WindowsManager.Instance!.ShowSplashInProgress();
        WindowsManager.Instance.GameInProgress(hidesUI: true);
        GameLoop.StepFor(1);
    }
}
