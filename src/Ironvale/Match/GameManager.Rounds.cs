using Ironvale.Combat.Items;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>The states of a match, which the server changes.</summary>
public sealed partial class GameManager
{
    // The seconds for which the results of a battle stay that are left by a button.
    private const float k_longestStay = 600;

    // The game time at which the running transition ends.
    private double m_transitionEnd;

    private double m_MatchStartTime;
    private double m_MatchEndTime;

    /// <summary>Seconds from a round's start until tanks may move.</summary>
    public float m_StartDelay { get; set; } = 3;

    /// <summary>Seconds from a round's end to the next one.</summary>
    public float m_EndDelay { get; set; } = 3;

    /// <summary>Seconds from the end of the last round until the match ends by itself. Meanwhile the results are shown.</summary>
    public int m_DelayToReturnLob { get; set; } = 15;

    public GameState state => m_state;

    /// <summary>The state that follows a <see cref="GameState.TimedTransition"/>.</summary>
    public GameState nextState => m_nextState;

    /// <summary>The present state or, during a transition, the next one.</summary>
    public GameState CurrentOrNextState => state == GameState.TimedTransition ? nextState : state;

    /// <summary>Whether the first round of this match has come so far that tanks may move.</summary>
    public bool iniRoundPlaying => m_IniRoundPlaying;

    public bool gameIsFinished => CurrentOrNextState is GameState.EndGame or GameState.PostGame;

    /// <summary>Seconds for which this device has taken part in the round, until the time is frozen.</summary>
    public float matchTime =>
        rulesProcessor is null ? 0 : (float)((IsTimeFrozen ? m_MatchEndTime : Clock.GameTime) - m_MatchStartTime);

    /// <summary>Whether this device knows that the match is decided. Nothing scores after that.</summary>
    public bool IsDecided => IsTimeFrozen || rulesProcessor is { MatchOver: true };

    private bool IsTimeFrozen => m_MatchEndTime > m_MatchStartTime;

    private uint MatchSeconds => (uint)MathF.Round(MathF.Max(matchTime, 0));

    private RulesProcessor Rules => rulesProcessor
        ?? throw new InvalidOperationException("The match has no rules: select a mode, or place rules in the scene.");

    /// <summary>On the server: plays the level again.</summary>
    public void HandlePlayAgain() => LeaveEndPanel(GameState.StartUp);

    /// <summary>On the server: continues a lost mission.</summary>
    public void HandleContinueGame() => LeaveEndPanel(GameState.Continue);

    /// <summary>On the server: ends the match.</summary>
    public void HandleEndGame()
    {
        if (isServer)
            SetTimedTransition(GameState.EndGame, 0);
    }

    /// <summary>On the server: ends the match because only one side has tanks left.</summary>
    public void HandleEveryoneBailed()
    {
        if (!isServer)
            return;
        CallUpdateMessage("[@#<null(Global.AllParticipantsDisconnect)>@#]");
        SetTimedTransition(GameState.EveryoneBailed, 3);
    }

    /// <summary>Freezes the match's time. Returns false if it was frozen already.</summary>
    public bool stopCountMatchTime()
    {
        if (IsTimeFrozen)
            return false;
        m_MatchEndTime = Clock.GameTime;
        return true;
    }

    /// <summary>Takes this device out of the match, by posting "EVT.GAME_END".</summary>
    public void ExiteGame(bool abandon) => TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_END, new ResultGameEnd
    {
        abandon = abandon,
        matchTime = MatchSeconds,
        winner = rulesProcessor?.winner,
        numPlayes = GameSettings.Instance?.currentMatchGame.CurrentSize ?? 0,
    });

    private void RestartMatchTime() => m_MatchStartTime = m_MatchEndTime = Clock.GameTime;

    private void LeaveEndPanel(GameState next)
    {
        if (!isServer)
            return;
        // Coins that have arrived after the end of the level don't count for its next play.
        PlayerDataManager.Instance?.CommitRound();
        WindowsManager.Instance?.HidenUI(false);
        SetTimedTransition(next, 0);
    }

    private void SetTimedTransition(GameState next, float seconds)
    {
        m_nextState.Value = next;
        m_transitionEnd = Clock.GameTime + seconds;
        m_state.Value = GameState.TimedTransition;
    }

    /// <summary>
    /// Advances the state, in every frame on the server. If a step throws, the state stays and the step is tried again in the
    /// next frame.
    /// </summary>
    private void AdvanceState()
    {
        switch (state)
        {
            case GameState.TimedTransition when Clock.GameTime >= m_transitionEnd - 1e-6:
                m_state.Value = m_nextState;
                break;
            case GameState.StartUp when AllManagensReady():
                LeaveLatePlayersOut();
                Rules.MatchStart();
                m_state.Value = GameState.Preplay;
                ClearManagensReady();
                break;
            case GameState.Preplay when Rules.canStartGame:
                RoundStarting();
                break;
            case GameState.Continue:
                Rules.Continue();
                CrateSpawner.Instance?.ActivateSpawner();
                HUDPanel.RoundStartingFade(m_StartDelay);
                SetTimedTransition(GameState.Preround, m_StartDelay);
                break;
            case GameState.Preround:
                RoundPlaying();
                m_state.Value = GameState.Playing;
                break;
            case GameState.Playing when Rules.IsEndOfRound():
                m_state.Value = GameState.RoundEnd;
                break;
            case GameState.RoundEnd:
                RoundEnding();
                break;
            case GameState.EndGame:
                stopCountMatchTime();
                Rules.MatchEnd();
                m_state.Value = GameState.PostGame;
                ExiteGame(abandon: false);
                break;
            case GameState.EveryoneBailed:
                m_state.Value = GameState.Inactive;
                ExiteGame(abandon: false);
                break;
        }
    }

    private void RoundStarting()
    {
        Rules.StartRound();
        m_RoundNumber.Value++;
        CallUpdateMessage(Rules.GetRoundMessage());
        CallRoundStarting();
        CrateSpawner.Instance?.ActivateSpawner();
        SetTimedTransition(GameState.Preround, m_StartDelay);
    }

    private void RoundPlaying()
    {
        m_IniRoundPlaying.Value = true;
        Rules.RoundPlaying();
        m_SceneAi.ResetAI();
        m_SceneAi.EnableAiBehaviors();
        CallRoundPlaying();
    }

    private void RoundEnding()
    {
        CrateSpawner.Instance?.DeactivateSpawner();
        Rules.HandleRoundEnd();
        CallRoundEnding();
        m_SceneAi.DisableAiBehaviors();
        Rules.RegenerateHUDScoreList();
        if (!Rules.MatchOver)
        {
            CallUpdateMessage(Rules.GetRoundEndText());
            SetTimedTransition(GameState.Preplay, m_EndDelay);
            return;
        }
        Log.Info($"The match is decided after {MatchSeconds} s");
        if (IsMultiPlayerMode)
            CallUpdateMessage(Rules.GetGameEndText());
        // Nobody waits for the end of a battle that a player has started alone on the main menu.
        SetTimedTransition(
            GameState.EndGame, LobbyManager.Instance is { IsMainMenusBattle: true } ? k_longestStay : m_DelayToReturnLob);
    }

    private static void EnableMovements()
    {
        foreach (var tank in s_Tanks)
            tank.EnableMoviment();
    }

    private static void DisableMovements()
    {
        foreach (var tank in s_Tanks)
            tank.DisableMoviment();
    }
}
