/*
 * These exhibits show the menus for playing with others: quick play, rooms, the server list, the
 * lobby, sign-in and invitations. The shared base replaces the settings of the garage panels with
 * ones that contain the modes and the multiplayer maps. A panel usually equips the player, opens
 * its window and then fills that window with invented games, players or states, so nothing here
 * waits for real opponents. Filling has to come after ChangeTo, because the code takes the panel's
 * component from the window that was opened.
 */
using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online.Matchmaking;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The panels for games with other people.</summary>
public abstract class TogetherPanels : GaragePanels
{
    /// <summary>
    /// Registers the scenes and then reads the modes and maps from the content, so that the panels
    /// can offer them.
    /// </summary>
    protected override void PlaceSettings()
    {
        GameScenes.Register();
        new SceneObject("Settings").Add(new GameSettings
        {
            modeList = ModeEntry.ReadAll(),
            multiPlayerMapList = MapEntry.Read("Maps/multiplayer.json"),
        });
    }
}

public class PanelQuickPlay : TogetherPanels
{
    public override string About => "quick play";

    protected override void Open(WindowsManager windows)
    {
        Equip(PlayerDataManager.Instance!);
        var player = PlayerDataManager.Instance!;
        // The selected tank is worn by 25 before the panel opens. This needs Equip first, which
        // prepares the player's vehicle.
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 25);
        windows.ChangeTo(windows.m_PlayPanel1, saveHistory: true);
    }
}

public sealed class PanelQuickSearch : PanelQuickPlay
{
    public override string About => "quick play while it looks for others";

    protected override void Open(WindowsManager windows)
    {
        base.Open(windows);
        // Waits half a second after the panel has opened before the search is imitated. The
        // component is looked up inside the callback, so it is the one that exists at that time.
        KvQueueRunner.ExecuteAfterTime(0.5f, () =>
        {
            var play = windows.m_PlayPanel1!.Object.Require<UIPlayNetworkNewGame>();
            // The game is created first and its state is reported afterwards, in the order in
            // which a search would go on.
            play.onMatchmakerCreateGeme(pCustomMatchMaker: true);
            play.onMatchmakerStateChanged(StatusMatchemakr.Preparations, 12, 7, "");
        });
    }
}

public sealed class PanelNewRoom : TogetherPanels
{
    public override string About => "where friends begin a game";

    protected override void Open(WindowsManager windows)
    {
        Equip(PlayerDataManager.Instance!);
        // A static setting, so it has to be made before the room's panel opens.
        UIPlayNetworkNewRoom.SetGameNetworkType(false);
        windows.ChangeTo(windows.m_PlayNetworkNewRoomPanel, saveHistory: true);
    }
}

public sealed class PanelMultiplayer : TogetherPanels
{
    public override string About => "the other ways to meet people";

    protected override void Open(WindowsManager windows)
    {
        Equip(PlayerDataManager.Instance!);
        windows.ChangeTo(windows.m_PlayNetworkPanel, saveHistory: true);
    }
}

public sealed class PanelServerList : TogetherPanels
{
    public override string About => "the games that can be joined";

    protected override void Open(WindowsManager windows)
    {
        Equip(PlayerDataManager.Instance!);
        windows.ChangeTo(windows.m_PlayNetworkServerListPanel, saveHistory: true);
        // Name, scene, current size and patent of each game. The second has 12 of the 12 places
        // taken, so the list also shows a full game.
        var games = ((string, string, int, int)[])
        [
            ("Attic", "LanternBay", 3, 1),
            ("Sunday battle", "Frostmere", 12, 0),
            ("The Generals", "CopperGulch", 5, 9),
        ];
        // The position in the array becomes both the network id and the index of the mode: \"The
        // Generals\" gets 2 for both. Another game thus needs another mode in the settings.
        windows.m_PlayNetworkServerListPanel!.Object.Require<UIPlayNetworkServerListPanel>().Games.Take(
        [
            .. games.Select(static (game, i) => MatchGame.Create(newMatchId: true) with
            {
                _networkId = (ulong)i,
                Name = game.Item1,
                Scene = game.Item2,
                CurrentSize = game.Item3,
                Patent = game.Item4,
                MaxSize = 12,
                ModeIndex = i,
            }),
        ]);
    }
}

