/*
 * Takes the online screens through lost, slow or missing answers of the master server, and checks
 * what the player then reads and can still do. A test usually opens a panel or calls LobbyManager,
 * moves simulated time on with GameLoop.StepFor, cuts the connection and compares the message box,
 * panel or toast. To hold a search or a join at a chosen point, a test first gives Master a
 * handler that does not answer, so that has to happen before the question is sent. The tests that
 * depend on a real process or a name lookup step the game in a loop limited by the real clock
 * instead.
 */
using System.Net;
using System.Runtime.CompilerServices;
using Ironvale.Engine.Services;
using Ironvale.Events;
using Ironvale.Foundation;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Online;

public sealed class LostWayTests : OnlineScreenTest
{
    /// <summary>
    /// Text counts only while the box is active, so "" means that no message is on the screen, even
    /// if a closed box still holds its last text.
    /// </summary>
    private string Message => Windows.m_infoPanel is { Object.Active: true } box ? box.infoText.Text : "";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_looks_for_a_match_when_the_master_vanishes_reads_that_and_can_start_again(bool hasBox)
    {
        // Keeps the codes in order of arrival, so the comparison below also fails if a question
        // comes twice or the profile is not sent before the search.
        var asked = new List<short>();
        foreach (var question in (short[])[CustomOpCodes.ProfileSetMyClientData, CustomOpCodes.RequestMatchmakerGame])
        {
            Master.SetHandler(question, TestTerms.Free, message =>
            {
                asked.Add(question);
                message.Respond("Ok", ResponseStatus.Success);
            });
        }
        Windows.ChangeTo(Windows.m_PlayPanel1, saveHistory: true);
        GameLoop.StepFor(0.5);
        var panel = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>();
        // Only the panel's call depends on hasBox; CreateGame runs in both cases, and its
        // showConnectionPanel decides whether a box covers the wait.
        if (!hasBox)
            panel.onMatchmakerCreateGeme(pCustomMatchMaker: true);
        LobbyManager.Instance!.CreateGame("LanternBay", 0, 4, showConnectionPanel: hasBox);
        GameLoop.StepFor(0.5);
        Assert.Equal([CustomOpCodes.ProfileSetMyClientData, CustomOpCodes.RequestMatchmakerGame], asked);
        // Single throws unless the player is the only peer. With 1 of 4 players the match is still
        // filling, so the search goes on.
        Master.ConnectedPeers.Values.Single().SendMessage(
            CustomOpCodes.MatchmakerStatus, new CustomMatchmakerStatusPacket { playersPerMatch = 4, playersJoined = 1 });
        GameLoop.StepFor(0.5);
        Assert.Equal(hasBox ? Strings.GetValue("PlayNetworkNewGame.Preparations") : "", Message);

        Svm.Connection.Disconnect();
        GameLoop.StepFor(0.5);
        Assert.Equal(Strings.GetValue("Global.NoServer"), Message);
        // The buttons are what a player needs to start another search, so their return matters as
        // much as the message.
        Assert.True(panel.m_ButtonsRect.Object.ActiveInTree);
    }

    [Fact]
    public void A_new_game_begins_on_the_local_network_without_a_master_and_elsewhere_says_why_not()
    {
        Svm.Connection.Disconnect();
        Windows.ChangeTo(Windows.m_PlayNetworkServerListPanel, saveHistory: true);
        Click("NewRoom");
        var room = Windows.currentPanel!.Object.Require<UIPlayNetworkNewRoom>();
        // The local network is preselected here, where no master is connected. Turning it off
        // makes Start need the master.
        Assert.True(room.m_LocalNetwork.IsOn);
        room.m_LocalNetwork.IsOn = false;
        Click("Start");
        GameLoop.StepFor(0.5);
        Assert.Equal(Strings.GetValue("Global.NoServer"), Message);
    }

    [Fact]
    public void A_search_that_has_not_reached_the_master_yet_ends_with_the_connection_too()
    {
        // The profile is the first question of a search, so leaving it unanswered keeps the search
        // from ever asking for a match.
        Master.SetHandler(CustomOpCodes.ProfileSetMyClientData, TestTerms.Free, static _ => { });
        Windows.ChangeTo(Windows.m_PlayPanel1, saveHistory: true);
        GameLoop.StepFor(3);
        var panel = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>();
        Click("Start");
        // This part of the panel shows a running search; without the check, the test could pass
        // although Start had done nothing.
        Assert.True(panel.m_startGameRect.Object.ActiveInTree);
        Svm.Connection.Disconnect();
        GameLoop.StepFor(0.5);
        Assert.Equal((Strings.GetValue("Global.NoServer"), true), (Message, panel.m_ButtonsRect.Object.ActiveInTree));
    }

