namespace Ironvale.MasterServer.Core.Messages;

public delegate void IncommingMessageHandler(IIncommingMessage message);

/// <summary>A method together with the operation code of the messages that it handles, and their terms.</summary>
public sealed class PacketHandler(short opCode, MessageTerms terms, IncommingMessageHandler handler) : IPacketHandler
{
    public short OpCode { get; } = opCode;

    public MessageTerms Terms { get; } = terms;

    public void Handle(IIncommingMessage message) => handler(message);
}
