namespace Ironvale.Players;

public enum CloudState { Starting, Ready, Failed }

/// <summary>
/// Tells whether this device knows a master server, which keeps players' accounts and profiles. To be used on the main thread only.
/// </summary>
public static class CloudBackend
{
    private static bool isSettled;

    static CloudBackend() => GameLoop.Resetting += static () => isSettled = false;

    /// <summary>Ready if there is a master server, even if it doesn't answer at present.</summary>
    public static CloudState State =>
        PlayersLink.ToMaster is not null ? CloudState.Ready : isSettled ? CloudState.Failed : CloudState.Starting;

    /// <summary>Called when the remote settings have arrived, which may name a master server, or when they don't come.</summary>
    public static void Start() => isSettled = true;
}
