using Ironvale.Combat.Control;
using Ironvale.Combat.Vehicles;
using Ironvale.Match.Rules;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>What the server and the clients do when a round starts, is played and ends.</summary>
public sealed partial class GameManager
{
    // The most bytes of a message that covers the battlefield: the result of a match with the names of all players.
    private const int k_LongestMessage = 4000;

    private readonly Action CallRoundStarting;
    private readonly Action CallRoundPlaying;
    private readonly Action CallRoundEnding;
    private readonly Action<string> CallUpdateMessage;

    // Whether the round has ended on this device. It ends once, whatever the server says.
    private bool m_hasRoundEnded;

    /// <summary>The match's camera.</summary>
    public CameraControl? m_CameraControl { get; set; }

    /// <summary>
    /// Places the camera, starts the match's time anew, and shows the radar and the arrows that point to tanks and goals outside
    /// the screen.
    /// </summary>
    public void JoinPreGame()
    {
        m_CameraControl?.SetStartPositionAndSize();
        RestartMatchTime();
        HUDPanel.ShowIndicatores();
    }

    /// <summary>Brings a client that has joined late into the running round.</summary>
    private void syncronizeNewClientPlayer()
    {
        if (CurrentOrNextState is GameState.Preround or GameState.Playing)
            RpcRoundStarting();
        if (CurrentOrNextState == GameState.Playing)
            RpcRoundPlaying();
        // Starting the round has enabled all tanks, including the destroyed ones.
        foreach (var tank in s_Tanks)
        {
            if (!tank.IsAlive)
                tank.Disable();
        }
    }

    private void RpcRoundStarting()
    {
        Rules.StartRound();
        InternalRpcRoundStarting();
        AudioManager.Instance?.ResumeInGameSounds();
        HUDPanel.HideMines();
        HUDPanel.RoundStartingFade(m_StartDelay);
    }

    /// <summary>Prepares all tanks for a round, on the server and on each client.</summary>
    private void InternalRpcRoundStarting()
    {
        m_hasRoundEnded = false;
        RestartMatchTime();
        if (GameLoop.IsWatched)
            SetupDustTrails();
        foreach (var tank in s_Tanks)
        {
            tank.Reset(null);
            tank.Enable(canMove: false);
        }
        m_CameraControl?.SetStartPositionAndSize();
    }

    private void SetupDustTrails()
    {
        foreach (var one in s_Vehicles)
        {
            if (one.ActiveInTree && one.Get<LandVehicle>() is { m_refRightDustTrail: null } vehicle)
                vehicle.SetupDustTrail(dustTerrain);
        }
    }

    private void RpcRoundPlaying()
    {
        foreach (var tank in s_Tanks)
        {
            if (tank.m_PlayerIdentity is { IsLocalPlayer: true })
                tank.m_PlayMove?.applyUpgrades(true);
        }
        EnableMovements();
        m_hasRoundEnded = false;
        AudioManager.Instance?.ResumeInGameSounds();
        HUDPanel.ShowIndicatores();
        HUDPanel.ShowMessager("");
        // The server sends the new state soon; until then the client assumes it.
        if (!isServer)
            m_state.SetQuietly(GameState.Playing);
    }

    private void RpcRoundEnding()
    {
        if (m_hasRoundEnded)
            return;
        m_hasRoundEnded = true;
        AudioManager.Instance?.StopInGameSounds();
        DisableMovements();
        WindowsManager.Instance?.CloseAllWindowsToHUD();
        HUDPanel.HideIndicatores();
        TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_ROUND_END, ResultOf(LeadingTank));
        switch (GameSettings.Instance?.gameType)
        {
            case NetworkGameType.Tutorial:
                HUDPanel.ShowMessager(Rules.GetGameEndText());
                break;
            case NetworkGameType.Singleplayer:
                (Rules as SinglePlayerRulesProcessor)?.Settle();
                WindowsManager.Instance?.ShowSinglePlayerLevelEndPanel(m_EndDelay * 0.3f);
                break;
        }
        HUDPanel.RoundEndingFade(m_EndDelay, SendGameManagerReady);
    }

    private void RpcUpdateMessage(string message) => HUDPanel.ShowMessager(Strings.buildMsg(message));
}
