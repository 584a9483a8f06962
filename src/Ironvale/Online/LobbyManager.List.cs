using System.Globalization;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Online;

/// <summary>The games that can be joined: those heard on the local network, then those of the master.</summary>
public sealed partial class LobbyManager
{
    /// <summary>Games that were just heard on the local network.</summary>
    public event Action<List<MatchGame>>? OnDiscoveryChange;

    /// <summary>Lists the games once.</summary>
    public void ListMatches(int eloTarget, Action<List<MatchGame>> callback) => ListMatches(eloTarget, "", callback);

    /// <param name="eloTarget">Of no effect.</param>
    /// <param name="filter">Part of the name; empty for all games that players have named.</param>
    /// <param name="callback">Gets the list, once.</param>
    public void ListMatches(int eloTarget, string filter, Action<List<MatchGame>> callback)
    {
        if (NetworkUtil.hasConnection() && Svm.Connection.IsConnected)
            Svm.Client.Matchmaker.FindGames(games => callback(Combine(games, filter)));
        else
            callback(Combine([], filter));
    }

    public void StartDiscoveryCliente() => StartDiscovery(isServer: false);

    public void StopDiscoveryClient()
    {
        if (m_NetworkDiscovery is { running: true, isClient: true })
            m_NetworkDiscovery.StopBroadcast();
    }

    /// <summary>Tells the local network of a game on this device.</summary>
    public void StartDiscoveryServer(MatchGame match)
    {
        m_NetworkDiscovery?.broadcastData = match.SerializeB64();
        StartDiscovery(isServer: true);
    }

    public void StopDiscoveryServer()
    {
        if (m_NetworkDiscovery is { running: true, isServer: true })
            m_NetworkDiscovery.StopBroadcast();
    }

    public void UpdateServerDiscovery(MatchGame match)
    {
        if (m_NetworkDiscovery is { running: true, isServer: true })
            StartDiscoveryServer(match);
    }

    /// <summary>Lets others read on which map the game is, or will be, played.</summary>
    internal void TellOfMap(string scene)
    {
        var settings = GameSettings.Instance!;
        if (settings.currentMatchGame.Scene == scene)
            return;
        settings.updateMathGame(settings.currentMatchGame with { Scene = scene });
        UpdateServerDiscovery(settings.currentMatchGame);
    }

    private void StartDiscovery(bool isServer)
    {
        if (m_NetworkDiscovery is not { } discovery)
            return;
        discovery.isServer = isServer;
        discovery.isClient = !isServer;
        discovery.Initialize();
    }

    private void OnReceiverBoardcast(List<MatchGame> games) => OnDiscoveryChange?.Invoke(games);

    private List<MatchGame> Combine(List<GameInfoPacket> listed, string filter)
    {
        var heard = m_NetworkDiscovery?.broadcastsReceived.Values
            .Where(static game => Clock.RealTime - game.time < GameConsts.k_TimeToDiscardBroadcast)
            .Select(static game => game.matchGame)
            .Where(game => ShowThisMetch(filter, game.Name)) ?? [];
        return [.. heard.Concat(listed.Where(game => ShowThisMetch(filter, game.Name)).Select(Describe))];
    }

    /// <summary>Games without a name of their own are named by an id, and appear only when a filter matches it.</summary>
    private static bool ShowThisMetch(string filter, string name) =>
        filter.Length == 0 ? !StringsUtils.IsGuid(name) : name.Contains(filter, StringComparison.Ordinal);

    private static MatchGame Describe(GameInfoPacket game)
    {
        var match = MatchGame.Find(game.Properties) ?? MatchGame.Create() with { Name = game.Name };
        if (NetworkUtil.ParseHostPort(game.Address) is [var address, var port])
        {
            match.NetworkAddress = address;
            match.Port = int.TryParse(port, CultureInfo.InvariantCulture, out var number) ? number : 0;
        }
        // The description is as old as the game.
        match.Scene = game.Properties?.GetValueOrDefault(SvmDictKeys.SceneName) ?? match.Scene;
        match._networkId = unchecked((ulong)game.Id);
        match.CurrentSize = game.OnlinePlayers;
        match.IsPrivate = game.IsPasswordProtected;
        match.tag = (byte)game.Type;
        return match;
    }
}
