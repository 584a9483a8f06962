using Ironvale.Profile;

namespace Ironvale.Players;

/// <summary>
/// The service that knows the players: on the master server if the device knows one, otherwise on the device. The start option
/// "-account NAME" signs a player in on the device without asking. Callbacks are called on the main thread, in a later frame.
/// </summary>
public static partial class GamesService
{
    static GamesService() => GameLoop.Resetting += () =>
    {
        User = null;
        Rooms = null;
        Invited = null;
        SignInScreen = null;
        RoomsOfMaster = null;
    };

    /// <summary>
    /// Opens the screen on which the player signs in, and calls back when it closes. The interface sets it; until then, nobody
    /// can sign in without the start option.
    /// </summary>
    public static Action<Action<bool>>? SignInScreen { get; set; }

    /// <summary>Whether players can sign in at all.</summary>
    public static bool IsAvailable => StartOptions.ValueOf("-account") is not null || SignInScreen is not null;

    /// <summary>Whether the device knows a master server, which asks for a password. Otherwise a name is enough.</summary>
    public static bool NeedsPassword => PlayersLink.ToMaster is not null;

    /// <summary>The player who is signed in, or null.</summary>
    public static GamesUser? User { get; private set; }

    /// <summary>Rooms in which players can meet before a match; null if the device knows no master server.</summary>
    public static GamesRooms? Rooms
    {
        get => field ??= PlayersLink.ToMaster is { } master ? RoomsOfMaster?.Invoke(master) : null;
        set;
    }

    /// <summary>Makes the rooms, which have screens. The interface sets it.</summary>
    public static Func<MasterLink, GamesRooms>? RoomsOfMaster { get; set; }

    /// <summary>
    /// Called for each new invitation. The second argument tells whether the player has already accepted it outside the
    /// game.
    /// </summary>
    public static Action<RoomInvitation, bool>? Invited { get; set; }

    /// <summary>
    /// Gets the best scores of all players, and the player's own. There are none while no player is signed in. While the master
    /// server is away, only scores of this device are known.
    /// </summary>
    public static void LoadScores(string leaderboard, Action<IReadOnlyList<LeaderboardEntry>> done)
    {
        if (User is not null && PlayersLink.ToMaster is { IsConnected: true } master)
            Then(master, master.Ask(new ScoresRequest(leaderboard)), known => done(known ?? []));
        else
            GameLoop.Post(() => done(User is null ? [] : Leaderboards.OnThisDevice(leaderboard)));
    }

    /// <summary>Asks where the player is signed in, and tells how it went.</summary>
    internal static void Try<T>(PlayersRequest<T> request, Action<SavedGameStatus, T?> done)
    {
        var answer = PlayersLink.Main.Ask(request);
        Then(PlayersLink.Main, answer, result => done(StatusOf(answer), result));
    }

    private static SavedGameStatus StatusOf(Task answer) => answer.Exception?.InnerException switch
    {
        null => SavedGameStatus.Success,
        CloudException { Error: CloudError.NotReachable } => SavedGameStatus.TimeOut,
        CloudException { Error: CloudError.PermissionDenied } => SavedGameStatus.AuthenticationError,
        CloudException => SavedGameStatus.BadInput,
        _ => SavedGameStatus.InternalError,
    };

    /// <summary>
    /// Passes the answer on in a later frame. That of a file takes so little time that the next frame waits for it.
    /// </summary>
    private static void Then<T>(PlayersLink asked, Task<T> answer, Action<T?> then)
    {
        if (asked is OwnFileLink)
            GameLoop.Post(() => then(ReadAnswer(answer)));
        else
            answer.ContinueWith(_ => GameLoop.Post(() => then(ReadAnswer(answer))), TaskScheduler.Default);
    }

    private static T? ReadAnswer<T>(Task<T> answer)
    {
        try
        {
            return answer.GetAwaiter().GetResult();
        }
        catch (CloudException)
        {
            // No player is signed in, or the master server can't be reached.
            return default;
        }
        catch (Exception e)
        {
            Log.Warning($"The players' service has failed: {e.Message}");
            return default;
        }
    }
}
