namespace Ironvale.Online.Spawning;

/// <summary>What came of the wish for another machine. The operator's script ends with these numbers.</summary>
public enum GdsState
{
    /// <summary>A machine that was switched off is starting.</summary>
    InitInstance,

    /// <summary>One is starting already.</summary>
    BootInProgress,

    /// <summary>A new one is starting.</summary>
    NewInstance,

    /// <summary>There is none to be had; so is every larger number.</summary>
    Error,
}
