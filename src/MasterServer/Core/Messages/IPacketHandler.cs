namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Handles all messages with an operation code.</summary>
public interface IPacketHandler
{
    short OpCode { get; }

    void Handle(IIncommingMessage message);
}
