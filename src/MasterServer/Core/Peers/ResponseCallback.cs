namespace Ironvale.MasterServer.Core.Peers;

/// <summary>
/// Called once for a request: with the response, after a time-out, or immediately if there is no connection. It is never called
/// if the <see cref="IPeer"/> of the request is disposed of first, such as when the client's socket connects again. The message
/// is never null.
/// </summary>
public delegate void ResponseCallback(ResponseStatus status, IIncommingMessage response);
