using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online.Discovery;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Online.Hosting;

/// <summary>
/// Friends who press Play at the same moment can't have heard of each other yet, so each opens a game. Whoever is still alone in
/// his then goes over to another one: all to the same, since all choose by the same rule.
/// </summary>
internal sealed class GivesWay : Component
{
    // Every game is told of once a second, so by then all have been heard.
    private const float k_secondsToHear = 1.5f;

    // Two of them may run on one machine, so their addresses don't tell them apart.
    private readonly Dictionary<Guid, KVONetworkBroadcastResult> m_heard = [];

    /// <summary>Hears the other games.</summary>
    [NotAuthored]
    public required KVONetworkDiscovery Discovery { get; init; }

    /// <summary>Whether the player would have joined that game.</summary>
    [NotAuthored]
    public required Predicate<MatchGame> Suits { get; init; }

    private static bool IsAloneInLobby => LobbyManager.Instance is { numPlayers: 1, lobbyState: LobbyState.Preparations }
        && WindowsManager.Instance is { } windows && windows.currentPanel == windows.playNetworkLobbyPlayerPanel;

    protected override void OnFirstFrame()
    {
        Object.Add(Discovery);
        Discovery.OnReceiverBoardcast += Remember;
        Discovery.Initialize();
        StartRoutine(ChangeOver());
    }

    /// <summary>What is told of games on the local network just now.</summary>
    internal void Remember(List<MatchGame> games)
    {
        foreach (var game in games)
            m_heard[game.MatchID] = new KVONetworkBroadcastResult(Clock.RealTime, game);
    }

    private IEnumerator<Wait?> ChangeOver()
    {
        while (true)
        {
            yield return Wait.Until(() => IsAloneInLobby && Others().Any());
            yield return Wait.Seconds(k_secondsToHear);
            // In the other lobby his letters would be lost, and Enter would make him ready.
            yield return Wait.Until(static () => UIPlayNetworkLobbyPlayers.Instance is not { IsWritingName: true });
            if (!IsAloneInLobby)
                continue;
            var own = GameSettings.Instance!.currentMatchGame;
            var best = Others().Append(own).OrderByDescending(static game => game.CurrentSize)
                .ThenBy(static game => game.MatchID).First();
            if (best.MatchID == own.MatchID)
                continue;
            LobbyManager.Instance!.exitSvmLobby();
            LobbyManager.Instance.Join(best, "", 0, null);
            yield break;
        }
    }

    private IEnumerable<MatchGame> Others() => m_heard.Values
        .Where(static game => Clock.RealTime - game.time < k_secondsToHear * 2)
        .Select(static game => game.matchGame)
        .Where(game => game.MatchID != GameSettings.Instance!.currentMatchGame.MatchID && Suits(game));
}
