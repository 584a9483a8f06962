using System.Net;

namespace Ironvale.MasterServer.Core;

/// <summary>
/// Parts of the master-server framework. To use other kinds of sockets, set the factories before the first socket is created.
/// </summary>
public sealed class SvmAdvancedSettings
{
    public Func<IClientSocket> ClientSocketFactory { get; set; } = static () => new ClientSocketWsWisp();

    public Func<IServerSocket> ServerSocketFactory { get; set; } = static () => new ServerSocketWsWisp();

    /// <summary>
    /// The addresses of the proxies that pass clients on to this server. Only they are believed when they tell a client's
    /// address.
    /// </summary>
    public HashSet<IPAddress> Proxies { get; } = [];

    public IMessageFactory MessageFactory { get; } = new MessageFactory();

    public SvmLogController Logging { get; } = new();
}