public sealed class PanelLobby : TogetherPanels
{
    /// <summary>
    /// The first entry is the player at this device: its vehicle is empty, because the selected
    /// tank is used, and its paint is read as Members[0] below. Keep it first, and keep exactly one
    /// empty vehicle. Colour is an index into UIRowLobbyUserEntry.Colors, which needs at least six
    /// entries for the 5 used here.
    /// </summary>
    private static readonly (string Name, string Vehicle, string Paint, int Colour, bool IsReady)[] Members =
    [
        ("Marlene", "", "Meadow", 1, false), ("Otto", "rhino", "", 3, true), ("Valentina", "armorcar", "Tiger", 5, true),
        ("Jonas", "dragon", "", 4, false), ("Aiko", "rhino", "Snow", 0, true),
    ];

    public override string About => "players who get ready for a common match";

    protected override void Open(WindowsManager windows)
    {
        Equip(PlayerDataManager.Instance!);
        var player = PlayerDataManager.Instance!;
        // Paint and wear are put on the tank before the lobby opens; the lobby is given the map
        // and a new match in the next step, also before it opens.
        player.ChangeSkin(player.SelectedTank, Members[0].Paint);
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 70);
        GameSettings.Instance!.SetupMultiPlayer("LanternBay", MatchGame.Create());
        windows.ChangeTo(windows.m_PlayNetworkLobbyPlayerPanel, saveHistory: true);
        // Read only after ChangeTo, since the lobby's instance is used without a check for null.
        var lobby = UIPlayNetworkLobbyPlayers.Instance!;
        foreach (var (name, vehicle, paint, colour, isReady) in Members)
        {
            var isOwn = vehicle.Length == 0;
            // The own row and those of the others come from different templates, but both are made
            // inside the same list.
            var row = (isOwn
                ? lobby.m_OwnRow
                : lobby.m_OtherRow).Make(lobby.m_list.Content!.Object).Require<UIRowLobbyUserEntry>();
            row.isLocalPlayer = isOwn;
            row.playerName = name;
            row.playerColor = UIRowLobbyUserEntry.Colors[colour];
            // Has to run before the vehicle is set below, which keeps the own row's vehicle data
            // and changes only its skin.
            if (isOwn)
                row.OnStartLocalPlayer();
            // The others get new data from the name of their vehicle: Otto becomes a \"rhino\"
            // with an empty skin, Aiko a \"rhino\" in \"Snow\".
            row.vehicleData = (isOwn ? row.vehicleData : new(vehicle)) with { skin = paint };
            row.rawData = new() { IsReady = isReady };
            // The row enters the lobby only when its name, colour, vehicle and readiness are set,
            // and joins the list last.
            row.OnClientEnterLobby();
            lobby.AddPlayer(row);
        }
    }
}

public sealed class PanelSignIn : TogetherPanels
{
    public override string About => "the form in which players sign in";

    protected override void Open(WindowsManager windows)
    {
        // The form is asked for on top of the user panel, so that panel comes first.
        windows.ChangeToUsePanel();
        UISignIn.Ask(static _ => { });
    }
}

public sealed class PanelInvite : TogetherPanels
{
    public override string About => "the form with the names of players to invite";

    protected override void Open(WindowsManager windows)
    {
        Equip(PlayerDataManager.Instance!);
        windows.ChangeTo(windows.m_PlayPanel1, saveHistory: true);
        UIInvitePlayers.Ask(3, Strings.GetValue("Meeting.MsgUnknown", "Bne"), static _ => { });
    }
}
