using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Reflection;

namespace Ironvale.Engine.Platform;

/// <summary>Information about the machine and this installation.</summary>
public static class Device
{
    private static readonly string[] LinkKinds = ["http", "https", "mailto", "market", "amzn"];
    private static string? id;
    private static bool isIdKept;

    /// <summary>
    /// The installation's id: 32 hexadecimal digits, created on the first run and kept in the data folder.
    /// </summary>
    public static string Id
    {
        get
        {
            if (!isIdKept)
                LoadId();
            return id!;
        }
    }

    /// <summary>
    /// Whether the game is played on a television, with a remote control or gamepad. Set by the start option "-tv".
    /// </summary>
    public static bool IsTelevision => StartOptions.Has("-tv");

    /// <summary>Whether there is a touch screen. Set by the start option "-touch".</summary>
    public static bool HasTouchScreen => StartOptions.Has("-touch");

    /// <summary>The package name of the store that installed the program; empty if there is none.</summary>
    public static string Store => StartOptions.ValueOf("-store") ?? "";

    public static string Version { get; } =
        typeof(Device).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion.Split('+')[0];

    /// <summary>
    /// Milliseconds since the machine started, including the time that it slept. The value jumps when the machine wakes
    /// up.
    /// </summary>
    public static long MillisecondsSinceBoot => Clock.Milliseconds + MachineSleep.Milliseconds;

    /// <summary>The memory that this process may use, limited by the machine or its container.</summary>
    public static int MemoryInMegabytes => (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Whether any network connection is up. It doesn't mean that the internet can be reached.</summary>
    public static bool HasNetwork => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>
    /// Opens a page in the browser or store. Links may come from news and messages, so only web, mail and store addresses
    /// are allowed, no files or programs.
    /// </summary>
    public static bool OpenLink(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var link) || !LinkKinds.Contains(link.Scheme))
        {
            Log.Warning($"The link {address} is not opened: it is no web, mail or store address.");
            return false;
        }
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(link.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Exception e)
        {
            Log.Warning($"No program on this machine opens {link}: {e.Message}");
            return false;
        }
    }

    internal static void ForgetId()
    {
        id = null;
        isIdKept = false;
    }

    /// <summary>
    /// Reads the id, or creates it. If the new id can't be written, such as on a full disk, it is valid for this run, and each
    /// use tries again to write it.
    /// </summary>
    private static void LoadId()
    {
        var path = DataFolder.File("device-id");
        try
        {
            if (File.Exists(path) && File.ReadAllText(path).Trim() is { Length: > 0 } known)
                id = known;
            else
                DataFolder.Write(path, id ??= Guid.NewGuid().ToString("N"));
            isIdKept = true;
        }
        catch (Exception e) when (id is not null && e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"This device's id can't be kept in {path}: {e.Message}");
        }
    }
}
