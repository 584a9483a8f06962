namespace Ironvale.Players;

public enum CloudState { Starting, Ready, Failed }

/// <param name="Id">The key of the player's profile.</param>
/// <param name="IsAnonymous">Whether the account belongs only to this installation.</param>
/// <param name="Name">The player's name; may be empty.</param>
/// <param name="Provider">The service with which the player has signed in.</param>
public sealed record CloudUser(string Id, bool IsAnonymous, string Name = "", string Provider = "");

/// <summary>
/// The state of the cloud backend, the online service that keeps players' accounts and data, and the user who is signed in to it.
/// To be used on the main thread only.
/// </summary>
public static class CloudBackend
{
    static CloudBackend() => GameLoop.Resetting += () =>
    {
        State = CloudState.Starting;
        User = null;
        UserChanged = null;
    };

    /// <summary>The result of <see cref="Start"/>. After a failure, that method can be called again.</summary>
    public static CloudState State { get; private set; }

    public static CloudUser? User { get; private set; }

    public static event Action? UserChanged;

    /// <summary>
    /// Opens the backend on a worker thread. If <paramref name="open"/> is null, there is no backend, and the state
    /// becomes Failed.
    /// </summary>
    public static void Start(Func<CloudUser?>? open)
    {
        if (open is null)
        {
            State = CloudState.Failed;
            return;
        }
        Task.Run(() =>
        {
            try
            {
                var user = open();
                GameLoop.Post(() =>
                {
                    State = CloudState.Ready;
                    SignIn(user);
                });
            }
            catch (Exception e)
            {
                GameLoop.Post(() =>
                {
                    if (State != CloudState.Failed)
                        Log.Warning($"The cloud can't be reached: {e.Message}");
                    State = CloudState.Failed;
                });
            }
        });
    }

    /// <summary>Called by the backend when another user has signed in, or with null when the user has signed out.</summary>
    public static void SignIn(CloudUser? user)
    {
        if (user == User)
            return;
        User = user;
        UserChanged?.Invoke();
    }
}
