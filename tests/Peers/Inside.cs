using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;

namespace Ironvale.Peers;

/// <summary>The part of this library that runs within each peer, with the peer's own engine.</summary>
internal static class Inside
{
    private static Action<string, string, bool> report = static (_, _, _) => { };
    private static string folder = "";

    static Inside() => Log.Written += static (text, stackTrace, kind) =>
    {
        if (kind != LogKind.Info)
            report(text, stackTrace, kind == LogKind.Exception);
    };

    /// <summary>Begins an empty world on the simulated network, with a data folder of its own. Returns what steps it.</summary>
    public static Action<double> Begin(
        int seed, Func<(Mailbox ToNetwork, Mailbox FromNetwork)> openPort, Action<string, string, bool> to)
    {
        Log.ToConsole = false;
        folder = Directory.CreateTempSubdirectory("ironvale-peer-").FullName;
        DataFolder.Use(folder);
        // No two clocks agree, and saves are told apart by their time.
        GameLoop.Begin(seed, new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc).AddMicroseconds(seed));
        report = to;
        NetSession.MakeTransport = () =>
        {
            var (toNetwork, fromNetwork) = openPort();
            return new SimulatedTransport(toNetwork, fromNetwork);
        };
        return GameLoop.Step;
    }

    /// <summary>Stops whatever runs, its sockets among them, and removes its files.</summary>
    public static void End()
    {
        report = static (_, _, _) => { };
        GameLoop.Begin();
        Directory.Delete(folder, recursive: true);
    }
}
