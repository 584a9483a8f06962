namespace Ironvale.MasterServer.Core.Peers;

/// <summary>Called at most once with the result of a request. The error is null if the request was successful.</summary>
public delegate void SuccessCallback(bool isSuccessful, string? error);
