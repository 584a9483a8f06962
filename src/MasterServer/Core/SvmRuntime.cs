namespace Ironvale.MasterServer.Core;

/// <summary>Information about the environment in which the program runs.</summary>
/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class SvmRuntime
{
    public bool IsEditor => false;

    public bool SupportsThreads => false;
}
