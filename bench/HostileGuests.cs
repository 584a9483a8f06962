using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Ironvale.Engine.Platform;
using LiteNetLib;

namespace Ironvale.Bench;

/// <summary>
/// A real match server with bots and an honest player, and ten attackers, who try one kind of attack after the other. The server
/// doesn't check the players' identity with a master server, so it handles the attackers' messages like those of players.
/// </summary>
public sealed class HostileGuests : Measurement
{
    private const string ServerOption = "-hostileServer";
    private const string StrangersOption = "-hostileGuests";
    private const string PortOption = "-hostilePort";
    private const int Strangers = 10;
    private const int Seconds = 10;

    // The message of a client whose scene is loaded, which makes the server send it all objects.
    private static readonly byte[] Ready = Message(8, []);

    private static readonly Dictionary<string, Action<Guest>> Ways = new()
    {
        ["say that they are ready"] = static guest => guest.Say(Repeat(Ready, 1000)),
        ["talk nonsense"] = static guest => guest.Say(Repeat(Message(99, new byte[100]), 1000)),
        ["claim others' tanks"] = static guest => guest.Say(Repeat(Message(51, new byte[60]), 1000)),
        ["send long packets"] = static guest => guest.Say(new byte[60_000]),
        ["look and go"] = static guest =>
        {
            if (!guest.Say(Ready))
                return;
            Thread.Sleep(50);
            guest.Leave();
        },
        ["come and go"] = static guest => guest.Leave(),
        ["make noise"] = static guest => guest.MakeNoise(),
    };

    public override string Question => $"What do {Strangers} hostile clients cost a match server?";

    public override void Run()
    {
        if (PlayerTraffic.TakesPart())
            return;
        if (StartOptions.ValueOf(ServerOption) is { } folder)
            PlayerTraffic.Serve(folder, float.MaxValue, () => FrameLog.Begin(Frames(folder), place: 0.5));
        else if (StartOptions.ValueOf(StrangersOption) is { } way)
            Attack(int.Parse(StartOptions.ValueOf(PortOption)!), Ways[way]);
        else
            Measure();
    }

    private static string Frames(string folder) => Path.Combine(folder, "frames");

    private static byte[] Message(short id, byte[] body) =>
        [0, (byte)body.Length, 0, (byte)id, (byte)(id >> 8), .. body];

    private static byte[] Repeat(byte[] message, int most) =>
        [.. Enumerable.Repeat(message, most / message.Length).SelectMany(static one => one)];

    private static void Attack(int port, Action<Guest> way)
    {
        for (var i = 0; i < Strangers; i++)
        {
            var home = new IPAddress([127, 0, 0, (byte)(10 + i)]);
            new Thread(() =>
            {
                var guest = new Guest(home, port);
                while (true)
                    way(guest);
            }).Start();
        }
        Thread.Sleep(Timeout.Infinite);
    }

    private static (double Frame, double Load, double Megabytes) Watch(ChildProcess server, string folder)
    {
        using var process = Process.GetProcessById(server.Id);
        var time = process.TotalProcessorTime;
        var known = FrameLog.Read(Frames(folder)).Count;
        var watch = Stopwatch.StartNew();
        Thread.Sleep(TimeSpan.FromSeconds(Seconds));
        process.Refresh();
        var load = (process.TotalProcessorTime - time) / watch.Elapsed;
        return (FrameLog.Read(Frames(folder)).Skip(known).Average(), load * 100, process.WorkingSet64 / 1e6);
    }

    private void Measure()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var server = ChildProcess.Start(ChildProcess.OwnProgram, Name, ServerOption, folder);
        var player = PlayerTraffic.StartPlayer(Name, folder);
        var port = PlayerTraffic.WaitForPort(folder);
        // Waits until the match runs and the just-in-time compiler has done its work.
        Thread.Sleep(TimeSpan.FromSeconds(40));
        Console.WriteLine($"  {"before, and while ten",-26}{"usual frame, ms",17}{"processor, %",17}{"memory, MB",17}");
        foreach (var way in Ways.Keys)
        {
            var usual = Watch(server, folder);
            var strangers = ChildProcess.Start(ChildProcess.OwnProgram, Name, StrangersOption, way, PortOption, $"{port}");
            Thread.Sleep(TimeSpan.FromSeconds(3));
            var now = Watch(server, folder);
            strangers.Kill();
            strangers.WaitForExit();
            Console.WriteLine(
                $"  {way,-26}{usual.Frame,9:0.00} {now.Frame,7:0.00}{usual.Load,9:0.0} {now.Load,7:0.0}"
                    + $"{usual.Megabytes,9:0.0} {now.Megabytes,7:0.0}");
        }
        Console.WriteLine($"  The player {(player.HasEnded ? "was lost" : "played on")}.");
        player.Kill();
        server.Kill();
        server.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>One of the attackers. It connects again whenever it is disconnected.</summary>
    private sealed class Guest
    {
        private readonly IPAddress home;
        private readonly IPEndPoint server;
        private readonly Socket bare = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        private readonly byte[] noise = new byte[1000];
        private NetManager? manager;
        private LiteNetLib.NetPeer? line;

        public Guest(IPAddress home, int port)
        {
            this.home = home;
            server = new IPEndPoint(IPAddress.Loopback, port);
            bare.Bind(new IPEndPoint(home, 0));
        }

        /// <summary>
        /// Sends a packet. Returns false, after a millisecond, if the connection isn't open yet or has too many unsent packets.
        /// </summary>
        public bool Say(byte[] packet)
        {
            if (!IsConnected())
                return false;
            if (line!.GetPacketsCountInReliableQueue(0, true) > 500)
            {
                Thread.Sleep(1);
                return false;
            }
            line.Send(packet, LiteNetLib.DeliveryMethod.ReliableOrdered);
            return true;
        }

        public void Leave()
        {
            if (IsConnected())
                line!.Disconnect();
        }

        public void MakeNoise()
        {
            Random.Shared.NextBytes(noise);
            bare.SendTo(noise, server);
        }

        private bool IsConnected()
        {
            if (line is null or { ConnectionState: ConnectionState.Disconnected or ConnectionState.ShutdownRequested })
            {
                manager?.Stop();
                manager = new NetManager(new EventBasedNetListener()) { UnsyncedEvents = true };
                manager.Start(home, IPAddress.IPv6None, 0);
                line = manager.Connect(server, "");
            }
            if (line!.ConnectionState == ConnectionState.Connected)
                return true;
            Thread.Sleep(1);
            return false;
        }
    }
}
