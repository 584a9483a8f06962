using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>A received message, and the way to answer it.</summary>
public interface IIncommingMessage
{
    byte Flags { get; }

    short OpCode { get; }

    /// <summary>The connection it came from.</summary>
    IPeer Peer { get; }

    /// <summary>The id under which the sender waits for an answer.</summary>
    int? AckResponseId { get; }

    /// <summary>The id of our own request that this message answers.</summary>
    int? AckRequestId { get; }

    bool IsExpectingResponse { get; }

    int SequenceChannel { get; set; }

    ResponseStatus Status { get; }

    bool HasData { get; }

    /// <summary>Sends the message as it is. An answer is sent even when nobody waits for one.</summary>
    void Respond(IMessage message, ResponseStatus statusCode);

    void Respond(byte[] data, ResponseStatus statusCode);

    void Respond(ISerializablePacket packet, ResponseStatus statusCode);

    void Respond(INetBody body, ResponseStatus statusCode);

    void Respond(ResponseStatus statusCode);

    void Respond(string text, ResponseStatus statusCode);

    void Respond(int number, ResponseStatus statusCode);

    byte[] AsBytes();

    string AsString();

    /// <summary>The default stands for empty data.</summary>
    string AsString(string defaultValue);

    int AsInt();

    T Deserialize<T>(T packetToBeFilled) where T : ISerializablePacket;

    /// <summary>Reads a message of the match network.</summary>
    T Deserialize<T>() where T : INetBody, new();

    List<T> DeserializeList<T>(Func<T> packetCreator) where T : ISerializablePacket;

    /// <summary>Reads a count and that many messages of the match network.</summary>
    List<T> DeserializeList<T>() where T : INetBody, new();
}
