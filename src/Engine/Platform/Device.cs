using System.Diagnostics;
using System.Net.NetworkInformation;
using System.Reflection;

namespace Ironvale.Engine.Platform;

/// <summary>Facts about the machine and this installation.</summary>
public static class Device
{
    private static readonly string[] LinkKinds = ["http", "https", "mailto", "market", "amzn"];
    private static string? id;

    /// <summary>32 hexadecimal digits, made on the first run and kept in the data folder: one for each installation.</summary>
    public static string Id => id ??= LoadId();

    /// <summary>"-tv": played from a sofa, with a remote or a pad. A desktop can't tell by itself.</summary>
    public static bool IsTelevision => StartOptions.Has("-tv");

    /// <summary>"-touch": the screen feels fingers. A desktop can't tell by itself.</summary>
    public static bool HasTouchScreen => StartOptions.Has("-touch");

    /// <summary>The store that installed the program, by its package name; empty when none did.</summary>
    public static string Store => StartOptions.ValueOf("-store") ?? "";

    public static string Version { get; } =
        typeof(Device).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion.Split('+')[0];

    /// <summary>
    /// As <see cref="Clock.Milliseconds"/>, with the time that the machine slept; it jumps when the program resumes.
    /// </summary>
    public static long MillisecondsSinceBoot => Clock.Milliseconds + MachineSleep.Milliseconds;

    /// <summary>What the machine or its container lets this process use.</summary>
    public static int MemoryInMegabytes => (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>Whether any connection to other machines is up. It says nothing about the way beyond it.</summary>
    public static bool HasNetwork => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>
    /// Shows a page in the browser or store. Links also come from news and messages, so only web, mail and store
    /// addresses are opened, never files or programs.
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

    internal static void ForgetId() => id = null;

    private static string LoadId()
    {
        var path = DataFolder.File("device-id");
        if (File.Exists(path) && File.ReadAllText(path).Trim() is { Length: > 0 } known)
            return known;
        var made = Guid.NewGuid().ToString("N");
        DataFolder.Write(path, made);
        return made;
    }
}
