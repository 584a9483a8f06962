using Ironvale.MasterServer.Core.Sockets;

namespace Ironvale.MasterServer.Tests.Network;

/// <summary>A client socket that connects immediately to a server of this process.</summary>
internal sealed class MemoryClientSocket : BaseClientSocket
{
    private MemoryPeer? peer;

    /// <summary>The address that the server sees for this client.</summary>
    public string Home { get; init; } = "";

    public override bool IsConnected => peer?.IsConnected == true && Status == ConnectionStatus.Connected;

    /// <summary>The messages received over the present connection, as bytes. Tests may clear the list.</summary>
    public List<byte[]> Received => peer!.Received;

    public void SendFrame(byte[] frame) => peer!.SendFrame(frame);

    public override IClientSocket Connect(string ip, int port, int timeoutMillis) => Connect(ip, port);

    public override IClientSocket Connect(string ip, int port)
    {
        ConnectionIp = ip;
        ConnectionPort = port;
        Status = ConnectionStatus.Connecting;
        if (MemoryServerSocket.Find(port) is not { } server)
            return this;
        var accepted = server.Accept(Home);
        accepted.WhenLost = () =>
        {
            if (peer == accepted)
                BecomeDisconnected();
        };
        peer = accepted;
        ReplacePeer(peer);
        Status = ConnectionStatus.Connected;
        RaiseConnected();
        return this;
    }

    public override void Disconnect()
    {
        peer?.Disconnect("");
        BecomeDisconnected();
    }

    private void BecomeDisconnected()
    {
        if (Status == ConnectionStatus.Disconnected)
            return;
        Status = ConnectionStatus.Disconnected;
        RaiseDisconnected();
    }
}
