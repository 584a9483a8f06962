namespace Ironvale.MasterServer.Core;

/// <summary>
/// Parts of the master-server framework. To use other kinds of sockets, set the factories before the first socket is created.
/// </summary>
public sealed class SvmAdvancedSettings
{
    public Func<IClientSocket> ClientSocketFactory { get; set; } = static () => new ClientSocketWsWisp();

    public Func<IServerSocket> ServerSocketFactory { get; set; } = static () => new ServerSocketWsWisp();

    public IMessageFactory MessageFactory { get; } = new MessageFactory();

    public SvmLogController Logging { get; } = new();
}
