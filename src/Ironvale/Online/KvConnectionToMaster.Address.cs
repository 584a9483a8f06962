using System.Net;
using System.Net.Sockets;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Online;

/// <summary>
/// Finds the address of the default master server: the one from the command line, or else that of the name in the remote
/// settings. Without either there is no default master server, and no connection to it is tried.
/// </summary>
public sealed partial class KvConnectionToMaster
{
    private string m_lastDnsServer = "";
    private bool m_dnsInProgress;

    private static int DefaultPort =>
        Svm.Args.IsProvided(Svm.Args.Names.MasterPort) ? Svm.Args.MasterPort : KvRemoteSettings.MasterServerPort;

    private bool IsAddressFromCmd => ReadMasterServerAddressFromCmd && Svm.Args.MasterIp is not null;

    private void TakeAddressFromCmd()
    {
        if (!IsAddressFromCmd)
            return;
        m_server = Svm.Args.MasterIp;
        m_lastDnsServer = m_server!;
        m_ServerPort = DefaultPort;
    }

    private void GetMastServer()
    {
        var name = KvRemoteSettings.MasterServerDns;
        m_lastDnsServer = name;
        m_ServerPort = DefaultPort;
        if (NetworkUtil.isIP(name) || ClientSocketWsWisp.IsUrl(name))
        {
            m_server = name;
            return;
        }
        if (m_dnsInProgress || name.Length == 0)
            return;
        m_dnsInProgress = true;
        Logger.Debug($"GetMasteServer {name}:{m_ServerPort}");
        Dns.GetHostAddressesAsync(name).ContinueWith(
            lookup => KvQueueRunner.RunOnGameThread(() => TakeAddress(name, lookup)), TaskScheduler.Default);
    }

    private void TakeAddress(string name, Task<IPAddress[]> lookup)
    {
        m_dnsInProgress = false;
        if (!lookup.IsCompletedSuccessfully)
        {
            var code = (lookup.Exception?.InnerException as SocketException)?.SocketErrorCode;
            Logger.Error($"DNS resolution failed: {code}");
            return;
        }
        var found = Array.FindLast(lookup.Result, static address => address.AddressFamily == AddressFamily.InterNetwork)
            ?? Array.FindLast(lookup.Result, static address => address.AddressFamily == AddressFamily.InterNetworkV6);
        if (found is null)
            Logger.Error($"DNS lookup failed for:{name}");
        // The connection may have been switched to another master server meanwhile.
        if (name != m_lastDnsServer)
            return;
        m_server = found?.ToString();
        Logger.Debug($"GetMasteServer DNS {name} Result {m_server}");
    }

    /// <summary>
    /// Connects again if the remote settings name another default master server. An address from the command line stays.
    /// </summary>
    private void remoteConifgChange(object? nothing)
    {
        if (IsMasterDefaultConnecton && !IsAddressFromCmd && KvRemoteSettings.MasterServerDns != m_lastDnsServer)
            changeConnectionTo(null);
    }
}
