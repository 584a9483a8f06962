using Ironvale.MasterServer.Core;
using Ironvale.Profile;

namespace Ironvale.Players;

/// <summary>
/// How this device reaches the players' service: on the master server, or in a file of the device. Requests can be made on any
/// thread. Refusals arrive as <see cref="CloudException"/>.
/// </summary>
public abstract class PlayersLink
{
    private static OwnFileLink? own;
    private static MasterLink? toMaster;

    static PlayersLink() => GameLoop.Resetting += static () =>
    {
        own?.Dispose();
        own = null;
        toMaster = null;
    };

    /// <summary>
    /// Raised when the connection was made or lost, when a player has signed in, and when another device may have changed the
    /// player's data.
    /// </summary>
    public event Action? Changed;

    /// <summary>Whether requests can be answered at present.</summary>
    public abstract bool IsConnected { get; }

    /// <summary>
    /// The link to the default master server. Null if the device knows none, or if the start options name an account.
    /// </summary>
    public static MasterLink? ToMaster => IsMasterUsed ? toMaster ??= new MasterLink() : null;

    /// <summary>The service on this device.</summary>
    internal static OwnFileLink Own => own ??= new OwnFileLink();

    /// <summary>The service that knows who is signed in.</summary>
    internal static PlayersLink Main => (PlayersLink?)ToMaster ?? Own;

    private static bool IsMasterUsed =>
        StartOptions.ValueOf("-account") is null
        && (Svm.Args.MasterIp is not null || KvRemoteSettings.NamesMaster) && !KvSystemInfo.IsGameServer();

    internal abstract Task<T> Ask<T>(PlayersRequest<T> request);

    internal void TellChanged() => Changed?.Invoke();
}
