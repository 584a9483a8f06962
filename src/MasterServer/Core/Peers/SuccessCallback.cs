namespace Ironvale.MasterServer.Core.Peers;

/// <summary>How a client's request reports its end, once: the error is null when it was successful.</summary>
public delegate void SuccessCallback(bool isSuccessful, string? error);
