using Ironvale.Engine.Graphics;
using Ironvale.MasterServer.Core;

namespace Ironvale.Foundation;

/// <summary>Facts about the device, this installation and the role of this process.</summary>
public static class KvSystemInfo
{
    internal const string k_ApplicationIdentifier = "com.kvo.ironvale";
    private const string k_AmazonStore = "com.amazon.venezia";
    private static readonly string[] k_TvFeatures = ["android.software.leanback", "android.hardware.type.television"];

    /// <summary>
    /// The device's id. It names the device in the cloud, and the save file is encrypted with it, so it must stay the same.
    /// </summary>
    public static string UniqueIdentifier => Device.Id;

    /// <summary>
    /// Reads the device's id once. The first scene calls this, so that a damaged data folder is noticed at the start instead of
    /// at the first save.
    /// </summary>
    public static void init() => _ = UniqueIdentifier;

    /// <summary>
    /// Milliseconds since the device started, including time asleep. The number wraps after 49.7 days: compare and subtract it as
    /// unsigned.
    /// </summary>
    public static int TickCount() => unchecked((int)Device.MillisecondsSinceBoot);

    /// <summary>The package name of the store that installed the game, or an empty text.</summary>
    public static string getAndroidInstallerPackageName() => Device.Store;

    /// <summary>
    /// Whether the device has at least one of the named features. Only the features of televisions are recognised.
    /// </summary>
    public static bool hasAnySystemFeature(params ReadOnlySpan<string> names) =>
        Device.IsTelevision && names.ContainsAny(k_TvFeatures);

    public static bool IsTv() => hasAnySystemFeature(k_TvFeatures);

    public static bool IsTouchSuported() => Device.HasTouchScreen && !IsTv();

    public static bool IsMaster() => Svm.Args.StartMaster;

    /// <summary>Whether this process is a game server, which hosts one match.</summary>
    public static bool IsGameServer() => Svm.Args.IsProvided(Svm.Args.Names.SpawnCode);

    /// <summary>Whether this process runs without a window.</summary>
    public static bool IsHeadless() => !Window.IsOpen;

    /// <summary>The graphics card's memory in megabytes, or 0 without a window.</summary>
    public static int graphicsMemorySize() => GraphicsCard.MemoryInMegabytes;

    public static Version getApplicationVersion() => ParseVersion(Device.Version);

    /// <summary>Opens the game's page in the store that installed it.</summary>
    public static void RateApp() => Device.OpenLink(StoreLink(getAndroidInstallerPackageName()));

    /// <summary>Reads a version. The "b" of beta versions is ignored; a text that is no version gives 0.0.</summary>
    internal static Version ParseVersion(string text) =>
        Version.TryParse(text.Replace("b", ""), out var version) ? version : new Version(0, 0);

    internal static string StoreLink(string installer) =>
        (installer.Equals(k_AmazonStore, StringComparison.OrdinalIgnoreCase) ? "amzn://apps/android?p=" : "market://details?id=")
        + k_ApplicationIdentifier;
}
