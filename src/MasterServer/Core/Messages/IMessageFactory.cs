namespace Ironvale.MasterServer.Core.Messages;

public interface IMessageFactory
{
    IMessage Create(short opCode);

    IMessage Create(short opCode, byte[] data);

    /// <summary>Decodes the message that begins at <paramref name="start"/>. Returns null if it is damaged.</summary>
    IIncommingMessage? FromBytes(ReadOnlySpan<byte> buffer, int start, IPeer peer);
}
