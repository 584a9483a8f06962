namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Handles all messages of one operation code.</summary>
public interface IPacketHandler
{
    short OpCode { get; }

    void Handle(IIncommingMessage message);
}
