using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Profile;

namespace Ironvale.Players;

/// <summary>
/// The connection to the players' service on the default master server. It isn't the one for lobbies and games, because that one
/// also leads to friends' devices, which must never get a player's password. Once opened, it connects again whenever it is lost.
/// </summary>
public sealed partial class MasterLink : PlayersLink
{
    private const float ShortestPause = 1;
    private const float LongestPause = 15;

    private readonly IClientSocket m_socket = Svm.Advanced.ClientSocketFactory();
    private Keeper? m_keeper;
    private bool m_isConnected;

    internal MasterLink()
    {
        m_socket.Connected += Present;
        m_socket.Disconnected += OnLost;
        m_socket.SetHandler(PlayersOpCodes.Changed, MessageTerms.Number(Sender.DefaultMaster), _ => TellChanged());
    }

    /// <summary>Whether the master server answers, and knows who is signed in on this device.</summary>
    public override bool IsConnected => m_isConnected;

    /// <summary>Whether the last attempt has failed because the master server can't prove who it is.</summary>
    internal bool IsDistrusted { get; private set; }

    /// <summary>The account that the device uses on the master server; null before its first save or sign-in.</summary>
    public static GamesUser? User
    {
        get => DeviceSession.Current.User;
        internal set => DeviceSession.Current = DeviceSession.Current with { User = value };
    }

    /// <summary>The master server's address, for which a device keeps its session.</summary>
    internal static string Address => ClientSocketWsWisp.NameOf(Host, Port);

    private static string Host => Svm.Args.MasterIp ?? KvRemoteSettings.MasterServerDns;

    private static int Port =>
        Svm.Args.IsProvided(Svm.Args.Names.MasterPort) ? Svm.Args.MasterPort : KvRemoteSettings.MasterServerPort;

    /// <summary>Connects, and keeps trying until it succeeds. Must be called on the main thread. Requests call it too.</summary>
    internal void Open()
    {
        if (m_keeper is not null)
            return;
        var place = new SceneObject(nameof(MasterLink));
        place.SurviveSceneLoads();
        m_keeper = place.Add(new Keeper { Link = this });
        m_keeper.StartRoutine(KeepConnected());
    }

    /// <summary>
    /// Sends a request of another part of the players' service, such as the rooms. It isn't encrypted. Without a connection the
    /// callback is called at once.
    /// </summary>
    public void Send(short opCode, byte[] data, ResponseCallback answered) => m_socket.SendMessage(opCode, data, answered);

    public void Send(short opCode, byte[] data) => m_socket.SendMessage(opCode, data);

    /// <summary>Sets what happens when the master server sends a message of this kind without being asked.</summary>
    public void SetHandler(short opCode, MessageTerms terms, IncommingMessageHandler handler) =>
        m_socket.SetHandler(opCode, terms, handler);

    private IEnumerator<Wait?> KeepConnected()
    {
        var pause = ShortestPause;
        while (true)
        {
            m_socket.Connect(Host, Port);
            // After a restart of the master server, its players shouldn't all come back at the same moment.
            yield return Wait.RealSeconds(pause * (0.75 + Random.Shared.NextDouble() / 2));
            pause = Math.Min(2 * pause, LongestPause);
            IsDistrusted = m_socket is ClientSocketWsWisp { IsDistrusted: true };
            if (!m_socket.IsConnected)
                FailAll();
            while (m_socket.IsConnected)
            {
                if (m_isConnected)
                    pause = ShortestPause;
                yield return null;
            }
        }
    }

    /// <summary>Agrees on a key, and shows the device's token.</summary>
    private void Present()
    {
        var keys = SecretLine.MakeKeys();
        m_socket.SendMessage(PlayersOpCodes.Hello, keys.ExportSubjectPublicKeyInfo(), (status, answer) =>
        {
            if (status != ResponseStatus.Success)
            {
                Log.Warning($"The master server at {Address} keeps no players' accounts: {status}.");
                m_socket.Disconnect();
                return;
            }
            m_line = SecretLine.Agree(keys, answer.AsBytes());
            keys.Dispose();
            var session = DeviceSession.Current;
            var enter = AskNow(new EnterRequest(session.Token, session.IsSignedIn));
            enter.ContinueWith(entered => GameLoop.Post(() =>
            {
                if (!entered.IsCompletedSuccessfully || m_line is null)
                    return;
                DeviceSession.Confirm(entered.Result);
                m_isConnected = true;
                TellChanged();
                SendNext();
            }), TaskScheduler.Default);
        });
    }

    private void OnLost()
    {
        m_line = null;
        var wasConnected = m_isConnected;
        m_isConnected = false;
        FailAll();
        if (wasConnected)
            TellChanged();
    }

    /// <summary>Closes the connection at the end of the program or test.</summary>
    private sealed class Keeper : Component
    {
        public MasterLink Link { get; init; } = null!;

        protected override void OnDisabled() => Link.m_socket.Disconnect();
    }
}
