using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Peers;

/// <summary>Methods for sending messages with any kind of data, with or without a callback for the response.</summary>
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

    /// <summary>
    /// Sends a request. This and the following methods return the request's id, or -1 if there is no connection.
    /// </summary>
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
