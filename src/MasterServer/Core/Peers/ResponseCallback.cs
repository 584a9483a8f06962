namespace Ironvale.MasterServer.Core.Peers;

/// <summary>
/// Called exactly once for a request: with the response, after a time-out, or at once if there is no connection. The
/// message is never null.
/// </summary>
public delegate void ResponseCallback(ResponseStatus status, IIncommingMessage response);
