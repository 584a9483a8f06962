using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;

namespace Ironvale.Players;

/// <summary>
/// The part of the master server that serves the players' devices, and knows who is signed in. All members are for the main
/// thread.
/// </summary>
public sealed partial class PlayersModule : ServerModuleBehaviour
{
    private static readonly TimeSpan Memory = TimeSpan.FromDays(180);

    // The connected devices of each player. A player can use several at the same time.
    private readonly Dictionary<string, List<IPeer>> m_devices = [];

    private PlayersService? m_service;

    /// <summary>Raised when a player's device has lost its connection, or when the player has signed out on it.</summary>
    public event Action<IPeer, GamesUser>? Left;

    /// <summary>The file with all players' data.</summary>
    public string FilePath { get; set; } = DataFolder.File("master-players.db");

    /// <summary>The ids of the game's leaderboards with the highest score that is possible. Players can't report others.</summary>
    public IReadOnlyDictionary<string, long> Boards { get; set; } = new Dictionary<string, long>();

    /// <summary>The player who is signed in on a connection; null if there is none.</summary>
    public GamesUser? UserOf(IPeer peer) => peer.GetExtension<PlayersSession>()?.Listed;

    /// <summary>The connections of all devices on which a player is signed in at present.</summary>
    public IReadOnlyList<IPeer> PeersOf(string userId) => m_devices.GetValueOrDefault(userId) ?? [];

    /// <summary>
    /// Finds the player with a name, whatever its capital letters, or else one whose name looks the same. It reads the file on the
    /// calling thread, so call it inside <c>message.Work</c>; any thread may do so.
    /// </summary>
    public GamesUser? Find(string name) =>
        m_service?.File.Do(connection => Accounts.Find(connection, name), isReading: true)?.User;

    public override void Initialize(IServer server)
    {
        try
        {
            m_service = new PlayersService(new PlayersFile(FilePath)) { Rules = new PublicRules { Boards = Boards } };
        }
        catch (Exception e)
        {
            // Players can still find each other and play.
            Log.Error($"The players' accounts in {FilePath} can't be used, so nobody can sign in: {e.Message}");
            return;
        }
        Log.Info($"The players' accounts are in {FilePath}.");
        server.SetHandler(PlayersOpCodes.Hello, new(Sender.Anybody, LongestKey, 0), HandleHello);
        server.SetHandler(PlayersOpCodes.Request, new(Sender.Anybody, Parts.LongestToMaster + 1, 0), HandleRequest);
        StartRoutine(ForgetOld(m_service.File));
    }

    protected override void OnDestroyed() => m_service?.Dispose();

    protected override void OnQuit() => m_service?.Dispose();

    /// <summary>
    /// Deletes the accounts without a name that nobody has used for long, now and then once a day.
    /// </summary>
    private static IEnumerator<Wait?> ForgetOld(PlayersFile file)
    {
        while (true)
        {
            bool hasMore;
            do
            {
                var forgetting = Task.Run(() => file.Do(connection => Accounts.Forget(connection, Clock.UtcNow - Memory)));
                yield return Wait.Until(() => forgetting.IsCompleted);
                hasMore = forgetting is { IsCompletedSuccessfully: true, Result: true };
            }
            while (hasMore);
            yield return Wait.RealSeconds(TimeSpan.FromDays(1).TotalSeconds);
        }
    }

    /// <summary>Lists a connection under the player who is signed in on it now.</summary>
    private void Relist(PlayersSession session)
    {
        var before = session.Listed;
        var now = session.Peer.IsConnected ? session.Visitor.Player : null;
        session.Listed = now;
        if (before?.Id == now?.Id)
            return;
        if (before is not null && m_devices.TryGetValue(before.Id, out var old))
        {
            old.Remove(session.Peer);
            if (old.Count == 0)
                m_devices.Remove(before.Id);
        }
        if (now is not null)
        {
            if (!m_devices.TryGetValue(now.Id, out var list))
                m_devices[now.Id] = list = [];
            list.Add(session.Peer);
        }
        if (before is not null)
            Left?.Invoke(session.Peer, before);
    }
}
