/*
 * Checks what a player sees, and whether he leaves the lobby, when he comes to a match that is
 * already running. The constructor has the master server answer each request to join with lobby 7,
 * whose game is in progress, and notes in hasLeft when the player leaves. Tests replace single
 * handlers to refuse or grant access to the room. They must do so before JoinFriends or a search,
 * because questions and answers pass while these step the game loop.
 */
using Ironvale.Engine.Services;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Online;

/// <summary>Joining matches that are already running, and the way back for players whom they refuse.</summary>
public sealed class ClosedDoorTests : OnlineScreenTest
{
    private const string Reason = "The door is closed";

    /// <summary>
    /// Goes back to false for each test only because xUnit creates a new instance of the class for
    /// it.
    /// </summary>
    private bool hasLeft;

    public ClosedDoorTests()
    {
        // The state GameInProgress makes the client go on to ask for access to the room, which is
        // the question that tests answer in their own ways.
        Master.SetHandler(SvmOpCodes.JoinLobby, TestTerms.Free, static question => question.Respond(
            new LobbyDataPacket { LobbyId = 7, LobbyState = LobbyState.GameInProgress }, ResponseStatus.Success));
        Master.SetHandler(SvmOpCodes.LeaveLobby, TestTerms.Free, _ => hasLeft = true);
    }

    [Fact]
    public void A_player_who_joined_a_match_late_leaves_its_lobby_afterwards_by_going_back()
    {
        // Leaves the question open, so that no answer interferes with the match that the next
        // lines pretend to enter.
        Master.SetHandler(SvmOpCodes.GetLobbyRoomAccess, TestTerms.Free, static _ => { });
        JoinFriends();
        Windows.ShowSplashInProgress();
        Windows.GameInProgress(hidesUI: true);
        Windows.ExitGameScene(Windows.playNetworkLobbyPlayerPanel);
        GameLoop.StepFor(0.5);
        // Coming back from the match shows the lobby with the player still in it. Only the click
        // on "Back" tells the master that he leaves.
        Assert.Equal(("Lobby", false), (CurrentPanel, hasLeft));
        Click("Back");
        Assert.Equal(("QuickPlay", true), (CurrentPanel, hasLeft));
    }

    [Fact]
    public void A_host_who_refuses_with_a_book_does_not_fill_the_screen()
    {
        // A text of 5000 characters gives way to the general message, whereas the short Reason in
        // the next test is shown word for word.
        Master.SetHandler(SvmOpCodes.JoinLobby, TestTerms.Free, static question =>
            question.Respond(new string('x', 5000), ResponseStatus.Failed));
        JoinFriends();
        Assert.Equal(Strings.GetValue("Online.Failed"), Windows.m_infoPanel!.infoText.Text);
    }

    [Fact]
    public void A_player_whom_a_running_match_refuses_reads_why_and_is_out_of_its_lobby()
    {
        Master.SetHandler(
            SvmOpCodes.GetLobbyRoomAccess, TestTerms.Free, static question => question.Respond(Reason, ResponseStatus.Failed));
        JoinFriends();
        Assert.Equal((Reason, "QuickPlay", true), (Windows.m_infoPanel!.infoText.Text, CurrentPanel, hasLeft));
    }

    [Theory]
    [InlineData("GameServerScene")]
    [InlineData("AlreadyRunningScene")]
    [InlineData(GameConsts.K_RANDOM_SCENE)]
    public void A_player_whose_host_names_a_scene_that_is_no_map_reads_that_and_is_out_of_the_lobby(string scene)
    {
        Master.SetHandler(SvmOpCodes.GetLobbyRoomAccess, TestTerms.Free, question =>
            question.Respond(new RoomAccessPacket { SceneName = scene }, ResponseStatus.Success));
        JoinFriends();
        Assert.Equal(Strings.GetValue("Online.NoMap"), Windows.m_infoPanel!.infoText.Text);
        // Although the master granted access, no scene is loaded and the access isn't kept, so
        // nothing can lead the player into the match later.
        Assert.Equal(("", null, true), (Scenes.ActiveName, Svm.Client.Rooms.LastReceivedAccess, hasLeft));
    }

