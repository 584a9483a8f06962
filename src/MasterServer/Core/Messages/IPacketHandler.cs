namespace Ironvale.MasterServer.Core.Messages;

/// <summary>Handles all messages that have one particular operation code.</summary>
public interface IPacketHandler
{
    short OpCode { get; }

    /// <summary>What the messages must keep to. The others don't reach <see cref="Handle"/>.</summary>
    MessageTerms Terms { get; }

    void Handle(IIncommingMessage message);
}
