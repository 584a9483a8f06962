using Ironvale.Match;

namespace Ironvale.Online;

/// <summary>
/// Looks for open games while a menu is shown that lists them or leads the player to one of them: on the local network and, if the
/// menu wants that, in the master server's list.
/// </summary>
public sealed class OpenGames(bool asksMaster)
{
    // Right after a match the network may still be busy with ending it.
    private const float k_pause = 0.2f;

    private readonly KnownGames m_known = new();
    private bool m_isLooking;

    /// <summary>Raised when games may have come, changed or gone.</summary>
    public event Action? Changed;

    public IEnumerable<MatchGame> All => m_known.All;

    /// <summary>A routine that looks for games until <see cref="Stop"/> is called or it ends together with its menu.</summary>
    public IEnumerator<Wait?> Look()
    {
        m_known.Clear();
        m_isLooking = true;
        yield return Wait.Seconds(k_pause);
        if (LobbyManager.Instance is not { } lobbies)
            yield break;
        lobbies.OnDiscoveryChange -= Take;
        lobbies.OnDiscoveryChange += Take;
        lobbies.StartDiscoveryCliente();
        while (true)
        {
            Ask();
            if (m_known.Forget())
                Changed?.Invoke();
            yield return Wait.Seconds(GameConsts.k_autoRefreshTime);
        }
    }

    public void Stop()
    {
        m_isLooking = false;
        if (LobbyManager.Instance is not { } lobbies)
            return;
        lobbies.StopDiscoveryClient();
        lobbies.OnDiscoveryChange -= Take;
    }

    /// <summary>Asks the master server for its list now, if the menu shows that too.</summary>
    public void Ask()
    {
        if (asksMaster)
            LobbyManager.Instance?.ListMatches(games => Take(games.FindAll(static game => !game.Intranet)));
    }

    /// <summary>Joins the first game that suits. Returns false if there is none.</summary>
    public bool Join(Predicate<MatchGame> suits)
    {
        foreach (var game in m_known.Present)
        {
            if (!suits(game))
                continue;
            LobbyManager.Instance!.Join(game, null);
            return true;
        }
        return false;
    }

    /// <summary>Takes over games that were just reported. An answer may still come when the menu has closed.</summary>
    public void Take(List<MatchGame> games)
    {
        if (!m_isLooking)
            return;
        m_known.Take(games);
        Changed?.Invoke();
    }
}
