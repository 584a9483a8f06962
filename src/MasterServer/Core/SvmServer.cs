namespace Ironvale.MasterServer.Core;

/// <summary>The requests of game servers and spawners, by subject.</summary>
public sealed class SvmServer(IClientSocket connection) : SvmBaseClient(connection)
{
}
