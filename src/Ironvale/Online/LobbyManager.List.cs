using System.Globalization;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Online;

/// <summary>
/// Lists the games that the player can join: first those on the local network, then those on the internet, which the master
/// server lists.
/// </summary>
public sealed partial class LobbyManager
{
    /// <summary>Raised with the games that were just heard on the local network.</summary>
    public event Action<List<MatchGame>>? OnDiscoveryChange;

    /// <summary>Gets the list of games once.</summary>
    public void ListMatches(Action<List<MatchGame>> callback) => ListMatches("", callback);

    /// <param name="filter">A part of the name; empty for all games whose names aren't ids.</param>
    /// <param name="callback">Called once with the list.</param>
    public void ListMatches(string filter, Action<List<MatchGame>> callback)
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

    /// <summary>Announces this device's game on the local network.</summary>
    public void StartDiscoveryServer(MatchGame match)
    {
        m_NetworkDiscovery?.broadcastData = match.SerializeB64();
        m_NetworkDiscovery?.goodbyeData = (match with { CurrentSize = 0 }).SerializeB64();
        StartDiscovery(isServer: true);
    }

    public void StopDiscoveryServer() => m_NetworkDiscovery?.SayGoodbye();

    public void UpdateServerDiscovery(MatchGame match)
    {
        if (m_NetworkDiscovery is { running: true, isServer: true })
            StartDiscoveryServer(match);
    }

    /// <summary>
    /// Puts the map on which the game is played or will be played into the game's description. A host also announces the change.
    /// </summary>
    internal void TellOfMap(string scene)
    {
        var settings = GameSettings.Instance!;
        // Every member of a lobby can write any text as its map.
        if (settings.currentMatchGame.Scene == scene || settings.multiPlayerMapList.FindByScene(scene) is null)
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
        return [.. heard.Concat(listed.Where(game => ShowThisMetch(filter, game.Name)).Select(Describe).OfType<MatchGame>())];
    }

    /// <summary>
    /// Whether to list a game. A game whose name is an id, such as one for invited friends, is listed only if the filter matches
    /// the id.
    /// </summary>
    private static bool ShowThisMetch(string filter, string name) =>
        filter.Length == 0 ? !StringsUtils.IsGuid(name) : name.Contains(filter, StringComparison.Ordinal);

    /// <summary>
    /// Describes a game that the master server lists. Returns null if nobody could play it here: anyone can open lobbies without
    /// a valid description.
    /// </summary>
    private static MatchGame? Describe(GameInfoPacket game)
    {
        if (MatchGame.Find(game.Properties) is not { } match)
            return null;
        if (NetworkUtil.ParseHostPort(game.Address) is [var address, var port])
        {
            match.NetworkAddress = address;
            match.Port = int.TryParse(port, CultureInfo.InvariantCulture, out var number) ? number : 0;
        }
        match._networkId = unchecked((ulong)game.Id);
        match.CurrentSize = game.OnlinePlayers;
        match.IsPrivate = game.IsPasswordProtected;
        match.tag = (byte)game.Type;
        // A game on the local network is never in a master server's list. A description that says so would lead the player to any
        // server that its writer names.
        return match is { IsPlayable: true, Intranet: false } ? match : null;
    }
}
