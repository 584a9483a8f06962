namespace Ironvale.Online.Spawning;

/// <summary>The result of an attempt to rent a machine. The operator's script returns these numbers as its exit code.</summary>
public enum GdsState
{
    /// <summary>A machine that was switched off is starting.</summary>
    InitInstance,

    /// <summary>A machine is already starting.</summary>
    BootInProgress,

    /// <summary>A new machine is starting.</summary>
    NewInstance,

    /// <summary>No machine is available. Every larger number and every negative one means the same.</summary>
    Error,
}
