/*
 * Plays through the menus around online games, from the server list and quick play to new rooms
 * and the lobby, and checks what the player would see. The constructor supplies the scenes, the
 * modes and maps and a lobby manager, which the panels then look up. A test opens a panel by
 * click, key or Windows.ChangeTo, lets game time pass with GameLoop.StepFor, and then reads the
 * panel, its rows or the player's data. Lobby tests begin with EnterLobby, which builds the
 * player's own row by hand, and some add a second row that stands for a friend.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

public class TogetherTests : ScreenTest
{
    /// <summary>
    /// The settings and the lobby manager are reached through their Instance properties in the
    /// tests, so both must exist before any panel is opened.
    /// </summary>
    public TogetherTests()
    {
        GameScenes.Register();
        new SceneObject("Games").Add(new GameSettings
        {
            modeList = ModeEntry.ReadAll(),
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
        });
        new SceneObject("Lobbies").Add<LobbyManager>();
    }

    /// <summary>
    /// Games.Take receives reports, not a complete list: a game that is missing from one report
    /// keeps its row until its last report is too old. The steps below place that limit between 5
    /// and 13 seconds.
    /// </summary>
    [Fact]
    public void Only_games_with_room_a_known_mode_and_within_the_players_rank_can_be_joined_and_old_ones_disappear()
    {
        Windows.ChangeTo(Windows.m_PlayNetworkServerListPanel, saveHistory: true);
        var list = Windows.currentPanel!.Object.Require<UIPlayNetworkServerListPanel>();
        var open = MatchGame.Create(newMatchId: true) with { Name = "Attic", Scene = "LanternBay", MaxSize = 4, CurrentSize = 1 };
        var strange = MatchGame.Create() with { _networkId = 1, Name = "Odd", MaxSize = 4, ModeIndex = 99 };
        var high = MatchGame.Create() with { _networkId = 2, Name = "High", MaxSize = 4, Patent = 77 };
        // Patent counts from one while the library counts from zero, so Patent 2 must show
        // patents[1]. With its real Patent of 77 the same game is then out of the player's reach.
        list.Games.Take([open, strange, high with { Patent = 2 }]);
        Assert.Same(UpgradeLibrary.patents[1], list.Object.GetAllInTree<UIRowServerEntry>()[2].m_ImgPatent.Texture);
        list.Games.Take([high]);
        Assert.Equal(["Attic True", "Odd False", "High False"], Rows());
        // New reports of the same games change their rows. The third game still needs a higher rank.
        list.Games.Take([open with { CurrentSize = 4 }, strange, high with { CurrentSize = 1 }]);
        Assert.Equal(["Attic False", "Odd False", "High False"], Rows());
        // Attic is reported again after 8 seconds and is 5 seconds old at the empty report, so it
        // stays. The other two are 13 seconds old by then and go. Attic is open again because this
        // report has one player of four.
        GameLoop.StepFor(8);
        list.Games.Take([open]);
        GameLoop.StepFor(5);
        list.Games.Take([]);
        Assert.Equal(["Attic True"], Rows());
        var near = MatchGame.Create(newMatchId: true) with { Name = "Cellar", MaxSize = 4, CurrentSize = 1, Intranet = true };
        list.Games.Take([near]);
        // The rows are sorted here because their order on the screen is not what is being checked.
        Assert.Equal(["Attic True", "Cellar True"], Rows().Order());
        // By reporting no players, a host on the local network says that its game has ended.
        list.Games.Take([near with { CurrentSize = 0 }]);
        Assert.Equal(["Attic True"], Rows());
        // The second Attic has another _networkId, so it must get a row of its own: a shared name
        // does not make two reports one game.
        list.Games.Take([open, MatchGame.Create() with { _networkId = 3, Name = "Attic", MaxSize = 4, ModeIndex = 99 }]);
        Assert.Equal(["Attic True", "Attic False"], Rows());

        string[] Rows() => [.. list.Object.GetAllInTree<UIRowServerEntry>()
            .Select(static row => $"{row.m_TextRoom.Text} {row.joinButton.Interactable}")];
    }

    /// <summary>
    /// Turning the page alone leaves SelectedTank as it was. Once Start is clicked, the card that
    /// describes this player to others must carry the hornet from the page.
    /// </summary>
    [Fact]
    public void A_player_who_finds_a_lobby_by_quick_play_comes_with_the_vehicle_chosen_there()
    {
        var player = PlayerDataManager.Instance!;
        var first = player.SelectedTank;
        player.SetTankUnlocked("hornet", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        Click("Online");
        GameLoop.StepFor(3);
        Click("Next");
        GameLoop.StepFor(1);
        Assert.Equal(first, player.SelectedTank);
        Click("Start");
        Assert.Equal("hornet", PlayerCard.OfThisDevice().Vehicle.vehicleID);
    }

    /// <summary>
    /// Two sources compete for the first page: the vehicle last seen here and SelectedTank. The
    /// later change wins, so paging to the hornet is remembered until the rhino is selected
    /// elsewhere.
    /// </summary>
    [Fact]
    public void Quick_play_opens_with_the_vehicle_seen_there_last_unless_another_was_chosen_since()
    {
        var player = PlayerDataManager.Instance!;
        var first = player.SelectedTank;
        foreach (var vehicle in (string[])["hornet", "rhino"])
            player.SetTankUnlocked(vehicle, pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        Assert.Equal(first, Open());
        Click("Next");
        GameLoop.StepFor(1);
        Click("Back");
        Assert.Equal("hornet", Open());
        Click("Back");
        player.SelectedTank = "rhino";
        Assert.Equal("rhino", Open());
        Click("Back");

        // Another player uses this device too.
        player.selectCurrentPlayer("ann", "");
        // Both memories belong to a player and not to the device. Ann must still open with the
        // rhino after Ben chose his lynx, and Ben with the lynx after Ann's visit.
        player.selectCurrentPlayer("ben", "");
        player.SetTankUnlocked("lynx", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        player.SelectedTank = "lynx";
        player.selectCurrentPlayer("ann", "");
        Assert.Equal("rhino", Open());
        Click("Back");
        player.selectCurrentPlayer("ben", "");
        Assert.Equal("lynx", Open());

        // Opens quick play and returns the ID of the vehicle on the current page, looked up in the
        // cell data by page number. It needs a panel that shows the Online button, so callers
        // click Back first.
        string Open()
        {
            Click("Online");
            GameLoop.StepFor(1);
            var vehicles = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>().m_HorizontalScrollSnap;
            return vehicles.GetCellData()[vehicles.CurrentPage].vehicleID;
        }
    }

    /// <summary>
    /// The bar and the repair offer have different limits: a wear of 5 shows the bar without the
    /// offer, and 15 shows both. With no wear, neither appears.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(5, false)]
    [InlineData(15, true)]
    public void Quick_play_shows_any_wear_of_the_vehicle_and_offers_a_repair_below_a_limit(float wear, bool isOffered)
    {
        PlayerDataManager.Instance!.decDurabilitySelectTank(PlayerDataManager.Instance.SelectedTank, "", wear);
        Click("Online");
        GameLoop.StepFor(1);
        var panel = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>();
        var cell = panel.m_HorizontalScrollSnap.GetCurrentCell()!.Object.Require<UITankSelection>();
        Assert.Equal((wear > 0, isOffered), (cell.m_DurabilityBar!.ActiveInTree, panel.m_bb_repair.Object.ActiveInTree));
    }

    /// <summary>
    /// The price disappears once it is paid, and the same point then belongs to the vehicle pages.
    /// Surplus clicks must neither pay twice nor turn a page.
    /// </summary>
    [Fact]
    public void Fast_clicks_on_the_price_of_a_repair_turn_no_page_behind_it()
    {
        var player = PlayerDataManager.Instance!;
        player.SetTankUnlocked("rhino", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        player.AddCurrency(500, "test", "earned", pAutoSave: false);
        player.decDurabilitySelectTank(player.SelectedTank, "", 50);
        Click("Online");
        GameLoop.StepFor(1);
        var vehicles = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>().m_HorizontalScrollSnap;
        Click("Repair");
        GameLoop.StepFor(1);
        // The point is kept as a position because the button can't be found any more after the
        // payment.
        var price = FindShown("Pay").ScreenArea.Centre;
        for (var i = 0; i < 6; i++)
            Click(price);
        GameLoop.StepFor(1);
        // One repair costs 100 here, so 500 coins become 400 however many clicks follow.
        Assert.Equal((400, 0), (player.Currency, vehicles.CurrentPage));
        // A later click on the same point does turn the page. This proves that the six fast clicks
        // could have done so too.
        Click(price);
        GameLoop.StepFor(1);
        Assert.Equal(1, vehicles.CurrentPage);
    }

    [Fact]
    public void Keys_turn_to_the_other_one_of_two_vehicles_and_back_before_an_online_game()
    {
        PlayerDataManager.Instance!.SetTankUnlocked("rhino", pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        Click("Online");
        GameLoop.StepFor(1);
        var panel = Windows.currentPanel!.Object.Require<UIPlayNetworkNewGame>();
        Tap(Key.Up); // After a click, the first key only shows the focus.
        Focus.Set(panel.m_PanelVehicle.Object);
        var seen = new List<int>();
        // The pages start at 0, where Left has nowhere to go. Right leads to 1, Left back to 0,
        // and Enter goes forward to 1 like Right.
        foreach (var key in (Key[])[Key.Left, Key.Right, Key.Left, Key.Enter])
        {
            Tap(key);
            GameLoop.StepFor(1);
            seen.Add(panel.m_HorizontalScrollSnap.CurrentPage);
        }
        Assert.Equal([0, 1, 0, 1], seen);
    }

    /// <summary>
    /// The panel for friends is itself a UIPlayNetworkNewRoom, so its type alone does not show that
    /// the way back was right. The title and the local network switch do.
    /// </summary>
    [Fact]
    public void The_way_back_from_open_games_and_a_new_room_leads_to_friends_on_the_local_network()
    {
        Click("Friends");
        Click("More");
        GameLoop.StepFor(0.5);
        Click("NewRoom");
        GameLoop.StepFor(0.5);
        Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        Tap(Key.Escape);
        GameLoop.StepFor(0.5);
        var room = Windows.currentPanel!.Object.Require<UIPlayNetworkNewRoom>();
        Assert.Equal("Friends", room.m_title.Text);
        Assert.True(room.m_LocalNetwork.IsOn);
    }

    /// <summary>
    /// The lobby makes a waiting player ready without a click, so the long waits give it time to
    /// try. In the garage it must hold back, and with a wear of 95 it opens the repair by itself
    /// instead.
    /// </summary>
    [Fact]
    public void A_player_in_a_lobby_becomes_ready_unless_in_the_garage_or_with_a_worn_vehicle()
    {
        var row = EnterLobby();
        Click("Garage");
        GameLoop.StepFor(20);
        Assert.Equal("Garage", CurrentPanel);
        Assert.False(row.m_bbJoin!.IsOn);
        var player = PlayerDataManager.Instance!;
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 95);
        Click("Back");
        GameLoop.StepFor(16);
        Assert.Equal("Repair", CurrentPanel);
        Assert.False(row.m_bbJoin.IsOn);
    }

    /// <summary>
    /// The limit is inclusive: 79 still passes, 80 leads to the repair. The wear is applied before
    /// the lobby is entered, and the click on Ready triggers the check.
    /// </summary>
    [Theory]
    [InlineData(79, false)]
    [InlineData(80, true)]
    public void A_vehicle_that_is_worn_to_the_limit_must_be_repaired_before_it_is_ready_in_a_lobby(int wear, bool isTooWorn)
    {
        var player = PlayerDataManager.Instance!;
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, wear);
        EnterLobby();
        Click("Ready");
        Assert.Equal(isTooWorn, CurrentPanel == "Repair");
    }

    /// <summary>
    /// While the field is being edited, row.playerName keeps its old value and the typed text
    /// exists in the field alone. When the lobby stops waiting, it must take over that text instead
    /// of dropping it.
    /// </summary>
    [Fact]
    public void A_name_that_is_half_typed_delays_the_lobby_only_for_a_while_and_is_kept()
    {
        var row = EnterLobby();
        // Meanwhile the lobby finds out that there is no master server.
        Click("Garage");
        GameLoop.StepFor(2);
        Click("Back");
        row.m_nameField!.BeginEditing();
        // Five letters at intervals of 4 seconds keep the editing going for 20 seconds. The next
        // 21 seconds pass without a key, and within them the name is taken over.
        for (var letter = 0; letter < 5; letter++)
        {
            GameLoop.StepFor(4);
            InputFeed.Type("!");
        }
        GameLoop.StepFor(0.1);
        Assert.Equal("Player", row.playerName);
        GameLoop.StepFor(21);
        Assert.Equal("Player!!!!!", row.playerName);
    }

    /// <summary>
    /// The keys are one continuous path, and each Tap depends on where the one before left the
    /// focus. A new control in the lobby can therefore break the later steps.
    /// </summary>
    [Fact]
    public void Directions_and_Enter_alone_reach_every_control_of_a_lobby()
    {
        var row = EnterLobby();
        var colour = row.playerColor;
        // The colour changes with the direction key itself, whereas the map and the name below
        // need Enter.
        Tap(Key.Up);
        Assert.NotEqual(colour, row.playerColor);
        Tap(Key.Down);
        Tap(Key.Enter);
        Assert.Equal("Garage", CurrentPanel);
        // Meanwhile the lobby finds out that there is no master server, and opens no message about it.
        GameLoop.StepFor(1);
        Tap(Key.Escape);
        var map = GameSettings.Instance!.map;
        Tap(Key.Up);
        Tap(Key.Enter);
        Assert.NotEqual(map, GameSettings.Instance.map);
        Tap(Key.Up);
        Tap(Key.Enter);
        // Backspace turns "Player" into "Playe" and the typed sign makes it "Playe!". The last
        // Enter must store the name both in the row and in the player's data.
        Tap(Key.Backspace);
        InputFeed.Type("!");
        Tap(Key.Enter);
        Assert.Equal(("Playe!", "Playe!"), (row.playerName, PlayerDataManager.Instance!.PlayerName));
        Tap(Key.Down);
        Assert.Equal(row.m_bbJoin!.Object, Focus.Current);
    }

    /// <summary>
    /// The order matters: the row exists under the local name before the account appears, so it has
    /// to be updated afterwards rather than filled correctly at the start.
    /// </summary>
    [Fact]
    public void A_player_who_is_signed_in_while_waiting_in_a_lobby_gets_the_accounts_name_there()
    {
        var row = EnterLobby();
        StartOptions.Read(["-account", "Ana"]);
        CloudBackend.Start();
        new SceneObject("Accounts").Add<SocialManager>();
        GameLoop.StepFor(0.5);
        Assert.Equal((SocialManager.LocalUserId, "Ana"), (row.userID, row.playerName));
    }

    [Fact]
    public void Triggers_and_clicks_change_the_mode_but_not_during_a_search()
    {
        // The hidden mode shifts the numbers in the list against those on the screen.
        GameSettings.Instance!.modeList.modes.Insert(0, new ModeDetails { Id = "Retired", enabled = false });
        InputFeed.Attach(Pad);
        Windows.ChangeTo(Windows.m_PlayNetworkNewRoomPanel, saveHistory: true);
        GameLoop.StepFor(1);
        var modes = Windows.currentPanel!.Object.Require<UIPlayNetworkNewRoom>().m_UIViewGameMods;
        Assert.Equal(1, modes.GetModeIndex());
        // Left from the first visible mode wraps to the last one, skipping the hidden entry.
        Tap(PadControl.LeftTrigger);
        Assert.Equal(GameSettings.Instance.modeList.modes.Count - 1, modes.GetModeIndex());
        // The left trigger is still held when the right one is tapped. The net result must be one
        // step to the right, which wraps from the last mode to index 1.
        InputFeed.Press(Pad, PadControl.LeftTrigger);
        Tap(PadControl.RightTrigger);
        InputFeed.Release(Pad, PadControl.LeftTrigger);
        Assert.Equal(1, modes.GetModeIndex());
        GameLoop.StepFor(1);
        Click("Modes");
        Assert.Equal(2, modes.GetModeIndex());
        // After this call, as during a search, a click on the modes must leave the index at 2.
        modes.disableGameMods();
        GameLoop.StepFor(1);
        Click("Modes");
        Assert.Equal(2, modes.GetModeIndex());
    }

    /// <summary>
    /// No hidden entry is inserted here, so one click leads from index 0 to 1. The same modes
    /// object is read after the return, which also requires that the panel's view survives the
    /// visit.
    /// </summary>
    [Fact]
    public void A_chosen_mode_is_still_there_after_a_visit_to_another_panel()
    {
        Windows.ChangeTo(Windows.m_PlayNetworkNewRoomPanel, saveHistory: true);
        GameLoop.StepFor(1);
        var modes = Windows.currentPanel!.Object.Require<UIPlayNetworkNewRoom>().m_UIViewGameMods;
        Click("Modes");
        GameLoop.StepFor(1);
        Assert.Equal(1, modes.GetModeIndex());
        Windows.ChangeTo(Windows.m_PlayNetworkPanel, saveHistory: true);
        GameLoop.StepFor(1);
        Windows.GoBackWindow();
        GameLoop.StepFor(1);
        Assert.Equal(1, modes.GetModeIndex());
    }

    /// <summary>
    /// When colour and name collide, one side has to give way. The own player Ben yields to Ann,
    /// whose user name sorts first, but not to Cleo, unless Cleo is already ready.
    /// </summary>
    [Theory]
    [InlineData("Ann", false, true)]
    [InlineData("Cleo", false, false)]
    [InlineData("Cleo", true, true)]
    public void One_of_two_players_with_the_same_colour_or_no_name_gets_another_colour_or_a_number(
        string other, bool isReady, bool changes)
    {
        var own = EnterLobby();
        own.rawData = new LobbyMemberData { Username = "Ben" };
        LobbyManager.Instance!.users.Add("Ben", own);
        var colour = own.playerColor;
        // A friend's row is made from the template for other players and filled through
        // SetProperty, with values as text. It is in the users list before the collision arises,
        // so the own row can be compared with it.
        var row = UIPlayNetworkLobbyPlayers.Instance!.m_OtherRow.Make(own.Object.Parent).Require<UIRowLobbyUserEntry>();
        row.rawData = new LobbyMemberData { Username = other, IsReady = isReady };
        LobbyManager.Instance.users.Add(other, row);
        row.SetProperty("playerColor", "#" + colour.ToHex());
        row.SetProperty("playerName", "Player");
        Assert.Equal((changes, changes ? "Player 2" : "Player"), (own.playerColor != colour, own.playerName));
    }

    /// <summary>
    /// Elsewhere a shared colour is a conflict, but here it means the same side. The own player
    /// must keep the colour when the friend takes it, and must be able to return to it.
    /// </summary>
    [Fact]
    public void In_a_team_mode_the_colour_is_the_side_and_friends_can_have_the_same()
    {
        var modes = GameSettings.Instance!.modeList;
        var own = EnterLobby(modes.GetIndexModesByID("TeamDeathmatch"));
        var friend = UIPlayNetworkLobbyPlayers.Instance!.m_OtherRow.Make(own.Object.Parent).Require<UIRowLobbyUserEntry>();
        LobbyManager.Instance!.users.Add("Ben", friend);
        friend.SetProperty("playerColor", "#" + own.playerColor.ToHex());
        var first = own.playerColor;
        // Two steps lead back to the start, so exactly two colours are on offer, and they must be
        // the two sides of the mode in their order.
        Tap(Key.Up);
        var second = own.playerColor;
        Tap(Key.Up);
        Assert.Equal(first, own.playerColor);
        Assert.Equal([first, second], GameSettings.Instance.mode!.Sides.AsEnumerable());
    }

    /// <summary>
    /// The places are divided between the two sides. With 2 there is one on each and the friend
    /// fills it; with 4 there are two and one is left.
    /// </summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(4, true)]
    public void A_player_joins_a_friends_side_if_it_has_a_place_left(int places, bool isSameSide)
    {
        var own = EnterLobby(GameSettings.Instance!.modeList.GetIndexModesByID("TeamDeathmatch"));
        // EnterLobby sets up a match of its own, so the size can be changed only after it.
        GameSettings.Instance.updateMathGame(GameSettings.Instance.currentMatchGame with { MaxSize = places });
        var friend = UIPlayNetworkLobbyPlayers.Instance!.m_OtherRow.Make(own.Object.Parent).Require<UIRowLobbyUserEntry>();
        LobbyManager.Instance!.users.Add("Ben", friend);
        var side = GameSettings.Instance.mode!.Sides[1];
        friend.SetProperty("playerColor", "#" + side.ToHex());
        // White takes the player off the friend's side first, so that colorChange has to make the
        // choice.
        own.playerColor = Color.White;
        own.colorChange();
        Assert.Equal(isSameSide, own.playerColor == side);
    }

    /// <summary>
    /// The status text is the same in both cases. What decides is the state before Preparations:
    /// from StartingGameServer it means that the start failed, from GameInProgress that a match is
    /// over.
    /// </summary>
    [Theory]
    [InlineData(LobbyState.StartingGameServer, true)]
    [InlineData(LobbyState.GameInProgress, false)]
    public void The_log_reports_a_failed_start_only_when_there_was_one(LobbyState before, bool hasFailed)
    {
        const string text = "Failed to start server";
        var lobby = LobbyManager.Instance!;
        var log = new List<string>();
        Log.Written += Listen;
        lobby.OnLobbyStateChange(before);
        lobby.OnLobbyStatusTextChanged(text);
        lobby.OnLobbyStateChange(LobbyState.Preparations);
        // The listener is removed again, or Log would keep calling it during later tests.
        Log.Written -= Listen;
        Assert.Equal(hasFailed, log.Exists(static line => line.Contains(text)));

        void Listen(string line, string details, LogKind kind) => log.Add(line);
    }

    /// <summary>
    /// Three conditions are passed through in turn: a single vehicle, several vehicles, and several
    /// while ready. The garage button follows the ready state as well.
    /// </summary>
    [Fact]
    public void Only_a_player_with_several_vehicles_who_is_not_ready_can_change_them_in_a_lobby()
    {
        var row = EnterLobby();
        Assert.False(row.m_nextVehicle!.Interactable || row.m_previousVehicle!.Interactable);
        Click("Garage");
        GameLoop.StepFor(1);
        // The vehicles are unlocked while the garage is open, so the lobby must notice them on the
        // return.
        foreach (var vehicle in (ReadOnlySpan<string>)["hornet", "rhino"])
            PlayerDataManager.Instance!.SetTankUnlocked(vehicle, pUnlock: true, "test", "", pRestore: false, pAutoSave: false);
        Click("Back");
        GameLoop.StepFor(1);
        Assert.True(row.m_nextVehicle.Interactable && row.m_previousVehicle!.Interactable);
        PlayerDataManager.Instance!.decDurabilitySelectTank("hornet", PlayerDataManager.Instance.CurrentUserID, 90);
        Click("NextVehicle");
        Assert.Equal("hornet", row.vehicleData.vehicleID);
        GameLoop.StepFor(1);
        var cell = (UITankSelection)row.m_HorizontalScrollSnap!.GetCurrentCell()!;
        // The slider shows what is left, not the wear: 100 less 90 is 10. A badly worn vehicle can
        // still be chosen.
        Assert.Equal(("hornet", 10), (cell.tankID, cell.durabilitySlider!.Value));
        // A click on the vehicle itself goes on to the next one, like the button.
        Click(cell.Object.Require<UiRect>().ScreenArea.Centre);
        Assert.Equal("rhino", row.vehicleData.vehicleID);
        var garage = UIPlayNetworkLobbyPlayers.Instance!.m_bbUpgrade;
        Assert.True(garage.Interactable);
        // OnClientReady is called by hand after the data is replaced, so that the flag and the
        // call agree.
        row.rawData = new LobbyMemberData { IsReady = true };
        row.OnClientReady(true);
        Assert.False(row.m_nextVehicle.Interactable || garage.Interactable);
        row.rawData = new LobbyMemberData();
        row.OnClientReady(false);
        Assert.True(row.m_nextVehicle.Interactable && garage.Interactable);
    }

    /// <summary>
    /// Follows a preview through its life: it takes the look at entry, is refreshed after the
    /// garage, rests while the panel is hidden, and goes with its row.
    /// </summary>
    [Fact]
    public void Vehicles_in_a_lobby_wear_the_paint_and_stickers_that_their_players_chose()
    {
        var player = PlayerDataManager.Instance!;
        player.ChangeSkin(player.SelectedTank, "Meadow");
        var own = EnterLobby();
        Assert.Equal("Meadow", LookOf(own).skinComo.name);
        var stickers = own.vehicleData.decal;
        Assert.Contains(player.GetPatentDecal(), stickers);
        Click("Garage");
        GameLoop.StepFor(1);
        player.ChangeSkin(player.SelectedTank, "Dunes");
        Click("Back");
        GameLoop.StepFor(0.5);
        // A new skin must not cost the player the stickers, so both are compared together.
        Assert.Equal(("Dunes", stickers), (LookOf(own).skinComo.name, own.vehicleData.decal));
        // The panel is hidden as during a match.
        Windows.currentPanel!.Object.Active = false;
        Assert.Empty(Scenes.FindAll<MeshPreviewRotator>());
        Windows.currentPanel.Object.Active = true;
        Assert.True(Assert.Single(Scenes.FindAll<MeshPreviewRotator>()).drawingCamera!.Enabled);

        var friend = UIPlayNetworkLobbyPlayers.Instance!.m_OtherRow.Make(own.Object.Parent).Require<UIRowLobbyUserEntry>();
        // A friend's look arrives as separate properties. One step is enough to apply them, and
        // the own preview must keep its skin.
        friend.SetProperty(GameConsts.k_VehicleData_vehicleID, "rhino");
        friend.SetProperty(GameConsts.k_VehicleData_skin, "Snow");
        friend.SetProperty(GameConsts.k_VehicleData_decal, "Patent-3");
        GameLoop.Step();
        Assert.Equal(("Snow", "Patent-3"), (LookOf(friend).skinComo.name, LookOf(friend).decalId![0]!.itemName));
        Assert.Equal("Dunes", LookOf(own).skinComo.name);
        friend.Object.Destroy();
        own.Object.Destroy();
        Assert.Empty(Scenes.FindAll<MeshPreviewRotator>());

        // Finds a row's preview by the IDs of the row and its current cell, the same key under
        // which the lobby made it. A row without cells passes null through and leaves the second
        // part empty.
        static ApplyDecal LookOf(UIRowLobbyUserEntry row)
        {
            // The own row shows several vehicles, each in a cell.
            var cell = row.m_HorizontalScrollSnap?.GetCurrentCell();
            return PreviewTanks.GetPreviewTanks($"UIPlayLobby.{row.Object.Id}.", $"{cell?.Object.Id}")!
                .tankRotatorPreview.render!.Object.Require<ApplyDecal>();
        }
    }

    /// <summary>Puts the player into a lobby alone.</summary>
    private UIRowLobbyUserEntry EnterLobby(int mode = 0)
    {
        // The match must be set up before the panel opens. The row is then marked as local before
        // OnStartLocalPlayer runs, and AddPlayer comes last.
        GameSettings.Instance!.SetupMultiPlayer("LanternBay", MatchGame.Create() with { ModeIndex = mode });
        Windows.ChangeTo(Windows.m_PlayNetworkLobbyPlayerPanel, saveHistory: true);
        var lobby = UIPlayNetworkLobbyPlayers.Instance!;
        var row = lobby.m_OwnRow.Make(lobby.m_list.Content!.Object).Require<UIRowLobbyUserEntry>();
        row.isLocalPlayer = true;
        row.OnStartLocalPlayer();
        lobby.AddPlayer(row);
        GameLoop.StepFor(0.5);
        return row;
    }
}
