namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>The other name of the websocket client, for applications that choose it together with <see cref="ServerSocketWs"/>.</summary>
public sealed class ClientSocketWs : ClientSocketWsWisp;
