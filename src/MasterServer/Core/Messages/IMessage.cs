namespace Ironvale.MasterServer.Core.Messages;

/// <summary>A message to send.</summary>
public interface IMessage
{
    short OpCode { get; }

    byte[] Data { get; }

    bool HasData { get; }

    /// <summary>The id of the request. It is set when the message is sent, if a response is expected.</summary>
    int? AckRequestId { get; set; }

    /// <summary>The id of the request to which this message is the response.</summary>
    int? AckResponseId { get; set; }

    /// <summary>Additional bits besides those of <see cref="MessageFlag"/>; usually none.</summary>
    byte Flags { get; set; }

    ResponseStatus Status { get; set; }

    IMessage SetBinary(byte[] data);

    /// <summary>The length of the encoded message in bytes.</summary>
    int FrameLength { get; }

    /// <summary>The encoded message.</summary>
    byte[] ToBytes();

    /// <summary>Writes the encoded message to a buffer of at least <see cref="FrameLength"/> bytes.</summary>
    void WriteTo(Span<byte> frame);
}
