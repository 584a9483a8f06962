using Ironvale.Engine.Graphics;
using Ironvale.MasterServer.Core;

namespace Ironvale.Foundation;

/// <summary>Facts about the device, this installation and the role that the process plays.</summary>
public static class KvSystemInfo
{
    internal const string k_ApplicationIdentifier = "com.kvo.ironvale";
    private const string k_AmazonStore = "com.amazon.venezia";
    private static readonly string[] k_TvFeatures = ["android.software.leanback", "android.hardware.type.television"];

    /// <summary>Names the device in the cloud and is part of the save file's key, so it never changes.</summary>
    public static string UniqueIdentifier => Device.Id;

    /// <summary>Called when the first scene is created: a damaged data folder shows now and not at the first save.</summary>
    public static void init() => _ = UniqueIdentifier;

    /// <summary>
    /// Milliseconds since the device started, time asleep included. It wraps after 49.7 days: compare and subtract it unsigned.
    /// </summary>
    public static int TickCount() => unchecked((int)Device.MillisecondsSinceBoot);

    /// <summary>The store that installed the game, by its package name; empty when none did.</summary>
    public static string getAndroidInstallerPackageName() => Device.Store;

    /// <summary>Whether the device has any of these features.</summary>
    public static bool hasAnySystemFeature(params ReadOnlySpan<string> names) =>
        Device.IsTelevision && names.ContainsAny(k_TvFeatures);

    public static bool IsTv() => hasAnySystemFeature(k_TvFeatures);

    public static bool IsTouchSuported() => Device.HasTouchScreen && !IsTv();

    public static bool IsMaster() => Svm.Args.StartMaster;

    /// <summary>Started by a spawner to host one match.</summary>
    public static bool IsGameServer() => Svm.Args.IsProvided(Svm.Args.Names.SpawnCode);

    /// <summary>Nothing is drawn in this process.</summary>
    public static bool IsHeadless() => !Window.IsOpen;

    /// <summary>In megabytes; 0 when nothing is drawn.</summary>
    public static int graphicsMemorySize() => GraphicsCard.MemoryInMegabytes;

    public static Version getApplicationVersion() => ParseVersion(Device.Version);

    /// <summary>Shows the game's page in the store from which it came.</summary>
    public static void RateApp() => Device.OpenLink(StoreLink(getAndroidInstallerPackageName()));

    /// <summary>Beta versions carry a "b", which doesn't count; 0.0 for what is no version.</summary>
    internal static Version ParseVersion(string text) =>
        Version.TryParse(text.Replace("b", ""), out var version) ? version : new Version(0, 0);

    internal static string StoreLink(string installer) =>
        (installer.Equals(k_AmazonStore, StringComparison.OrdinalIgnoreCase) ? "amzn://apps/android?p=" : "market://details?id=")
        + k_ApplicationIdentifier;
}
