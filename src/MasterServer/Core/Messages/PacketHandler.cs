namespace Ironvale.MasterServer.Core.Messages;

public delegate void IncommingMessageHandler(IIncommingMessage message);

/// <summary>Passes all messages that have one particular operation code to a method.</summary>
public sealed class PacketHandler(short opCode, IncommingMessageHandler handler) : IPacketHandler
{
    public short OpCode { get; } = opCode;

    public void Handle(IIncommingMessage message) => handler(message);
}
