using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online.Discovery;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Online.Hosting;

/// <summary>
/// Brings players together who start a game on the local network at the same moment. They can't have heard of each other's games
/// yet, so each opens one. A player who is still alone in the lobby then joins another of these games. All choose by the same
/// rule, so all choose the same game.
/// </summary>
internal sealed class SimultaneousHosts : Component
{
    // Seconds after which every game was heard, because each is announced once a second.
    private const float k_secondsToHear = 1.5f;

    private readonly KnownGames m_heard = new();

    /// <summary>The component that listens for the other games.</summary>
    public required KVONetworkDiscovery Discovery { get; init; }

    /// <summary>Whether the player would join a game.</summary>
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

    /// <summary>Takes note of games that were just announced on the local network.</summary>
    internal void Remember(List<MatchGame> games) => m_heard.Take(games);

    private IEnumerator<Wait?> ChangeOver()
    {
        while (true)
        {
            yield return Wait.Until(() => IsAloneInLobby && Others().Any());
            yield return Wait.Seconds(k_secondsToHear);
            // Changing the lobby while the player writes a name would lose the text, and the Enter key would then report the
            // player ready in the new lobby.
            yield return Wait.Until(static () => UIPlayNetworkLobbyPlayers.Instance is not { IsWritingName: true });
            if (!IsAloneInLobby)
                continue;
            var own = GameSettings.Instance!.currentMatchGame;
            var best = Others().Append(own).OrderByDescending(static game => game.CurrentSize)
                .ThenBy(static game => game.MatchID).First();
            if (best.MatchID == own.MatchID)
                continue;
            LobbyManager.Instance!.exitSvmLobby();
            LobbyManager.Instance.Join(best, null);
            yield break;
        }
    }

    private IEnumerable<MatchGame> Others() => m_heard.Present
        .Where(game => game.MatchID != GameSettings.Instance!.currentMatchGame.MatchID && Suits(game));
}
