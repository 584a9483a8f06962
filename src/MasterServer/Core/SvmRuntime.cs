namespace Ironvale.MasterServer.Core;

/// <summary>Facts about where the program runs.</summary>
public sealed class SvmRuntime
{
    public bool IsEditor => false;

    public bool SupportsThreads => false;
}
