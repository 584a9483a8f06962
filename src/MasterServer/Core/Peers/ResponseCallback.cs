namespace Ironvale.MasterServer.Core.Peers;

/// <summary>
/// Called once for a request: with the response, after a time-out, or at once if there is no connection. It is never called if
/// the connection is disposed of first.
/// </summary>
public delegate void ResponseCallback(ResponseStatus status, IIncommingMessage response);
