using System.Net;
using System.Net.Sockets;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Peers;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Tests.Profile;

namespace Ironvale.Tests.Players;

/// <summary>A master server that keeps players' accounts, and the devices of its players, each a game of its own.</summary>
public abstract class MasterWorld : PeerWorld
{
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-accounts-").FullName;
    private readonly int port = FindPort();
    private readonly Peer master;
    private readonly List<Peer> devices = [];

    protected MasterWorld()
    {
        master = Add("master");
        master.Do(static () => Svm.Advanced.ServerSocketFactory = static () => new ServerSocketWsWisp());
        StartMaster();
    }

    /// <summary>The file with the players' accounts.</summary>
    protected string Accounts => Path.Combine(folder, "master.db");

    public override void Dispose()
    {
        foreach (var device in devices)
            device.Do(static () => Svm.Args = new SvmArgs(["ironvale"]));
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    protected void StartMaster()
    {
        var (file, chosen) = (Accounts, port);
        master.Do(() =>
        {
            GameLoop.Begin();
            var server = new SceneObject("Master").Add(new MasterServerBehaviour { Port = chosen });
            new SceneObject("Players", server.Object).Add(new PlayersModule { FilePath = file, Boards = Leaderboards.All });
            server.StartServer();
        });
    }

    protected void StopMaster() => master.Do(static () => GameLoop.Begin());

    /// <summary>Adds a device that knows the master server. It doesn't run the game yet.</summary>
    protected Peer AddDevice(string name)
    {
        var device = Add(name);
        devices.Add(device);
        var chosen = port;
        device.Do(() =>
        {
            // Other tests, which have used this device's copy of the program, choose other sockets.
            Svm.Advanced.ClientSocketFactory = static () => new ClientSocketWsWisp();
            Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", "127.0.0.1", "-svmMasterPort", $"{chosen}"]);
        });
        return device;
    }

    /// <summary>Waits until a condition holds. That takes real time, because the master server answers over a real network.</summary>
    protected void WaitUntil(Func<bool> holds)
    {
        for (var limit = DateTime.UtcNow.AddSeconds(60); !holds(); Thread.Sleep(2))
        {
            if (DateTime.UtcNow > limit)
                Assert.Fail($"The players' service doesn't answer.\n{string.Join('\n', devices.Prepend(master).Select(Describe))}");
            Step();
        }
    }

    /// <summary>
    /// Waits until the master server has all that was saved on some devices, and each of them what the others have saved.
    /// </summary>
    protected void Settle(params Peer[] devices)
    {
        for (var frame = 0; frame < 10; frame++)
        {
            WaitUntil(() => devices.All(static device => device.Get(static () => Gadget.IsSettled)));
            Step();
        }
    }

    private static string Describe(Peer device)
    {
        var state = device.Get(static () => string.Join(
            ", ", GamesService.User, PlayersLink.ToMaster?.IsConnected, PlayerDataManager.Instance?.CurrentUserID,
            PlayerDataManager.Instance?.inGetRemoteData));
        return $"{device}: {state}; {string.Join("; ", device.Complaints.Distinct())}";
    }

    private static int FindPort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
