namespace Ironvale.Engine.Multiplayer;

/// <summary>Why a connection ended or never came about.</summary>
public enum NetError
{
    None,

    /// <summary>The other side stopped answering.</summary>
    TimedOut,

    /// <summary>One side ended it on purpose.</summary>
    Left,

    /// <summary>Nobody answered at that address.</summary>
    NoAnswer,

    /// <summary>The server is full.</summary>
    Refused,
}
