namespace Ironvale.MasterServer.Core.Messages;

public interface IMessageFactory
{
    IMessage Create(short opCode);

    IMessage Create(short opCode, byte[] data);

    /// <summary>Reads the frame that begins at <paramref name="start"/>; null when it is damaged.</summary>
    IIncommingMessage? FromBytes(ReadOnlySpan<byte> buffer, int start, IPeer peer);
}
