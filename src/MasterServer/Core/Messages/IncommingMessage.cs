/*
 * Holds the data of one decoded message, reads it as text, a number, packets or network bodies,
 * and sends answers to the peer it came from. The overloads of Respond turn their argument into
 * bytes or a message and end in the one that takes an IMessage, which adds the status and the
 * request's id. Answers made from bytes, text, numbers and packets go through one spare Message
 * per thread.
 */
using System.Buffers.Binary;
using System.Text;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>A received message, with the methods to respond to it.</summary>
public sealed class IncommingMessage(short opCode, byte[] data, IPeer peer) : IIncommingMessage
{
    // Each thread reuses these objects for most of its responses. A busy server sends millions of them, and would otherwise spend
    // a third of its main thread's time on garbage collection. Reuse is safe, because a message is already encoded when the
    // method that sends it returns.
    [ThreadStatic] private static Message? spareAnswer;
    [ThreadStatic] private static byte[]? numberData;

    public byte Flags { get; init; }

    public short OpCode { get; } = opCode;

    public IPeer Peer { get; } = peer;

    public int? AckResponseId { get; init; }

    public int? AckRequestId { get; init; }

    public bool IsExpectingResponse => AckResponseId is not null;

    public int SequenceChannel { get; set; }

    public ResponseStatus Status { get; init; }

    public bool HasData => data.Length != 0;

    public int LongestText { get; set; } = EndianBinaryReader.LongestPossibleText;

    public void Respond(IMessage message, ResponseStatus statusCode)
    {
        message.Status = statusCode;
        // The id lets the sender match the answer to its request. Without it the encoded frame has
        // no status either, because Message writes the status only after this id.
        if (AckResponseId is { } id)
            message.AckResponseId = id;
        Peer.SendMessage(message, DeliveryMethod.Reliable);
    }

    public void Respond(byte[] data, ResponseStatus statusCode)
    {
        var answer = spareAnswer ?? new Message(OpCode);
        // The spare is taken out while it is in use, so a Respond that runs on this thread during
        // the send creates its own Message instead of overwriting this one. If the send throws,
        // the field stays null and the next answer allocates again.
        spareAnswer = null;
        answer.Begin(OpCode, data);
        Respond(answer, statusCode);
        spareAnswer = answer;
    }

    public void Respond(ISerializablePacket packet, ResponseStatus statusCode) => Respond(packet.ToBytes(), statusCode);

    public void Respond(INetBody body, ResponseStatus statusCode) => Respond(MessageHelper.Create(OpCode, body), statusCode);

    public void Respond(ResponseStatus statusCode) => Respond([], statusCode);

    public void Respond(string text, ResponseStatus statusCode) => Respond(text.ToBytes(), statusCode);

    public void Respond(int number, ResponseStatus statusCode)
    {
        var data = numberData ??= new byte[4];
        // Big-endian, as AsInt reads it: 258 becomes the bytes 0, 0, 1, 2.
        BinaryPrimitives.WriteInt32BigEndian(data, number);
        Respond(data, statusCode);
    }

    /// <summary>
    /// Returns the array itself, so a change to it shows in all later reads.
    /// </summary>
    public byte[] AsBytes() => data;

    public string AsString() => Encoding.UTF8.GetString(data);

    public string AsString(string defaultValue) => HasData ? AsString() : defaultValue;

    public Dictionary<string, string> AsDictionary() => new Dictionary<string, string>().FromBytes(data, LongestText);

    public int AsInt() => EndianBitConverter.Big.ToInt32(data, 0);

    public T Deserialize<T>(T packetToBeFilled) where T : ISerializablePacket =>
        MessageHelper.Deserialize(data, packetToBeFilled, LongestText);

    public List<T> DeserializeList<T>(Func<T> packetCreator) where T : ISerializablePacket =>
        MessageHelper.DeserializeList(data, packetCreator, LongestText);

    public T Deserialize<T>() where T : INetBody, new() => ReadBody<T>(new SvNetworkReader(data));

    public List<T> DeserializeList<T>() where T : INetBody, new()
    {
        var reader = new SvNetworkReader(data);
        var list = new List<T>();
        // A count of zero or less gives an empty list. All entries share one reader, so each body
        // must read exactly the bytes that were written for it, or the next one starts at the
        // wrong place.
        for (var left = reader.ReadInt(); left > 0; left--)
            list.Add(ReadBody<T>(reader));
        return list;
    }

    public override string ToString() => HasData ? AsString() : nameof(IncommingMessage);

    private static T ReadBody<T>(NetReader reader) where T : INetBody, new()
    {
        var body = new T();
        body.Read(reader);
        return body;
    }
}
