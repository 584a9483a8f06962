using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.Net;
using Ironvale.Online.Regions;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// The facts that the master server needs before a match: the player's properties and the regions near the player in which game
/// servers can run.
/// </summary>
public sealed partial class LobbyManager
{
    private const float k_PingPeriod = 5;

    private Routine? m_waitStartRateRegions;
    private bool m_ratesRegions;
    private Dictionary<string, string> m_lastPlayerProfile = [];

    // While this device hosts a game on the local network, it is connected to its own master server, whose regions don't matter.
    private bool CanRateRegions => Svm.Connection.IsConnected && m_RegionsServerInfoClient is not null && !IsHosting;

    /// <summary>Sends what the player has chosen for the next match, such as the vehicle, to the master server.</summary>
    public void SetMyRoundProperts(Dictionary<string, string> properts, ResponseCallback? callback)
    {
        MakeClients();
        m_lastPlayerProfile = properts;
        m_PlayerProfilesClient!.SetMyRoundProperts(properts, callback);
    }

    /// <summary>
    /// Starts to measure how fast the machines in the master server's regions answer, as soon as this device is connected to the
    /// master server.
    /// </summary>
    public void startRateRegions()
    {
        m_ratesRegions = true;
        m_waitStartRateRegions?.Stop();
        if (CanRateRegions)
            m_RegionsServerInfoClient!.GetRegionsInfo(callBackGetServerInfor);
        else
            m_waitStartRateRegions = StartRoutine(CoroutineUtil.CoExecuteAction(
                Wait.Until(() => CanRateRegions), startRateRegions));
    }

    public void stopRateRegions()
    {
        m_ratesRegions = false;
        m_waitStartRateRegions?.Stop();
        NetworkUtil.PingTest.stopEcho();
    }

    /// <summary>The regions for this player's matches, the best one first, separated by semicolons.</summary>
    public string getNearRegion()
    {
        var names = new List<string>();
        var known = m_RegionsServerInfoClient?.RegionsServerInfo?.entries ?? [];
        foreach (var ping in NetworkUtil.PingTest.s_pingResults.Values
            .Where(static ping => ping.time <= GameConsts.k_minPing)
            .OrderBy(static ping => ping.time))
        {
            var near = known.Find(region => region.Ip == ping.ip);
            if (near.Region is not null && !names.Contains(near.Region))
                names.Add(near.Region);
        }
        if (GeoCountry.geoData is { } place)
        {
            var own = known.Find(region => region.continentCode == place.continentCode);
            if (!string.IsNullOrEmpty(own.Region) && !names.Contains(own.Region))
                names.Insert(0, own.Region);
        }
        if (names.Count == 0 && known.Count > 0)
            names.Add(known[0].Region);
        names.Add(GameConsts.k_InternationalRegion);
        return string.Join(';', names);
    }

    private void callBackGetServerInfor(RegionsServerInfoPacket? info, string? error)
    {
        if (info is null)
            return;
        if (CheckVersion.IsTooOld(info))
            TimeEventManager.PostNotification(GameConsts.k_EVENT_NEW_VERSION_REQUIRED);
        // The player may have left the menu before the master server answered.
        if (!m_ratesRegions)
            return;
        NetworkUtil.PingTest.echo(k_PingPeriod, [.. info.entries.Select(static region => region.Ip)
            .Where(static ip => ip.Length > 0)]);
    }

    private bool AsksForUpdate() => CheckVersion.AsksForUpdate(m_RegionsServerInfoClient?.RegionsServerInfo);
}
