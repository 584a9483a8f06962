using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Creates and reads messages with the current factory.</summary>
public static class MessageHelper
{
    private static readonly SvNetworkWriter NetworkWriter = new();
    private static IMessageFactory factory = new MessageFactory();

    /// <remarks>A fixed name that nothing uses.</remarks>
    public static void SetFactory(IMessageFactory newFactory) => factory = newFactory;

    public static IMessage Create(short opCode) => factory.Create(opCode);

    public static IMessage Create(short opCode, byte[] data) => factory.Create(opCode, data);

    /// <summary>Creates a message whose data is the text in UTF-8, without its length.</summary>
    public static IMessage Create(short opCode, string text) => factory.Create(opCode, text.ToBytes());

    public static IMessage Create(short opCode, int number) => factory.Create(opCode, EndianBitConverter.Big.GetBytes(number));

    public static IMessage Create(short opCode, ISerializablePacket packet) => factory.Create(opCode, packet.ToBytes());

    /// <summary>
    /// Creates a message with data in the binary format that game servers and players use during a match. Only for the main
    /// thread, because the writer is shared.
    /// </summary>
    public static IMessage Create(short opCode, INetBody body)
    {
        NetworkWriter.Rewind();
        body.Write(NetworkWriter);
        return factory.Create(opCode, NetworkWriter.ToArray());
    }

    /// <summary>Decodes a message. Returns null if it is damaged.</summary>
    public static IIncommingMessage? FromBytes(ReadOnlySpan<byte> buffer, int start, IPeer peer) =>
        factory.FromBytes(buffer, start, peer);

    public static T Deserialize<T>(byte[] data, T packet, int longestText = EndianBinaryReader.LongestPossibleText)
        where T : ISerializablePacket =>
        SerializablePacket.FromBytes(data, packet, longestText);

    public static List<T> DeserializeList<T>(
        byte[] data, Func<T> packetCreator, int longestText = EndianBinaryReader.LongestPossibleText)
        where T : ISerializablePacket =>
        new List<T>().FromBytes(data, packetCreator, longestText);
}
