namespace Ironvale.MasterServer.Core;

/// <summary>The parts that the framework uses. To replace them, set them before the framework is first used.</summary>
public sealed class SvmAdvancedSettings
{
    public Func<IClientSocket> ClientSocketFactory { get; set; } = static () => new ClientSocketWsWisp();

    public Func<IServerSocket> ServerSocketFactory { get; set; } = static () => new ServerSocketWsWisp();

    public IMessageFactory MessageFactory { get; } = new MessageFactory();

    public SvmLogController Logging { get; } = new();
}
