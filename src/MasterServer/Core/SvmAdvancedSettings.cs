namespace Ironvale.MasterServer.Core;

/// <summary>What the framework is made of; an application that wants other parts sets them before the first use.</summary>
public sealed class SvmAdvancedSettings
{
    public Func<IClientSocket> ClientSocketFactory { get; set; } = static () => new ClientSocketWsWisp();

    public Func<IServerSocket> ServerSocketFactory { get; set; } = static () => new ServerSocketWsWisp();

    public IMessageFactory MessageFactory { get; } = new MessageFactory();

    public SvmLogController Logging { get; } = new();
}
