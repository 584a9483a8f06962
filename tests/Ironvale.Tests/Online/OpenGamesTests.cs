/*
 * Covers the way of a game from its announcement to the list and into a lobby, both through the
 * master server and over the local network. Lobbies of other players come from OpenLobby, while
 * local games are passed straight to the list or to Discovery, or sent as real datagrams in one
 * test. Time moves only when the tests step the game loop, so the waits are chosen around refresh
 * and expiry times. The hosting tests share BeginHosting, which starts a game of the player's own,
 * and HostOnLocalNetwork, which also lets it open.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Ironvale.Content.Scenes;
using Ironvale.Content.Soldiers;
using Ironvale.Infantry;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Discovery;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Online;

/// <summary>Tests how games that others can join are announced, listed and joined.</summary>
public sealed class OpenGamesTests : OnlineScreenTest
{
    [Fact]
    public void An_open_game_is_listed_with_its_current_map()
    {
        var match = MatchGame.Create(newMatchId: true) with { Name = "Attic", Scene = GameConsts.K_RANDOM_SCENE, MaxSize = 4 };
        var lobby = OpenLobby(
            (SvmDictKeys.LobbyName, match.Name), (SvmDictKeys.SceneName, match.Scene),
            (GameConsts.k_matchGameProp, match.SerializeB64()));
        // A lobby whose name is an id was opened for certain players, so it must not be listed.
        OpenLobby((SvmDictKeys.LobbyName, Guid.NewGuid().ToString()), (GameConsts.k_matchGameProp, match.SerializeB64()));
        // Nobody could play in these.
        OpenLobby((SvmDictKeys.LobbyName, "Undescribed"));
        OpenLobby((SvmDictKeys.LobbyName, "Bad"), (GameConsts.k_matchGameProp, "nonsense"));
        // Nearly all of these differ from the valid game in a single value, so a row that appears
        // by mistake points to the check that let it through.
        MatchGame[] bad =
        [
            match with { MaxSize = 0 },
            match with { MaxSize = 1_000_000_000 },
            match with { Scene = "Nowhere" },
            match with { Scene = "GameServerScene" },
            match with { ModeIndex = 99 },
            match with { ModeIndex = -1 },
            match with { Patent = int.MaxValue },
            match with { Port = -1 },
            match with { Name = new string('a', 20_000) },
            match with { NetworkAddress = "a name that every player's device would look up" },
            // Its master server would be that of the stranger.
            match with { Intranet = true, NetworkAddress = "127.0.0.1", Port = 5000 },
        ];
        foreach (var game in bad)
            OpenLobby((SvmDictKeys.LobbyName, "Bad"), (GameConsts.k_matchGameProp, game.SerializeB64()));
        Windows.ChangeTo(Windows.m_PlayNetworkServerListPanel, saveHistory: true);
        GameLoop.StepFor(1);
        Assert.EndsWith(MapName(GameConsts.K_RANDOM_SCENE), Row());
        // Only the property of the lobby changes, while the serialized game still names the random
        // map. The row must therefore follow the property.
        lobby.SetLobbyProperty(SvmDictKeys.SceneName, "LanternBay");
        GameLoop.StepFor(6);
        Assert.EndsWith(MapName("LanternBay"), Row());
        // The one player is the guest who opened the lobby, and the 4 is MaxSize.
        Assert.Equal("1/4", Windows.currentPanel!.Object.GetAllInTree<UIRowServerEntry>().Single().m_TextPlayer.Text);

        // Single fails as soon as a second row exists, so reading the text also proves that none
        // of the other lobbies is listed.
        string Row() => Windows.currentPanel!.Object.GetAllInTree<UIRowServerEntry>().Single().m_TextMode.Text;
    }

    /// <summary>
    /// The first row fits. In the others the host already fills the only place, four places are
    /// more than the two wished for, or the patent is not the one asked for.
    /// </summary>
    [Theory]
    [InlineData(4, 1, 12, true)]
    [InlineData(1, 1, 12, false)]
    [InlineData(4, 1, 2, false)]
    [InlineData(4, 0, 12, false)]
    public void Friends_join_an_open_game_that_has_room_and_is_what_they_wish(int places, int patent, int mostPlayers, bool joins)
    {
        var match = MatchGame.Create(newMatchId: true) with { Scene = "LanternBay", MaxSize = (ushort)places, Patent = patent };
        var lobby = OpenLobby((SvmDictKeys.LobbyName, "Attic"), (GameConsts.k_matchGameProp, match.SerializeB64()));
        Windows.ChangeTo(Windows.m_PlayNetworkNewRoomPanel, saveHistory: true);
        // The choices begin at two players, so 12 is index 10 and 2 is index 0.
        Windows.currentPanel!.Object.Require<UIPlayNetworkNewRoom>().m_in_playes.Index = mostPlayers - 2;
        GameLoop.StepFor(3);
        Click("Start");
        GameLoop.StepFor(1);
        // The host counts as one member, so 2 means that the player has come in.
        Assert.Equal(joins ? 2 : 1, lobby.Members.Count);
    }

    [Fact]
    public void A_new_version_is_offered_once()
    {
        new SceneObject("Version").Add<CheckVersion>();
        GameLoop.Step();
        TimeEventManager.PostNotification(GameConsts.k_EVENT_NEW_VERSION_REQUIRED);
        Assert.True(Windows.AnyModalActive());
        Click("Second");
        // The first message was dismissed with a click, and the same event must not bring it back.
        TimeEventManager.PostNotification(GameConsts.k_EVENT_NEW_VERSION_REQUIRED);
        Assert.False(Windows.AnyModalActive());
    }

    [Fact]
    public void A_quick_match_is_listed_as_one_and_without_a_master_the_list_is_only_empty()
    {
        // The client of this test registers the room itself and is only a guest, so the permission
        // levels have to be lowered first.
        LetAnybodyServe(Master.Object);
        var match = MatchGame.Create() with { Scene = "LanternBay", MaxSize = 4 };
        Svm.Server.Rooms.RegisterRoom(
            new RoomOptions { IsPublic = true, Properties = new() { [GameConsts.k_matchGameProp] = match.SerializeB64() } },
            static (_, _) => { });
        Windows.ChangeTo(Windows.m_PlayNetworkServerListPanel, saveHistory: true);
        GameLoop.StepFor(1);
        var list = Windows.currentPanel!.Object;
        Assert.Equal(
            Strings.GetValue("ServerListPanel.quick"), list.GetAllInTree<UIRowServerEntry>().Single().m_TextRoom.Text);

        Svm.Connection.Disconnect();
        // The wait gives the list time to notice the lost connection. It must then show the
        // ordinary text for an empty list instead of an error.
        GameLoop.StepFor(20);
        var message = list.Require<UIPlayNetworkServerListPanel>().m_txtMsg;
        Assert.Equal((true, Strings.GetValue("Geral.MsgNoMatchFound")), (message.Object.ActiveInTree, message.Text));
    }

    [Fact]
    public void A_game_on_the_local_network_is_listed_until_it_ends_or_falls_silent()
    {
        Windows.ChangeTo(Windows.m_PlayNetworkServerListPanel, saveHistory: true);
        var list = Windows.currentPanel!.Object.Require<UIPlayNetworkServerListPanel>();
        // One device can host several games. Each has a row of its own, though all have the same address.
        MatchGame[] games =
            [Game("Attic", players: 1, rank: 0), Game("Full", players: 4, rank: 0), Game("Veterans", players: 1, rank: 9)];
        list.Games.Take([.. games]);
        Assert.Equal([("Attic", true), ("Full", false), ("Veterans", false)], Rows());
        // A current size of 0 is the farewell of a game, so Full disappears at once. Veterans is
        // reported again, which restarts its time, and Attic stays although it is not mentioned.
        list.Games.Take([games[1] with { CurrentSize = 0 }, games[2]]);
        Assert.Equal([("Attic", true), ("Veterans", false)], Rows());
        // Attic is renewed one second before the limit and Veterans is not. Two seconds later
        // Veterans is one second over the limit and goes, while Attic is only two seconds old.
        GameLoop.StepFor(GameConsts.k_TimeToDiscardBroadcast - 1);
        list.Games.Take([games[0]]);
        GameLoop.StepFor(2);
        list.Games.Take([]);
        Assert.Equal([("Attic", true)], Rows());

        IEnumerable<(string, bool)> Rows() => list.Object.GetAllInTree<UIRowServerEntry>()
            .Select(static row => (row.m_TextRoom.Text, row.m_joinButton.Interactable));

        static MatchGame Game(string name, int players, int rank) => MatchGame.Create(newMatchId: true) with
        {
            Name = name, Scene = "LanternBay", Intranet = true, NetworkAddress = "10.0.0.7", CurrentSize = players, MaxSize = 4,
            Patent = rank,
        };
    }

    [Fact]
    public void A_host_on_the_local_network_who_reports_thousands_of_games_hides_no_other_and_slows_nobody()
    {
        Windows.ChangeTo(Windows.m_PlayNetworkServerListPanel, saveHistory: true);
        GameLoop.Step();
        var games = Windows.currentPanel!.Object.Require<UIPlayNetworkServerListPanel>().Games;
        var honest = LocalGame("10.0.0.7");
        // Of the 5000 games from one address only four are kept, which with the honest one makes
        // five. The honest game comes last in the batch and still gets its place.
        games.Take([.. Enumerable.Range(0, 5000).Select(static _ => LocalGame("10.0.0.6")), honest]);
        Assert.Equal((5, honest), (games.All.Count(), games.All.Last()));
        games.Take([honest]);
        games.Take([.. Enumerable.Range(0, 5000).Select(static i => LocalGame($"10.0.{i / 250}.{i % 250}"))]);
        Assert.Equal(40, games.All.Count());
        Assert.Contains(honest, games.All);
        // Games that are reported again and again keep their places.
        var steady = games.All.ToArray();
        games.Take([.. steady]);
        // The list is full of games that have just been renewed, so neither a newcomer from the
        // crowded range nor one from elsewhere may push one out.
        games.Take([LocalGame("10.0.0.8"), LocalGame("10.9.0.9")]);
        Assert.Equal(steady, games.All);

    }

    [Theory]
    [InlineData(1)]
    [InlineData(250)]
    public void Strangers_who_announce_thousands_of_games_from_many_addresses_neither_hide_a_new_one_nor_keep_the_device_busy(
        int strangers)
    {
        const int seconds = 30;
        Windows.ChangeTo(Windows.m_PlayNetworkServerListPanel, saveHistory: true);
        GameLoop.Step();
        var games = Windows.currentPanel!.Object.Require<UIPlayNetworkServerListPanel>().Games;
        // Decides by the address alone whether an announcement is read at all. What it refuses
        // never reaches the list and costs no further work.
        var earshot = new Earshot();
        var friends = LocalGame("10.0.0.7");
        var (read, listed) = (0, 0);
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            var heard = new List<MatchGame>();
            // 83 announcements in each of 60 frames are nearly 5000 a second, spread over one
            // address or 250.
            for (var i = 0; i < 83; i++)
                Announce(LocalGame($"10.0.1.{(frame * 83 + i) % strangers}"));
            // The friend's game begins when the strangers have long been there.
            if (frame >= 600 && frame % 60 == 30)
                Announce(friends);
            games.Take(heard);
            GameLoop.StepFor(1 / 60.0);
            listed += games.All.Contains(friends) ? 1 : 0;

            void Announce(MatchGame game)
            {
                if (!earshot.Hears(IPAddress.Parse(game.NetworkAddress)))
                    return;
                read++;
                heard.Add(game);
            }
        }
        // About 149,000 announcements are made in the 30 seconds. At most 21,000 may be read, and
        // at least one per second on average, so that refusing everything would fail too.
        Assert.InRange(read, seconds, seconds * 700);
        // It is found within some seconds, and stays.
        Assert.InRange(listed, (seconds - 14) * 60, seconds * 60);
    }

    [Fact]
    public void A_host_who_reports_a_thousand_players_fills_the_lobby_and_no_more()
    {
        LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)OpenLobby().Id }, null);
        GameLoop.StepFor(0.5);
        // The names repeat after 500, so the limit of 12 is tried both with new members and with
        // ones that were reported before.
        for (var i = 0; i < 1000; i++)
            LobbyManager.Instance.OnMemberJoined(new LobbyMemberData { Username = $"{i % 500}" });
        Assert.Equal((12, 12), (LobbyManager.Instance.users.Count, LobbyManager.Instance.numPlayers));
    }

    /// <summary>
    /// Silence of about one second is tolerated and about five are not. A farewell works at once,
    /// without any silence.
    /// </summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(0, 5, false)]
    [InlineData(1, 0, false)]
    public void Quick_play_leads_to_a_game_on_the_local_network_unless_it_has_ended_or_fallen_silent(
        int farewells, double silence, bool joins)
    {
        new SceneObject("Connection").Add<KvConnectionToMaster>();
        Click("Online");
        GameLoop.StepFor(3);
        var game = LocalGame("10.0.0.7");
        Discovery.Take(game, CancellationToken.None);
        GameLoop.Step();
        if (farewells > 0)
            Discovery.Take(game with { CurrentSize = 0 }, CancellationToken.None);
        GameLoop.StepFor(silence + 0.1);
        Click("Start");
        // Joining a local game means connecting to the master server of its host, so leaving the
        // default connection is the sign that it was chosen.
        Assert.Equal(joins, !KvConnectionToMaster.Instance!.IsMasterDefaultConnecton);
    }

    [Fact]
    public void A_game_that_ends_in_the_frame_of_its_last_announcement_is_forgotten()
    {
        var game = MatchGame.Create(newMatchId: true) with
        {
            Scene = "LanternBay", Intranet = true, NetworkAddress = "10.0.0.7", CurrentSize = 2, MaxSize = 4,
        };
        Discovery.Take(game, CancellationToken.None);
        GameLoop.Step();
        Assert.Single(Discovery.broadcastsReceived);
        // Both messages wait for the same step. The farewell came later and must win, otherwise
        // the ended game would stay listed until it expired.
        Discovery.Take(game, CancellationToken.None);
        Discovery.Take(game with { CurrentSize = 0 }, CancellationToken.None);
        GameLoop.Step();
        Assert.Empty(Discovery.broadcastsReceived);
    }

    [Fact]
    public void Nonsense_from_the_local_network_hides_no_game_and_does_not_fill_the_log()
    {
        // Port 0 lets the system pick a free port. The socket is closed again so that Discovery
        // can listen on that port.
        using var stranger = new UdpClient(0, AddressFamily.InterNetwork);
        Discovery.broadcastPort = ((IPEndPoint)stranger.Client.LocalEndPoint!).Port;
        stranger.Close();
        LobbyManager.Instance!.StartDiscoveryCliente();
        var key = Encoding.UTF8.GetBytes($"{Discovery.broadcastKey}".PadRight(32));
        var nonsense = EncryptionUtil.Encrypt("1_1nonsense", key);
        var open = MatchGame.Create() with { Scene = "LanternBay", CurrentSize = 1, MaxSize = 4, Intranet = true };
        var game = EncryptionUtil.Encrypt("1_1" + open.SerializeB64(), key);
        var nowhere = EncryptionUtil.Encrypt("1_1" + (open with { Scene = "nowhere" }).SerializeB64(), key);
        using var network = new UdpClient();
        // Three datagrams hold a readable game on an unknown map, and the other 297 no game at
        // all. Both kinds are encrypted with the right key, so they get past decryption.
        for (var i = 0; i < 300; i++)
            network.Send(i < 3 ? nowhere : nonsense, "127.0.0.1", Discovery.broadcastPort);
        // Datagrams can get lost and arrive at any time, so the good game is sent again on each
        // try. A count of 1 also shows that the repetitions are taken as the same game.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                network.Send(game, "127.0.0.1", Discovery.broadcastPort);
                GameLoop.Step();
                return Discovery.broadcastsReceived.Count == 1;
            },
            TimeSpan.FromMinutes(1)));
        // Some complaint must appear, but 300 bad datagrams may cause ten at most.
        Assert.InRange(Complaints.Count, 1, 10);
    }

    [Fact]
    public void A_host_on_the_local_network_announces_the_chosen_map_and_then_the_one_that_is_played()
    {
        var games = HostOnLocalNetwork();
        Assert.Equal("LanternBay", Told());
        games.SetLobbyProperty(SvmDictKeys.SceneName, GameConsts.K_RANDOM_SCENE);
        GameLoop.StepFor(0.5);
        Assert.Equal(GameConsts.K_RANDOM_SCENE, Told());
        games.SetUserReady(true);
        GameLoop.StepFor(5);
        // The random choice has become a real map by now, and the announcement has to name that
        // one.
        Assert.Contains(GameSettings.Instance!.multiPlayerMapList.itemList, static map => map.sceneName == Scenes.ActiveName);
        Assert.Equal(Scenes.ActiveName, Told());
        Assert.Equal(
            4, MasterServerBehaviour.instance!.GetModule<RoomsModule>()!.GetAllRooms().Single().Options.MaxPlayers);
        games.ExitGameScene(null, callAbandon: false, endGame: true);
        GameLoop.StepFor(3);
        // After the match the host is back in the lobby, where the random choice counts again.
        Assert.Equal(GameConsts.K_RANDOM_SCENE, Told());

        string Told() => MatchGame.DeserializeB64(Discovery.broadcastData).Scene;
    }

    [Fact]
    public void A_host_who_has_left_the_lobby_no_longer_announces_the_game()
    {
        HostOnLocalNetwork();
        // Without this check the last line would also pass if the game had never been announced.
        Assert.True(Discovery is { running: true, isServer: true });
        Windows.PressBackButton();
        GameLoop.StepFor(1);
        Assert.False(Discovery is { running: true, isServer: true });
    }

    [Fact]
    public void A_host_who_is_alone_begins_only_when_ready_is_pressed()
    {
        var games = HostOnLocalNetwork();
        // Twenty seconds without input must not start the match, as nobody else is there to wait
        // for.
        GameLoop.StepFor(20);
        Assert.Equal((LobbyState.Preparations, false), (games.lobbyState, games.AllReady));
        Click("Ready");
        GameLoop.StepFor(3);
        Assert.NotEqual(LobbyState.Preparations, games.lobbyState);
    }

    [Fact]
    public void A_host_who_gives_up_before_the_lobby_opens_finds_none_open_later()
    {
        BeginHosting();
        // With half a second of delay on messages, 0.8 seconds are enough for the master server to
        // run but not for the lobby to open. The click on First falls into that gap.
        MemoryPeer.Lag = 0.5;
        GameLoop.StepFor(0.8);
        Assert.True(MasterServerBehaviour.IsMasterRunning);
        Click("First");
        GameLoop.StepFor(1);
        Assert.False(MasterServerBehaviour.IsMasterRunning);
        // The player logs in to another master server.
        MemoryPeer.Lag = 0;
        KvConnectionToMaster.Instance!.changeConnectionTo("127.0.0.1", StartMaster().Port);
        GameLoop.StepFor(3);
        // The answer for the abandoned lobby must not lead the player out of the main menu, even
        // after the new login.
        Assert.Equal((true, "Main"), (Svm.Client.Auth.IsLoggedIn, CurrentPanel));
    }

    private static LobbyManager HostOnLocalNetwork()
    {
        var games = BeginHosting();
        // The permissions are lowered before any time passes, so that they already hold when the
        // game registers its room.
        LetAnybodyServe(MasterServerBehaviour.instance!.Object);
        GameLoop.StepFor(3);
        return games;
    }

    private static LobbyManager BeginHosting()
    {
        var connection = new SceneObject("Connection");
        connection.Add<KvConnectionToMaster>();
        connection.Add<KvGenerateUserSvm>();
        connection.Add(new SoldierLibrary { m_List = SoldierEntry.ReadAll() });
        GameLoop.Step();
        var games = LobbyManager.Instance!;
        // The template has to be set before CreateGame, which hosts the game from it.
        games.m_SelfHostObject = SelfHost.Template;
        games.CreateGame("LanternBay", 0, true, "Attic", 4, "", 0, true, null);
        return games;
    }

    /// <summary>
    /// The new match id keeps games from the same address apart, and the current size of 1 matters
    /// because 0 would announce the end of the game.
    /// </summary>
    private static MatchGame LocalGame(string address) => MatchGame.Create(newMatchId: true) with
    {
        Scene = "LanternBay", Intranet = true, NetworkAddress = address, CurrentSize = 1, MaxSize = 4,
    };

    private static string MapName(string scene) => GameSettings.Instance!.multiPlayerMapList.FindByScene(scene)!.name;
}
