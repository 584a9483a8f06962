using System.Net;
using System.Net.Sockets;
using Ironvale.Engine.Platform;
using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.Bench;

/// <summary>
/// 500 connections with 32 open requests each, to a master server and to a websocket server that only sends the requests back.
/// Each server is a process of its own, and they are measured in turn, so that both have the same conditions.
/// </summary>
public sealed class MasterRequests : Measurement
{
    private const int Connections = 500;
    private const int UnderWay = 32;
    private const int Rounds = 40;
    private const int RoundsToWarmUp = 8;
    private const string EchoOption = "-echo";

    private static readonly TimeSpan Round = TimeSpan.FromSeconds(0.25);

    public override string Question => "How much of the websockets' speed is left when the master answers?";

    public override void Run()
    {
        if (StartOptions.ValueOf(EchoOption) is { } port)
            SendBackForEver(int.Parse(port));
        RunAsync().GetAwaiter().GetResult();
    }

    private static async Task RunAsync()
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Ironvale.exe" : "Ironvale");
        // Both servers clean up their memory less often, as is advised for a busy master server. The value is hexadecimal.
        Environment.SetEnvironmentVariable("DOTNET_GCgen0size", "4000000");
        var masterPort = FindFreePort();
        var echoPort = FindFreePort();
        var master = ChildProcess.Start(
            program, "-batchmode", "-nographics", "-svmStartMaster", "-svmMasterPort", $"{masterPort}");
        var echo = ChildProcess.Start(ChildProcess.OwnProgram, nameof(MasterRequests), EchoOption, $"{echoPort}");

        // The request's number is at another offset in the master server's answers, which hold four bytes of data before it.
        var toMaster = await WebsocketLoad.Connect(masterPort, Connections, UnderWay, answerLength: 16, idAt: 11);
        var toEcho = await WebsocketLoad.Connect(echoPort, Connections, UnderWay, answerLength: 11, idAt: 7);
        var rounds = new List<(double Answers, double Echoes)>();
        for (var i = 0; i < Rounds; i++)
            rounds.Add((await toMaster.Measure(Round), await toEcho.Measure(Round)));
        rounds.RemoveRange(0, RoundsToWarmUp);
        master.Kill();
        echo.Kill();
        Report("requests answered by the master", Middle(rounds.Select(round => round.Answers)), "/s");
        Report("messages sent back by bare websockets", Middle(rounds.Select(round => round.Echoes)), "/s");
        Report("ratio", Middle(rounds.Select(round => round.Answers / round.Echoes)), "", "0.8 or more");
    }

    private static double Middle(IEnumerable<double> values) => values.Order().ElementAt((Rounds - RoundsToWarmUp) / 2);

    private static int FindFreePort()
    {
        using var listener = new TcpListener(IPAddress.Any, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    private static void SendBackForEver(int port)
    {
        var server = new WebSocketServerWisp();
        server.AddWebSocketService("/w", () => new EchoService());
        server.Listen(port);
        Thread.Sleep(Timeout.Infinite);
    }

    private sealed class EchoService : BaseWsService
    {
        protected override void OnOpen()
        {
        }

        protected override void OnClose()
        {
        }

        protected override void OnMessage(ReadOnlySpan<byte> data) => SendData(data);

        protected override Task WaitUntilReady() => Task.CompletedTask;
    }
}