    [Fact]
    public void A_player_who_joins_a_running_match_reads_there_whose_it_is()
    {
        RegisterYard();
        Master.SetHandler(SvmOpCodes.GetLobbyRoomAccess, TestTerms.Free, static question =>
            question.Respond(new RoomAccessPacket { SceneName = "Yard" }, ResponseStatus.Success));
        // The device's player is "me", who has no name here. The toast has to name Ana, the first
        // in the list, and not Ben, who is a guest like the player himself.
        Master.SetHandler(SvmOpCodes.JoinLobby, TestTerms.Free, static question => question.Respond(
            new LobbyDataPacket
            {
                LobbyId = 7,
                LobbyState = LobbyState.GameInProgress,
                CurrentUserUsername = "me",
                Players =
                {
                    ["host"] = new() { Username = "host", Properties = new() { ["playerName"] = "Ana" } },
                    ["guest"] = new() { Username = "guest", Properties = new() { ["playerName"] = "Ben" } },
                    ["me"] = new() { Username = "me" },
                },
            },
            ResponseStatus.Success));
        JoinFriends();
        Assert.True(WindowsManager.ExistToast("You are joining Ana's match."));
        Windows.ExitGameScene(null);
        // The toast belongs to the way into the match, so it must be gone once the match is left.
        Assert.False(WindowsManager.ExistToast("You are joining Ana's match."));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_search_ends_with_the_reason_when_the_match_that_it_found_refuses_the_player(bool hasPanel)
    {
        // A match found by a search is asked for with a message of its own, so the handler for
        // GetLobbyRoomAccess wouldn't be reached here.
        Master.SetHandler(
            CustomOpCodes.MatchmakerGetRoomAccess, TestTerms.Free,
            static question => question.Respond(Reason, ResponseStatus.Failed));
        Click("Online");
        GameLoop.StepFor(3);
        if (hasPanel)
            Click("Start");
        else
            LobbyManager.Instance!.CreateGame("LanternBay", 0, 4, showConnectionPanel: true);
        GameLoop.StepFor(0.5);
        // Plays the matchmaker, which reports that a match is ready; the client then asks for
        // access and is refused. Single also makes sure that this device is the only one
        // connected.
        Master.ConnectedPeers.Values.Single().SendMessage(CustomOpCodes.MatchmakerGameReady, new byte[16]);
        GameLoop.StepFor(0.5);
        Assert.Equal(Reason, Windows.m_infoPanel!.infoText.Text);
        // After a search that was started on the panel, the message's first button offers a battle against bots, and the second
        // one closes the message. After any other search, the first button closes it.
        Click(hasPanel ? "Second" : "First");
        // The player is back where he can start another search.
        Assert.True(FindShown("Start").Object.ActiveInTree);
    }

    [Fact]
    public void The_statistics_name_the_map_of_an_online_match()
    {
        // A new folder for each run keeps the notes of other runs out of the check.
        var folder = Directory.CreateTempSubdirectory("analytics").FullName;
        StartOptions.Read(["-analytics", folder]);
        RegisterYard();
        Master.SetHandler(SvmOpCodes.GetLobbyRoomAccess, TestTerms.Free, static question =>
            question.Respond(new RoomAccessPacket { SceneName = "Yard" }, ResponseStatus.Success));
        JoinFriends();
        // Takes the folder out of the options before it is deleted, so that nothing is told to
        // write there afterwards.
        StartOptions.Read([]);
        var notes = File.ReadAllText(Path.Combine(folder, "engine.jsonl"));
        Directory.Delete(folder, recursive: true);
        Assert.Contains("\"screen_name\":\"MultiPlayer - Yard\"", notes);
    }

    private static void RegisterYard()
    {
        // Lets the scene be loaded by name and lists it among the maps for several players, so
        // that an answer that names it isn't turned down like the names in the test above.
        Scenes.Register("Yard", static () => new Yard());
        GameSettings.Instance!.multiPlayerMapList.itemList.Add(new SceneItemDetail { sceneName = "Yard" });
    }

    private void JoinFriends()
    {
        // Opens the online menu first, so that there is a panel to return to: tests expect
        // "QuickPlay" once the lobby is left.
        Click("Online");
        LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", _networkId = 7 }, null);
        GameLoop.StepFor(0.5);
    }

    /// <summary>
    /// An empty scene that is built in a single step, so that a test can enter a match without
    /// loading a real map.
    /// </summary>
    private sealed class Yard : Scene
    {
        protected override IEnumerable<float> Build() => [1];
    }
}