    [Fact]
    public void A_player_whose_search_takes_long_is_offered_bots_and_can_go_on_waiting()
    {
        Master.SetHandler(CustomOpCodes.ProfileSetMyClientData, TestTerms.Free, static _ => { });
        Windows.ChangeTo(Windows.m_PlayPanel1, saveHistory: true);
        GameLoop.StepFor(3);
        var panel = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>();
        Click("Start");
        // The two steps enclose the moment of the offer: nothing after 29 seconds, the question
        // after 31. A changed waiting time has to stay between them or the test must follow.
        GameLoop.StepFor(29);
        Assert.Equal("", Message);
        GameLoop.StepFor(2);
        Assert.Equal(Strings.GetValue("PlayNetworkNewGame.Long"), Message);
        // The second button refuses the bots: the box closes, while the panel still shows the
        // running search.
        Click("Second");
        Assert.Equal(("", true), (Message, panel.m_startGameRect.Object.ActiveInTree));
    }

    [Theory]
    [InlineData(SvmOpCodes.CreateLobby)]
    [InlineData(SvmOpCodes.JoinLobby)]
    [InlineData(SvmOpCodes.GetLobbyRoomAccess)]
    public void A_player_who_waits_for_a_lobby_or_its_match_when_the_master_vanishes_reads_that(short lastQuestion)
    {
        // Answers that the lobby's game is already running, which leads the player on to ask for
        // access to its room.
        Master.SetHandler(SvmOpCodes.JoinLobby, TestTerms.Free, static message =>
            message.Respond(new LobbyDataPacket { LobbyState = LobbyState.GameInProgress }, ResponseStatus.Success));
        // Has to come after the handler above, because for JoinLobby it takes that one's place and
        // leaves the join itself unanswered.
        Master.SetHandler(lastQuestion, TestTerms.Free, static _ => { });
        if (lastQuestion == SvmOpCodes.CreateLobby)
            LobbyManager.Instance!.CreateGame("LanternBay", 0, false, "Ours", 4, "", 0, false, null);
        else
            LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", _networkId = 1 }, null);
        GameLoop.StepFor(0.5);
        Assert.Equal(Strings.Connecting, Message);
        Svm.Connection.Disconnect();
        GameLoop.StepFor(0.5);
        // Before the player is in a lobby, the loss appears in the message box without a toast.
        // Once the lobby has been joined and only the room access is missing, the box closes and a
        // toast tells of the loss.
        Assert.Equal(
            lastQuestion == SvmOpCodes.GetLobbyRoomAccess ? ("", true) : (Strings.GetValue("Global.NoServer"), false),
            (Message, WindowsManager.ExistToast(Strings.GetValue("Geral.ServerLost"))));
    }

