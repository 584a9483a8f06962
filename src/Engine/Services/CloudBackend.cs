namespace Ironvale.Engine.Services;

public enum CloudState { Starting, Ready, Failed }

/// <param name="Id">Names the player's profile.</param>
/// <param name="IsAnonymous">Whether the account belongs to this installation alone.</param>
/// <param name="Name">May be empty.</param>
/// <param name="Provider">Who vouches for the player.</param>
public sealed record CloudUser(string Id, bool IsAnonymous, string Name = "", string Provider = "");

/// <summary>Whether there is a cloud backend, and who is signed in to it. Main thread only.</summary>
public static class CloudBackend
{
    static CloudBackend() => GameLoop.Resetting += () =>
    {
        State = CloudState.Starting;
        User = null;
        UserChanged = null;
    };

    /// <summary>Becomes ready or failed after <see cref="Start"/>. One that failed may be started again.</summary>
    public static CloudState State { get; private set; }

    public static CloudUser? User { get; private set; }

    public static event Action? UserChanged;

    /// <summary>Opens the backend on a worker thread. With none, the game has to do without: the state becomes failed.</summary>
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

    /// <summary>Called by the backend when another user, or none, is signed in.</summary>
    public static void SignIn(CloudUser? user)
    {
        if (user == User)
            return;
        User = user;
        UserChanged?.Invoke();
    }
}
