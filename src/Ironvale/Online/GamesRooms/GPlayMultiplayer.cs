using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Players;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Online.GamesRooms;

/// <summary>
/// A room of players, friends or strangers, whom the online-games service has brought together. That service isn't the game's own
/// server. One of the players opens a game and announces it, and the others join it like any other game. When all have joined,
/// the room ends. There is one room at most.
/// </summary>
public sealed partial class GPlayMultiplayer : IRoomListener
{
    private const int C_MinOpponents = 1;
    private const int C_MaxOpponents = 3;

    // The members who are in the game or have left.
    private readonly HashSet<string> mGotFinalGame = [];

    private MultiPlayGameState mState = MultiPlayGameState.SettingUp;
    private string mMyParticipantId = "";
    private float mRoomSetupProgress;
    private bool mShowingWaitingRoom;

    static GPlayMultiplayer() => GameLoop.Resetting += static () => Instance = null;

    private GPlayMultiplayer(uint variant, uint bitMask = 0, bool isQuickGame = false)
    {
        GameVariant = variant;
        BitMask = bitMask;
        IsQuickGame = isQuickGame;
    }

    public enum MultiPlayGameState
    {
        SettingUp,
        SetupGame,
        Playing,
        Finished,
        SetupRoomFailed,
        Aborted,
    }

    public static GPlayMultiplayer? Instance { get; private set; }

    public static bool HasInstance => Instance is not null;

    /// <summary>
    /// The online-games service brings only players with the same variant and mask together.
    /// </summary>
    public uint BitMask { get; }

    public uint GameVariant { get; }

    public bool IsQuickGame { get; }

    /// <summary>Finds any other players for a quick game.</summary>
    public static void CreateQuickGame() => CreateQuickGame(0, 0);

    public static void CreateQuickGame(uint variant, uint bitMask = 0) => Begin(
        AnalyticsManager.ScreenVisitCreateQuickGame,
        new GPlayMultiplayer(variant, bitMask, isQuickGame: true),
        showsMessage: true,
        (rooms, room) => rooms.QuickGame(C_MinOpponents, C_MaxOpponents, variant, bitMask, room));

    /// <summary>Opens a screen on which the player invites friends.</summary>
    public static void CreateWithInvitationScreen(uint variant = 0, int maxOpponents = C_MaxOpponents) => Begin(
        AnalyticsManager.ScreenVisitCreateWithInvitation, new GPlayMultiplayer(variant), showsMessage: true,
        (rooms, room) => rooms.InviteByScreen(C_MinOpponents, maxOpponents, variant, room));

    /// <summary>Opens a screen with the invitations that the player has received.</summary>
    public static void AcceptFromInbox() => Begin(
        AnalyticsManager.ScreenVisitAcceptFromInbox, new GPlayMultiplayer(0), showsMessage: false, static (rooms, room) => rooms
            .AcceptFromInbox(room));

    public static void AcceptInvitation(string invitationId)
    {
        Instance?.CleanUp();
        AnalyticsManager.AnalyticsLogMultiPlayer("AcceptInvitation");
        if (FindRooms() is { } rooms)
            rooms.Accept(invitationId, Instance = new GPlayMultiplayer(0));
    }

    /// <summary>Gets the invitations that are not answered yet.</summary>
    public static void GetAllInvitations(Action<IReadOnlyList<RoomInvitation>> callback)
    {
        if (GamesService.Rooms is { } rooms)
            rooms.GetInvitations(callback);
        else
            callback([]);
    }

    public static void ShowWaitingRoomUI()
    {
        AnalyticsManager.ScreenVisitWaitingRoomUI();
        GamesService.Rooms?.ShowWaitingRoom();
    }

    /// <summary>Leaves the room.</summary>
    public void CleanUp()
    {
        if (mState == MultiPlayGameState.Aborted)
            return;
        mState = MultiPlayGameState.Aborted;
        if (Instance == this)
            Instance = null;
        FindRooms()?.Leave();
    }