    [Fact]
    public void A_lobby_without_a_game_server_tries_again_only_when_its_player_wants()
    {
        var starts = 0;
        // Kept in a variable so that the same delegate can be removed from the static event at the
        // end. It counts a start when the log text matches exactly.
        Action<string, string, LogKind> count = (text, _, _) =>
            starts += text == "OnLobbyStateChange:StartingGameServer" ? 1 : 0;
        Log.Written += count;
        LobbyManager.Instance!.CreateGame("LanternBay", 0, false, "Ours", 4, "", 0, false, null);
        GameLoop.StepFor(17);
        // The master server runs a script of its operator to find a machine. The script is a real process, so the test waits in
        // real time.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                // The game advances only when it is stepped, so each check of the condition also
                // runs a frame.
                GameLoop.Step();
                return Message == Strings.GetValue("Online.NotStarted");
            },
            TimeSpan.FromMinutes(1)));
        // Leaves plenty of time for an unwanted second attempt; the count must still be 1 and the
        // message unchanged.
        GameLoop.StepFor(40);
        Assert.Equal((1, Strings.GetValue("Online.NotStarted")), (starts, Message));

        // Closing the message alone starts nothing that the test relies on; the click on Ready is
        // the player's wish that raises the count to 2.
        Windows.CloseMessage(false);
        GameLoop.StepFor(1);
        Click("Ready");
        GameLoop.StepFor(1);
        Assert.Equal(2, starts);
        Log.Written -= count;
    }

    [Fact]
    public void A_player_does_not_wait_long_for_a_listed_game_whose_host_has_gone()
    {
        new SceneObject("Connection").Add<KvConnectionToMaster>();
        LobbyManager.Instance!.Join(
            MatchGame.Create() with { Scene = "LanternBay", Intranet = true, NetworkAddress = "127.0.0.1", Port = 9 }, null);
        // The player still waits after 1 second and has been told after 13, so the limit for a
        // silent host lies between these.
        GameLoop.StepFor(1);
        Assert.Equal(Strings.Connecting, Message);
        GameLoop.StepFor(12);
        Assert.Equal(Strings.GetValue("Online.Over"), Message);
        // A local game takes the connection away from the usual master, so a failed join has to
        // lead back to it.
        Assert.True(KvConnectionToMaster.Instance!.IsMasterDefaultConnecton);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_has_joined_a_lobby_stays_there(bool isOnLocalNetwork)
    {
        var connection = new SceneObject("Connection");
        connection.Add<KvConnectionToMaster>();
        connection.Add<KvGenerateUserSvm>();
        GameLoop.StepFor(1);
        // The lobby is real and is hosted by the test's own master, whose port also serves as the
        // local host's port. Both cases thus reach the same lobby by different ways.
        var match = MatchGame.Create() with
        {
            Scene = "LanternBay", Intranet = isOnLocalNetwork, NetworkAddress = "127.0.0.1", Port = (ushort)Master.Port,
            _networkId = (ulong)OpenLobby().Id,
        };
        LobbyManager.Instance!.Join(match, null);
        GameLoop.StepFor(5);
        Assert.Equal(("Lobby", ""), (CurrentPanel, Message));
        // Longer than a player waits for any answer.
        GameLoop.StepFor(60);
        Assert.Equal(("Lobby", ""), (CurrentPanel, Message));
    }

    [Fact]
    public void A_player_whose_search_has_failed_or_who_needs_a_repair_first_is_asked_nothing_later()
    {
        Master.SetHandler(CustomOpCodes.ProfileSetMyClientData, TestTerms.Free, static _ => { });
        Windows.ChangeTo(Windows.m_PlayPanel1, saveHistory: true);
        GameLoop.StepFor(3);
        var panel = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>();
        Click("Garage");
        GameLoop.StepFor(1);
        Click("Back");
        GameLoop.StepFor(1);
        // After a visit to the garage the panel must be fully visible again before the search
        // starts.
        Assert.Equal(1, panel.m_CanvasGroup.Alpha);
        Click("Start");
        GameLoop.StepFor(1);
        Svm.Connection.Disconnect();
        GameLoop.StepFor(1);
        Assert.Equal(Strings.GetValue("Global.NoServer"), Message);
        Click("Second");
        // Longer than the roughly 30 seconds after which a running search offers bots, so a timer
        // left over from the failed search would show its question here.
        GameLoop.StepFor(35);
        Assert.Equal("", Message);

        var player = PlayerDataManager.Instance!;
        // Wears the selected tank down before the notification, so that listeners see the new
        // durability. Start then leads to the repair panel instead of a search.
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 95);
        TimeEventManager.PostNotification(GameConsts.k_EVENT_CALC_DURABILIT);
        Click("Start");
        GameLoop.StepFor(1);
        Assert.Equal("Repair", CurrentPanel);
    }

    [Fact]
    public void The_game_finds_a_master_soon_that_was_away_for_long()
    {
        var connection = new SceneObject("Connection").Add<KvConnectionToMaster>();
        connection.changeConnectionTo("127.0.0.1", Master.Port);
        GameLoop.StepFor(1);
        // The master must be unreachable before the connection is cut, or the game could reconnect
        // at once.
        MemoryServerSocket.Forget();
        Svm.Connection.Disconnect();
        GameLoop.StepFor(300);
        Assert.False(Svm.Connection.IsConnected);
        new MemoryServerSocket().Listen(Master.Port);
        // After 300 seconds of failed attempts, 5 seconds must be enough, so the pause between
        // attempts may not grow much with time.
        GameLoop.StepFor(5);
        Assert.True(Svm.Connection.IsConnected);
    }

    [Fact]
    public void A_master_that_gets_another_name_during_its_search_is_found_under_the_new_one()
    {
        Svm.Connection.Disconnect();
        // KvConnectionToMaster sets its logger's level when it is used for the first time, so that has to happen before the test
        // sets the level.
        RuntimeHelpers.RunClassConstructor(typeof(KvConnectionToMaster).TypeHandle);
        // The lookup is noticed by a line in the log, which needs the debug level. The level is
        // set back to Info below, together with removing the listener.
        var logger = Svm.Create.Logger(nameof(KvConnectionToMaster), LogLevel.Debug);
        var isAsked = false;
        Action<string, string, LogKind> listen = (text, _, _) => isAsked |= text.Contains("GetMasteServer");
        Log.Written += listen;
        // The name has to be in the settings before the component exists, because that begins its
        // search with it.
        CallMaster(Dns.GetHostName());
        KvRemoteSettings.startHandles();
        var connection = new SceneObject("Connection").Add<KvConnectionToMaster>();
        // A name lookup takes real time, so the loop steps frames until the search has begun or a
        // minute has passed, and yields to other threads in between.
        for (var limit = DateTime.UtcNow.AddMinutes(1); !isAsked && DateTime.UtcNow < limit; Thread.Yield())
            GameLoop.Step();
        Log.Written -= listen;
        logger.Level = LogLevel.Info;

        // The name changes while the search for the first one may still be running; the
        // notification tells the game about it. The address found must belong to localhost, not to
        // the earlier name.
        CallMaster("localhost");
        TimeEventManager.PostNotification(GameConsts.K_EVENT_REMOVECONFIGCHANG);
        for (var limit = DateTime.UtcNow.AddMinutes(2); connection.Server is null && DateTime.UtcNow < limit; Thread.Yield())
            GameLoop.Step();
        Assert.Equal("127.0.0.1", connection.Server);

        // Replaces the whole dictionary, so no setting from an earlier call remains.
        static void CallMaster(string name) =>
            RemoteSettings.Own = new Dictionary<string, string> { ["GAME.MASTER_SERVER_DNS"] = name };
    }
}
