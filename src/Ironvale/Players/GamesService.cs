namespace Ironvale.Players;

/// <summary>
/// The service that knows the players and keeps their achievements and scores: on the master server if the device knows one,
/// otherwise on the device. The start option "-account NAME" signs a player in on the device without asking. Callbacks are called
/// on the main thread, in a later frame.
/// </summary>
public static partial class GamesService
{
    static GamesService() => GameLoop.Resetting += () =>
    {
        User = null;
        link = null;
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
    /// Reports progress. A lower value than before is ignored. The device keeps it until the master server has it too.
    /// </summary>
    public static void ReportAchievement(string id, double percent, Action<bool> done) =>
        Report(new ReportRequest(new Dictionary<string, double> { [id] = percent }, []), done);

    /// <summary>Reports a score. A leaderboard keeps each player's best score.</summary>
    public static void ReportScore(string leaderboard, long score, Action<bool>? done = null) =>
        Report(new ReportRequest([], new Dictionary<string, long> { [leaderboard] = score }), done);

    public static void LoadAchievements(Action<IReadOnlyList<AchievementState>> done) =>
        Ask(new AchievementsRequest(), known => done(known ?? []));

    /// <summary>
    /// Gets the best scores of all players, and the player's own. There are none while no player is signed in. While the master
    /// server is away, only scores of this device are known.
    /// </summary>
    public static void LoadScores(string leaderboard, Action<IReadOnlyList<LeaderboardEntry>> done) =>
        Ask(new ScoresRequest(leaderboard), known => done(known ?? []));

    /// <summary>Asks where the player is signed in, and tells how it went.</summary>
    internal static void Try<T>(PlayersRequest<T> request, Action<SavedGameStatus, T?> done)
    {
        var asked = link ?? PlayersLink.Own;
        var answer = asked.Ask(request);
        Then(asked, answer, result => done(StatusOf(answer), result));
    }

    private static SavedGameStatus StatusOf(Task answer) => answer.Exception?.InnerException switch
    {
        null => SavedGameStatus.Success,
        CloudException { Error: CloudError.NotReachable } => SavedGameStatus.TimeOut,
        CloudException { Error: CloudError.PermissionDenied } => SavedGameStatus.AuthenticationError,
        CloudException => SavedGameStatus.BadInput,
        _ => SavedGameStatus.InternalError,
    };

    private static void Report(ReportRequest report, Action<bool>? done)
    {
        Then(PlayersLink.Own, PlayersLink.Own.Ask(report), isKept => done?.Invoke(isKept));
        if (link is MasterLink { IsConnected: true } master)
            master.Ask(report);
    }

    /// <summary>Asks the master server if it can be reached, and the device's own file otherwise.</summary>
    /// <param name="request">The request.</param>
    /// <param name="then">Gets the answer; null after a failure.</param>
    private static void Ask<T>(PlayersRequest<T> request, Action<T?> then)
    {
        var asked = link is MasterLink { IsConnected: true } ? link : PlayersLink.Own;
        Then(asked, asked.Ask(request), then);
    }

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
