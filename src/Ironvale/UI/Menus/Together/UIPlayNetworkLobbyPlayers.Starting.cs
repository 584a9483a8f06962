using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

// Leads from the lobby into the match.
public sealed partial class UIPlayNetworkLobbyPlayers
{
    private double m_CurrentPrematchCountdown;

    // Whether the player has joined the running match since the panel was opened.
    private bool m_joinPreGame;

    private void onChangeLobbyState(object? state)
    {
        EnableMaps(state is LobbyState.Preparations);
        if (state is not LobbyState.StartingGameServer)
            return;
        m_CurrentPrematchCountdown = Clock.GameTime;
        KvQueueRunner.OnTick -= onTick;
        KvQueueRunner.OnTick += onTick;
        ShowCount();
    }

    /// <summary>Shows the running match to a player who has joined it late and is ready now.</summary>
    private void JoinRunningMatch()
    {
        if (m_joinPreGame || GameManager.Instance is not { iniRoundPlaying: true, IsDecided: false } match
            || Scenes.ActiveName == LobbyManager.lobbyScene || Lobby is not { AllLocalPlayerReady: true })
            return;
        m_joinPreGame = true;
        match.JoinPreGame();
    }

    private void onTick(long tick) => ShowCount();

    private void ShowCount() => WindowsManager.Instance?.ShowCount(
        (int)(Clock.GameTime - m_CurrentPrematchCountdown), Strings.GetValue("WaitPanel.tx_msg"), autoClose: false);

    private void onTryStartGameEnd(object? result)
    {
        KvQueueRunner.OnTick -= onTick;
        WindowsManager.Instance?.CloseCountdown(pressBack: false);
        if (result is not ResultStartGame { success: false } failure)
            return;
        WindowsManager.Instance?.DisplayErroMessage(failure.errorMsg);
        Lobby?.SetUserReady(false);
        OwnRow?.StopCount();
    }
}
