namespace Ironvale.Engine.Multiplayer;

/// <summary>Why a connection has ended or couldn't be opened.</summary>
public enum NetError
{
    None,

    /// <summary>The other side no longer answers.</summary>
    TimedOut,

    /// <summary>One side has closed the connection.</summary>
    Left,

    /// <summary>There was no answer from the address.</summary>
    NoAnswer,

    /// <summary>
    /// The server has refused the connection, because it is full or because too many clients try to connect from one address.
    /// </summary>
    Refused,
}
