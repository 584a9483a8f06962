using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Ironvale.EndToEnd.Master;

/// <summary>Starts the game's program in its server roles, and ends all that still run when the test is over.</summary>
public sealed class Programs : IDisposable
{
    // How long to wait for an event. On a busy machine a program may get only a tenth of a processor.
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    // The ports that tests have tried, so that none is chosen twice, even while no program listens on it yet.
    private static readonly ConcurrentDictionary<int, bool> Taken = [];

    // Arguments of "env" that start a program as a service manager does: in the root folder and, if possible, as a user without
    // rights.
    private static readonly string[] Manager = System.Environment.IsPrivilegedProcess
        && ChildProcess.Start("setpriv", [.. Nobody, "test", "-x", Game]).WaitForExit() == 0
            ? ["-C", "/", "setpriv", .. Nobody]
            : ["-C", "/"];

    private readonly List<ChildProcess> started = [];

    /// <summary>The port of the master server, which all programs started here use.</summary>
    public int MasterPort { get; } = FindFreePort();

    /// <summary>Additional environment variables for the programs that are started from now on.</summary>
    public Dictionary<string, string> Environment { get; } = [];

    /// <summary>
    /// Whether the next programs are started as a service manager does it: in the root folder and, if possible, without rights.
    /// </summary>
    public bool AreServices { get; set; }

    private static string[] Nobody => ["--reuid=65534", "--regid=65534", "--clear-groups"];

    private static string Game =>
        Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Ironvale.exe" : "Ironvale");

    /// <summary>
    /// Finds a free port. Ports that the system gives to outgoing connections aren't used, because they could be taken before the
    /// started program listens on them.
    /// </summary>
    /// <remarks>
    /// The socket that tries a port never listens. A program that another test starts at the same time holds each open socket for a
    /// moment longer, and nobody else could listen on the port meanwhile.
    /// </remarks>
    public static int FindFreePort()
    {
        while (true)
        {
            var port = Random.Shared.Next(10_000, 32_000);
            if (!Taken.TryAdd(port, true))
                continue;
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            try
            {
                socket.Bind(new IPEndPoint(IPAddress.Any, port));
                return port;
            }
            catch (SocketException)
            {
                // Another program listens on this port.
            }
        }
    }

    /// <summary>Waits for an event. Fails the test if it takes too long.</summary>
    public static void WaitFor(string what, Func<bool> condition) => WaitFor(() => what, condition);

    /// <param name="tell">
    /// Called if the event doesn't happen in time. Returns what the test waited for, with details for the message.
    /// </param>
    /// <param name="condition">Returns whether the event has happened.</param>
    public static void WaitFor(Func<string> tell, Func<bool> condition)
    {
        var end = DateTime.UtcNow + Patience;
        while (!condition())
        {
            if (DateTime.UtcNow > end)
                Assert.Fail($"Waited too long until {tell()}.");
            Thread.Sleep(10);
        }
    }

    public ChildProcess Start(params string[] arguments)
    {
        string[] command = [Game, "-batchmode", "-nographics", "-svmMasterPort", $"{MasterPort}", .. arguments];
        var process = AreServices
            ? ChildProcess.Start("env", Environment, [.. Manager, .. command])
            : ChildProcess.Start(command[0], Environment, command[1..]);
        started.Add(process);
        return process;
    }

    /// <summary>Starts a master server, and returns when it accepts connections.</summary>
    public ChildProcess StartMaster(params string[] options)
    {
        var master = Start(["-svmStartMaster", .. options]);
        WaitFor("the master listens", CanConnect);
        return master;
    }

    public void Dispose()
    {
        foreach (var process in started)
            process.Kill();
        foreach (var process in started)
            process.WaitForExit();
    }

    private bool CanConnect()
    {
        try
        {
            using var client = new TcpClient("127.0.0.1", MasterPort);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
