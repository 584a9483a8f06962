using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Peers;

/// <summary>The ways to send: any kind of data, with or without a callback for the answer.</summary>
public static class MsgDispatcher
{
    private const int Timeout = BasePeer.DefaultTimeoutSecs;

    public static void SendMessage(this IMsgDispatcher to, short opCode) => to.SendMessage(MessageHelper.Create(opCode));

    public static void SendMessage(
        this IMsgDispatcher to, short opCode, ISerializablePacket packet, DeliveryMethod method = DeliveryMethod.Reliable) =>
        to.SendMessage(MessageHelper.Create(opCode, packet), method);

    public static void SendMessage(
        this IMsgDispatcher to, short opCode, INetBody body, DeliveryMethod method = DeliveryMethod.Reliable) =>
        to.SendMessage(MessageHelper.Create(opCode, body), method);

    public static void SendMessage(
        this IMsgDispatcher to, short opCode, byte[] data, DeliveryMethod method = DeliveryMethod.Reliable) =>
        to.SendMessage(MessageHelper.Create(opCode, data), method);

    public static void SendMessage(
        this IMsgDispatcher to, short opCode, string data, DeliveryMethod method = DeliveryMethod.Reliable) =>
        to.SendMessage(MessageHelper.Create(opCode, data), method);

    public static void SendMessage(
        this IMsgDispatcher to, short opCode, int data, DeliveryMethod method = DeliveryMethod.Reliable) =>
        to.SendMessage(MessageHelper.Create(opCode, data), method);

    public static void SendMessage(this IMsgDispatcher to, IMessage message, DeliveryMethod method = DeliveryMethod.Reliable) =>
        to.Peer.SendMessage(message, method);

    /// <summary>The result of this and all forms below is the request's id, or -1 without a connection.</summary>
    public static int SendMessage(
        this IMsgDispatcher to, short opCode, ResponseCallback responseCallback, int timeoutSecs = Timeout) =>
        to.SendMessage(MessageHelper.Create(opCode), responseCallback, timeoutSecs);

    public static int SendMessage(
        this IMsgDispatcher to, short opCode, ISerializablePacket packet, ResponseCallback responseCallback,
        int timeoutSecs = Timeout) =>
        to.SendMessage(MessageHelper.Create(opCode, packet), responseCallback, timeoutSecs);

    public static int SendMessage(
        this IMsgDispatcher to, short opCode, INetBody body, ResponseCallback responseCallback, int timeoutSecs = Timeout) =>
        to.SendMessage(MessageHelper.Create(opCode, body), responseCallback, timeoutSecs);

    public static int SendMessage(
        this IMsgDispatcher to, short opCode, byte[] data, ResponseCallback responseCallback, int timeoutSecs = Timeout) =>
        to.SendMessage(MessageHelper.Create(opCode, data), responseCallback, timeoutSecs);

    public static int SendMessage(
        this IMsgDispatcher to, short opCode, string data, ResponseCallback responseCallback, int timeoutSecs = Timeout) =>
        to.SendMessage(MessageHelper.Create(opCode, data), responseCallback, timeoutSecs);

    public static int SendMessage(
        this IMsgDispatcher to, short opCode, int data, ResponseCallback responseCallback, int timeoutSecs = Timeout) =>
        to.SendMessage(MessageHelper.Create(opCode, data), responseCallback, timeoutSecs);

    public static int SendMessage(
        this IMsgDispatcher to, IMessage message, ResponseCallback responseCallback, int timeoutSecs = Timeout) =>
        to.Peer.SendMessage(message, responseCallback, timeoutSecs, DeliveryMethod.Reliable);
}
