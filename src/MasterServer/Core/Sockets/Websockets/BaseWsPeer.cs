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

    private bool _hasSettled;

    public override void SendMessage(IMessage message, DeliveryMethod deliveryMethod)
    {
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
        if (_hasSettled)
            Logger.Error("Delayed messages wre already sent");
        else
            ReleaseData();
        _hasSettled = true;
    }

    protected abstract void SendData(ReadOnlySpan<byte> frame);

    /// <summary>Sends what was held back since the peer was made, and holds back nothing more.</summary>
    protected abstract void ReleaseData();
}
