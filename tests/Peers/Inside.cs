using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;

namespace Ironvale.Peers;

/// <summary>The part of this library that runs on each simulated device, with the device's own copy of the engine.</summary>
internal static class Inside
{
    private static Action<string, string, bool> report = static (_, _, _) => { };
    private static string folder = "";

    static Inside() => Log.Written += static (text, stackTrace, kind) =>
    {
        if (kind != LogKind.Info)
            report(text, stackTrace, kind == LogKind.Exception);
    };

    /// <summary>
    /// Begins an empty world that uses the simulated network and a data folder of its own. Returns the method that runs
    /// one frame.
    /// </summary>
    public static Action<double> Begin(
        int seed, Func<(Mailbox ToNetwork, Mailbox FromNetwork)> openPort, Action<string, string, bool> to)
    {
        Log.ToConsole = false;
        folder = Directory.CreateTempSubdirectory("ironvale-peer-").FullName;
        DataFolder.Use(folder);
        // Each device's clock differs a little, as real ones do.
        GameLoop.Begin(seed, new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc).AddMicroseconds(seed));
        report = to;
        NetClient.LongestTurn = TimeSpan.MaxValue;
        NetSession.MakeTransport = () =>
        {
            var (toNetwork, fromNetwork) = openPort();
            return new SimulatedTransport(toNetwork, fromNetwork);
        };
        return GameLoop.Step;
    }

    /// <summary>Begins an empty world instead of the old one, and deletes the data folder that was in use.</summary>
    public static void End()
    {
        report = static (_, _, _) => { };
        GameLoop.Begin();
        Directory.Delete(folder, recursive: true);
    }
}
