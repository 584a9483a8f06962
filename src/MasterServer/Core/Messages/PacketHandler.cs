namespace Ironvale.MasterServer.Core.Messages;

public delegate void IncommingMessageHandler(IIncommingMessage message);

/// <inheritdoc/>
public sealed class PacketHandler(short opCode, IncommingMessageHandler handler) : IPacketHandler
{
    public short OpCode { get; } = opCode;

    public void Handle(IIncommingMessage message) => handler(message);
}
