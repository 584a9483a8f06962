/*
 * Sends a client's messages through its WebSocketWisp, whose frames are held back from
 * construction until the base class's SendDelayedMessages routine calls ReleaseData.
 */
namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>A client's connection to the master server, opened by <see cref="ClientSocketWsWisp"/>.</summary>
public class PeerWsWisp : BaseWsPeer
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(PeerWsWisp));

    private readonly WebSocketWisp _socket;

    public PeerWsWisp(WebSocketWisp socket)
    {
        _socket = socket;
        // ClientSocketWsWisp makes the peer before it starts connecting, so even the earliest
        // frame waits for Release.
        socket.Hold();
    }

    public override bool IsConnected => _socket.IsConnected;

    protected override int LongestFrame => WebSocketServerWisp.DEFAULT_BUFFER_SIZE;

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod)
    {
        // A message of exactly LongestFrame bytes still goes out; a longer one is logged and
        // dropped, and the caller gets no exception.
        if (message.FrameLength <= LongestFrame)
            base.SendMessage(message, deliveryMethod);
        else
            Logger.Error($"Message {message.OpCode} isn't sent: it has {message.FrameLength} bytes, and the master server "
                + $"accepts {LongestFrame}.");
    }

    public override void Disconnect(string reason) => _socket.Close();

    protected override void SendData(ReadOnlySpan<byte> frame) => _socket.Send(frame);

    protected override void ReleaseData() => _socket.Release();
}
