using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Reflection;

namespace Ironvale.Engine.Platform;

/// <summary>Information about the machine and this installation.</summary>
public static class Device
{
    private static readonly string[] LinkKinds = ["http", "https", "mailto", "market", "amzn"];

    // The first uses come from the main thread and from the one that saves, maybe at the same time.
    private static readonly Lock IdGate = new();
    private static string? id;
    private static bool isIdKept;
    private static bool isIdUnread;

    /// <summary>
    /// The installation's id: 32 hexadecimal digits, created on the first run and kept in the data folder. While its file can't be
    /// read or written, this is another id, which is valid until the program ends or the file can be read.
    /// </summary>
    public static string Id
    {
        get
        {
            lock (IdGate)
            {
                LoadId();
                return id!;
            }
        }
    }

    /// <summary>
    /// Whether the installation has an id that can't be read, for example because its file belongs to another user. What was
    /// encrypted with that id must not be replaced then.
    /// </summary>
    public static bool IsIdUnread
    {
        get
        {
            lock (IdGate)
            {
                LoadId();
                return isIdUnread;
            }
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
        lock (IdGate)
        {
            id = null;
            isIdKept = false;
            isIdUnread = false;
        }
    }

    /// <summary>
    /// Reads the id, or creates it. If that fails, such as on a full disk, each use tries it again. A file that can't be read is
    /// never replaced.
    /// </summary>
    private static void LoadId()
    {
        if (isIdKept)
            return;
        var path = DataFolder.File("device-id");
        var isFirstTry = id is null;
        id ??= Guid.NewGuid().ToString("N");
        isIdUnread = File.Exists(path);
        try
        {
            var kept = isIdUnread ? File.ReadAllText(path).Trim() : "";
            isIdUnread = false;
            if (kept.Length > 0)
                id = kept;
            else
                DataFolder.Write(path, id);
            isIdKept = true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (isFirstTry)
                Log.Warning($"This device's id can't be {(isIdUnread ? "read from" : "kept in")} {path}: {e.Message}");
        }
    }
}
