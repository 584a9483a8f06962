namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A connection by websocket. Messages that are sent within <see cref="Delay"/> after the connection was made are held back, and
/// then sent in order.
/// </summary>
public abstract class BaseWsPeer : BasePeer
{
    /// <summary>How long the first messages are held back, in seconds of real time.</summary>
    public const float Delay = 0.2f;

    private const int SmallFrame = 256;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(BaseWsPeer));

    private bool _hasSettled;

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod)
    {
        // Small frames are built on the stack. A busy server sends millions of them, and so many arrays would slow it down.
        var length = message.FrameLength;
        var frame = length <= SmallFrame ? stackalloc byte[length] : new byte[length];
        message.WriteTo(frame);
        SendData(frame);
    }

    /// <summary>
    /// The routine that sends the messages that were held back. It must be started when the connection has been made.
    /// </summary>
    public IEnumerator<Wait?> SendDelayedMessages()
    {
        yield return Wait.RealSeconds(Delay);
        if (_hasSettled)
            Logger.Error("Delayed messages wre already sent");
        else
            ReleaseData();
        _hasSettled = true;
    }

    protected abstract void SendData(ReadOnlySpan<byte> frame);

    /// <summary>Stops holding back frames, and sends those that wait.</summary>
    protected abstract void ReleaseData();
}
