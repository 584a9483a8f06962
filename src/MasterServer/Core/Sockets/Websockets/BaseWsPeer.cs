namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A peer over a websocket. What it sends at first is held back until the connection has settled, then goes out in order.
/// </summary>
public abstract class BaseWsPeer : BasePeer
{
    /// <summary>Seconds of real time.</summary>
    public const float Delay = 0.2f;

    private const int SmallFrame = 256;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(BaseWsPeer));

    private readonly Lock _gate = new();
    private Queue<byte[]>? _delayedMessages = new();

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod)
    {
        if (_delayedMessages is not null && HoldBack(message))
            return;
        // Most answers are small, and a busy server sends millions of them.
        var length = message.FrameLength;
        var frame = length <= SmallFrame ? stackalloc byte[length] : new byte[length];
        message.WriteTo(frame);
        SendData(frame);
    }

    /// <summary>To be started as a routine when the connection stands.</summary>
    public IEnumerator<Wait?> SendDelayedMessages()
    {
        yield return Wait.RealSeconds(Delay);
        lock (_gate)
        {
            if (_delayedMessages is null)
                Logger.Error("Delayed messages wre already sent");
            foreach (var frame in _delayedMessages ?? [])
                SendData(frame);
            _delayedMessages = null;
        }
    }

    protected abstract void SendData(ReadOnlySpan<byte> frame);

    private bool HoldBack(IMessage message)
    {
        lock (_gate)
        {
            _delayedMessages?.Enqueue(message.ToBytes());
            return _delayedMessages is not null;
        }
    }
}
