using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Messages;

/// <summary>A received message, with the methods to respond to it.</summary>
public interface IIncommingMessage
{
    byte Flags { get; }

    short OpCode { get; }

    /// <summary>The connection to the sender of the message.</summary>
    IPeer Peer { get; }

    /// <summary>The id of the request, if the sender waits for a response.</summary>
    int? AckResponseId { get; }

    /// <summary>The id of this process's request to which the message is the response.</summary>
    int? AckRequestId { get; }

    bool IsExpectingResponse { get; }

    int SequenceChannel { get; set; }

    ResponseStatus Status { get; }

    bool HasData { get; }

    /// <summary>The most bytes of each text in the data. The methods that read it throw at a longer one.</summary>
    int LongestText { get; set; }

    /// <summary>Sends a message as response, even if the sender doesn't wait for one.</summary>
    void Respond(IMessage message, ResponseStatus statusCode);

    void Respond(byte[] data, ResponseStatus statusCode);

    void Respond(ISerializablePacket packet, ResponseStatus statusCode);

    void Respond(INetBody body, ResponseStatus statusCode);

    void Respond(ResponseStatus statusCode);

    void Respond(string text, ResponseStatus statusCode);

    void Respond(int number, ResponseStatus statusCode);

    byte[] AsBytes();

    string AsString();

    /// <summary>The data as text, or <paramref name="defaultValue"/> if there is none.</summary>
    string AsString(string defaultValue);

    int AsInt();

    /// <summary>The data as a table of texts.</summary>
    Dictionary<string, string> AsDictionary();

    T Deserialize<T>(T packetToBeFilled) where T : ISerializablePacket;

    /// <summary>Reads data in the binary format that game servers and players use during a match.</summary>
    T Deserialize<T>() where T : INetBody, new();

    List<T> DeserializeList<T>(Func<T> packetCreator) where T : ISerializablePacket;

    /// <summary>
    /// Reads a list in the binary format that game servers and players use during a match: the number of entries, then the
    /// entries.
    /// </summary>
    List<T> DeserializeList<T>() where T : INetBody, new();
}
