namespace Ironvale.MasterServer.Core.Messages;

/// <summary>A message to be sent.</summary>
public interface IMessage
{
    short OpCode { get; }

    byte[] Data { get; }

    bool HasData { get; }

    /// <summary>Set by the peer when somebody waits for an answer.</summary>
    int? AckRequestId { get; set; }

    /// <summary>The request this message answers.</summary>
    int? AckResponseId { get; set; }

    /// <summary>Bits beside those of <see cref="MessageFlag"/>, normally none.</summary>
    byte Flags { get; set; }

    ResponseStatus Status { get; set; }

    IMessage SetBinary(byte[] data);

    /// <summary>How many bytes the frame takes.</summary>
    int FrameLength { get; }

    /// <summary>The whole frame.</summary>
    byte[] ToBytes();

    /// <summary>Writes the frame to memory of at least <see cref="FrameLength"/> bytes.</summary>
    void WriteTo(Span<byte> frame);
}
