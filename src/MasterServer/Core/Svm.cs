namespace Ironvale.MasterServer.Core;

/// <summary>The one way into the master-server framework, the same for every role of a process.</summary>
public static class Svm
{
    public const string Version = "V2.0.2";

    public static SvmAdvancedSettings Advanced { get; } = new();

    public static SvmRuntime Runtime { get; } = new();

    /// <summary>The process's own command line, unless somebody who starts several peers in one process sets another.</summary>
    public static SvmArgs Args { get; set; } = new();

    public static SvmHelper Helper { get; } = new();

    public static SvmCreate Create { get; } = new();

    /// <summary>For messages within this process.</summary>
    public static EventsChannel Events { get; } = new("default", catchExceptions: true);

    public static SvmEventNames EventNames { get; } = new();
}
