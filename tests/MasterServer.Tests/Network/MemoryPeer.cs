using Ironvale.Engine.Objects;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Timing;

namespace Ironvale.MasterServer.Tests.Network;

/// <summary>
/// One end of a connection within the process. A message that it sends arrives within one frame of the game loop, or after
/// <see cref="Lag"/>.
/// </summary>
internal sealed class MemoryPeer : BasePeer, IUpdatable
{
    private readonly Queue<(double Arrival, byte[] Frame)> inbox = [];
    private bool isConnected = true;

    /// <summary>
    /// The seconds that each message takes to arrive. <see cref="MemoryServerSocket.Forget"/> sets it back to 0.
    /// </summary>
    public static double Lag { get; set; }

    public MemoryPeer? Other { get; set; }

    public override string Address => Home;

    /// <summary>The client's address. Only the server's end knows it.</summary>
    public string Home { get; init; } = "";

    public Action? WhenLost { get; set; }

    /// <summary>The bytes of every message that arrived, for tests that check them.</summary>
    public List<byte[]> Received { get; } = [];

    public override bool IsConnected => isConnected;

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod) => SendFrame(message.ToBytes());

    public void SendFrame(byte[] frame)
    {
        if (isConnected)
            Other!.inbox.Enqueue((Clock.RealTime + Lag, frame));
    }

    public override void Disconnect(string reason) => Other!.isConnected = isConnected = false;

    public void Update()
    {
        // A message waits until the one before it is handled.
        while (!IsBusy && inbox.TryPeek(out var next) && next.Arrival <= Clock.RealTime)
        {
            inbox.Dequeue();
            Received.Add(next.Frame);
            HandleDataReceived(next.Frame, 0);
        }
        if (isConnected)
            return;
        SvUpdateRunner.Remove(this);
        NotifyDisconnectEvent();
        WhenLost?.Invoke();
        Dispose();
    }
}
