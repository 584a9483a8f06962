/*
 * Counts down to the start of a game, one step per second, in a routine that StartAutomation hands
 * to SvTimer. Each step asks FindReasonToWait whether players are missing: if so, the countdown
 * begins anew, otherwise it shrinks until StartGame is called. StartAutomation has to be called
 * once the lobby is set up, since the constructor doesn't start the routine.
 */
using System.Globalization;

namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A lobby that starts its game automatically, some time after enough players have joined.</summary>
public class BaseLobbyAuto : BaseLobby
{
    public BaseLobbyAuto(int lobbyId, IEnumerable<LobbyTeam> teams, LobbiesModule module, LobbyConfig config)
        : base(lobbyId, teams, module, config)
    {
        // Runs after the base constructor and overwrites what the caller put in config, such as
        // the false that ThreeVsThreeQueue passes for EnableManualStart.
        config.EnableManualStart = true;
        config.PlayAgainEnabled = false;
        config.EnableGameMasters = false;
    }

    public float WaitSecondsAfterMinPlayersReached { get; set; } = 10;

    /// <summary>When all teams are full, the remaining time is reduced to this.</summary>
    public float WaitSecondsAfterFullTeams { get; set; } = 5;

    public void StartAutomation() => SvTimer.Instance.StartRoutine(StartTimer());

    private IEnumerator<Wait?> StartTimer()
    {
        var second = Wait.Seconds(1);
        var initialState = State;
        var timeToWait = WaitSecondsAfterMinPlayersReached;
        // The second condition keeps the routine alive if the lobby starts out in a state other
        // than Preparations.
        while (State == LobbyState.Preparations || State == initialState)
        {
            yield return second;
            // The lobby may have been destroyed during the second that just passed.
            if (IsDestroyed)
                yield break;
            if (FindReasonToWait() is { } reason)
            {
                timeToWait = WaitSecondsAfterMinPlayersReached;
                StatusText = reason;
                continue;
            }
            timeToWait--;
            // With the defaults, a lobby that fills up at 10 goes to 9, is cut to 5, and starts
            // five steps later.
            if (PlayerCount >= MaxPlayers)
                timeToWait = Math.Min(timeToWait, WaitSecondsAfterFullTeams);
            StatusText = $"Starting game in {timeToWait.ToString(CultureInfo.InvariantCulture)}";
            if (timeToWait > 0)
                continue;
            StartGame();
            yield break;
        }
    }

    private string? FindReasonToWait()
    {
        if (PlayerCount < MinPlayers)
            return $"Waiting for players: {MinPlayers - PlayerCount} more";
        return FindIncompleteTeam() is { } team ? $"Not enough players in team '{team.Name}'" : null;
    }
}
