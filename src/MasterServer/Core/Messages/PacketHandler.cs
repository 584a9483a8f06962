namespace Ironvale.MasterServer.Core.Messages;

public delegate void IncommingMessageHandler(IIncommingMessage message);

/// <summary>A method together with the operation code of the messages that it handles.</summary>
public sealed class PacketHandler(short opCode, IncommingMessageHandler handler) : IPacketHandler
{
    public short OpCode { get; } = opCode;

    public void Handle(IIncommingMessage message) => handler(message);
}
