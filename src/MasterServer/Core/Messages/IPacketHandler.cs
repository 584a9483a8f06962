namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Handles all messages that have one particular operation code.</summary>
public interface IPacketHandler
{
    short OpCode { get; }

    void Handle(IIncommingMessage message);
}
