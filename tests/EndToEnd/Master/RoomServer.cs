using System.Net;
using System.Net.Sockets;
using Ironvale.MasterServer.Modules.Rooms;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.EndToEnd.Master;

/// <summary>
/// The smallest game server: started by a spawner, it registers a room, and whoever connects to its port and shows a token
/// is told whose it is.
/// </summary>
internal static class RoomServer
{
    public static int Run(string[] arguments)
    {
        StartOptions.Read(arguments);
        GameLoop.Begin();
        Svm.Connection.AddConnectionListener(RegisterProcess);
        Svm.Connection.Disconnected += () => GameLoop.Quit("the master is gone");
        Svm.Connection.Connect(Svm.Args.MasterIp!, Svm.Args.MasterPort);
        return GameLoop.Run();
    }

    private static void RegisterProcess() =>
        Svm.Server.Spawners.RegisterSpawnedProcess(Svm.Args.SpawnId, Svm.Args.SpawnCode!, (task, error) =>
        {
            if (task is null)
                GameLoop.Quit(error!, 1);
            else
                RegisterRoom(task);
        });

    private static void RegisterRoom(SpawnTaskController task)
    {
        // Not at the assigned port, which is the same in every run of the tests on this machine.
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var port = ((IPEndPoint)listener.LocalEndpoint).Port;
        var options = new RoomOptions { RoomIp = Svm.Args.MachineIp!, RoomPort = port, AllowUsersRequestAccess = false };
        Svm.Server.Rooms.RegisterRoom(options, (room, error) =>
        {
            if (room is null)
            {
                GameLoop.Quit(error!, 1);
                return;
            }
            new Thread(() => Welcome(listener, room)) { IsBackground = true }.Start();
            task.FinalizeTask(new Dictionary<string, string>
            {
                [SvmDictKeys.RoomId] = $"{room.RoomId}",
                ["arguments"] = string.Join('|', StartOptions.Arguments),
                ["process"] = $"{Environment.ProcessId}",
            });
        });
    }

    private static void Welcome(TcpListener listener, RoomController room)
    {
        while (true)
        {
            var client = listener.AcceptTcpClient();
            var reader = new StreamReader(client.GetStream());
            var writer = new StreamWriter(client.GetStream()) { AutoFlush = true };
            var token = reader.ReadLine()!;
            GameLoop.Post(() => room.ValidateAccess(token, (player, error) =>
            {
                writer.WriteLine(error ?? $"Welcome {player!.Username}");
                client.Dispose();
            }));
        }
    }
}
