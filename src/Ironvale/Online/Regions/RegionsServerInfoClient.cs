using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Online.Matchmaking;

namespace Ironvale.Online.Regions;

/// <summary>Asks the master server for its regions and running games.</summary>
public sealed class RegionsServerInfoClient(IClientSocket connection) : GameRequests(connection)
{
    /// <summary>Called with the answer or the error; the other one is null.</summary>
    public delegate void InfoCallback<in T>(T? info, string? error);

    /// <summary>The last answer; null before the first.</summary>
    public RegionsServerInfoPacket? RegionsServerInfo { get; private set; }

    /// <summary>The last answer; null before the first.</summary>
    public MasterServerInfoPacket? MasterServerInfo { get; private set; }

    public void GetRegionsInfo(InfoCallback<RegionsServerInfoPacket> callback) =>
        Get(CustomOpCodes.GetSpawnDetails, new RegionsServerInfoPacket(), callback, info => RegionsServerInfo = info);

    public void GetServerInfo(InfoCallback<MasterServerInfoPacket> callback) =>
        Get(CustomOpCodes.GetMasterDetails, new MasterServerInfoPacket(), callback, info => MasterServerInfo = info);

    private void Get<T>(short opCode, T packet, InfoCallback<T> callback, Action<T> keep) where T : class, ISerializablePacket =>
        Ask(opCode, [], (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(
                    null, status == ResponseStatus.NotConnected ? Refusals.NotConnected : response.AsString(Refusals.NoReason));
                return;
            }
            keep(response.Deserialize(packet));
            callback(packet, null);
        });
}
