namespace Ironvale.MasterServer.Core.Peers;

/// <summary>
/// How a request ends, once: with the answer, with a time-out, or at once when there is no connection. The message is never null.
/// </summary>
public delegate void ResponseCallback(ResponseStatus status, IIncommingMessage response);