    void IRoomListener.OnSetupProgress(float percent)
    {
        mRoomSetupProgress = percent;
        if (mShowingWaitingRoom)
            return;
        mShowingWaitingRoom = true;
        WindowsManager.Instance?.DisableDimming();
        WindowsManager.Instance?.CloseBlockMessage();
        ShowWaitingRoomUI();
    }

    void IRoomListener.OnConnected(bool success)
    {
        if (!success)
        {
            mState = MultiPlayGameState.SetupRoomFailed;
            // A room that fails at once never shows its progress, so the message must be closed here.
            WindowsManager.Instance?.CloseBlockMessage();
            CleanUp();
            return;
        }
        if (mState == MultiPlayGameState.SetupGame)
            return;
        mMyParticipantId = GetSelf()?.Id ?? "";
        mState = MultiPlayGameState.SetupGame;
        if (HostId == mMyParticipantId)
            HostGame(GameSettings.Instance!.multiPlayerMapList[0].sceneName);
        else
            WindowsManager.Instance?.ShowMessage(Strings.bb_waiting, Strings.Cancel, CleanUp, null);
    }

    void IRoomListener.OnLeft()
    {
        mShowingWaitingRoom = false;
        WindowsManager.Instance?.CloseBlockMessage();
        CleanUp();
    }

    void IRoomListener.OnMemberLeft(RoomMember member) { }

    void IRoomListener.OnPeersConnected(IReadOnlyList<string> ids) { }

    void IRoomListener.OnPeersDisconnected(IReadOnlyList<string> ids)
    {
        mGotFinalGame.UnionWith(ids);
        if (CountActivesParticipants() <= 1 && mState is MultiPlayGameState.SetupGame or MultiPlayGameState.Playing)
            CleanUp();
    }

    private static void Begin(
        Action reportVisit, GPlayMultiplayer room, bool showsMessage, Action<Players.GamesRooms, IRoomListener> enter)
    {
        if (Instance is { mShowingWaitingRoom: true, mRoomSetupProgress: > 0 })
        {
            ShowWaitingRoomUI();
            return;
        }
        reportVisit();
        Instance?.CleanUp();
        Instance = room;
        if (FindRooms() is not { } rooms)
        {
            Instance = null;
            return;
        }
        if (showsMessage)
            WindowsManager.Instance?.ShowBlockMessage(Strings.bb_waiting);
        enter(rooms, room);
    }

    /// <summary>
    /// Returns the part of the service that opens rooms. If the service is missing or has no such part, the player sees an
    /// error, and the result is null.
    /// </summary>
    private static Players.GamesRooms? FindRooms()
    {
        if (GamesService.Rooms is { } rooms)
            return rooms;
        AnalyticsManager.AnalyticsLogException(
            GamesService.IsAvailable ? "The online-games service has no rooms." : "There is no online-games service.",
            isFatal: false);
        WindowsManager.Instance?.DisplayErroMessage(Strings.ConnectionFailure);
        return null;
    }

    /// <summary>Opens a lobby that isn't listed, and tells the room's other members about it.</summary>
    private void HostGame(string scene)
    {
        Svm.Client.Lobbies.LobbyJoined += TellOthers;
        LobbyManager.Instance!.CreateGame(
            scene,
            (int)GameVariant,
            intranet: false,
            Guid.NewGuid().ToString(),
            (ushort)Math.Max(C_MaxOpponents + 1, GetParticipants().Count),
            matchPassword: "",
            patent: 0,
            addCurrentWindowToHistory: true,
            onCancel: () =>
            {
                Svm.Client.Lobbies.LobbyJoined -= TellOthers;
                CleanUp();
            });
    }

    private void TellOthers(JoinedLobby lobby)
    {
        Svm.Client.Lobbies.LobbyJoined -= TellOthers;
        var game = GameSettings.Instance!.currentMatchGame with { _networkId = unchecked((ulong)lobby.Id) };
        SendToAllExceptMy(KVOMsgType.MsgJoinRoom, new MatchGameMessageGPS(game), reliable: true);
    }
}
