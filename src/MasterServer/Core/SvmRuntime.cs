namespace Ironvale.MasterServer.Core;

/// <summary>Information about the environment in which the program runs.</summary>
/// <remarks>Nothing in the game uses it yet.</remarks>
public sealed class SvmRuntime
{
    public bool IsEditor => false;

    public bool SupportsThreads => false;
}
