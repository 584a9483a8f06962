/*
 * Counts the seconds while the game server starts. The state StartingGameServer notes the time and
 * subscribes to the ticks, each of which shows the count again; the end of the attempt
 * unsubscribes and closes the countdown.
 */
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

// The way from the lobby into the match.
public sealed partial class UIPlayNetworkLobbyPlayers
{
    /// <summary>
    /// The game time at which the count began. The count goes up in whole seconds: after 2.9
    /// seconds it shows 2.
    /// </summary>
    private double m_CurrentPrematchCountdown;

    private void onChangeLobbyState(object? state)
    {
        EnableMaps(state is LobbyState.Preparations);
        if (state is not LobbyState.StartingGameServer)
            return;
        m_CurrentPrematchCountdown = Clock.GameTime;
        // Removed first, so that a repeated state can't subscribe the handler twice.
        KvQueueRunner.OnTick -= onTick;
        KvQueueRunner.OnTick += onTick;
        ShowCount();
    }

    private void onTick(long tick) => ShowCount();

    private void ShowCount() => WindowsManager.Instance?.ShowCount(
        (int)(Clock.GameTime - m_CurrentPrematchCountdown), Strings.GetValue("WaitPanel.tx_msg"), autoClose: false);

    private void onTryStartGameEnd(object? result)
    {
        KvQueueRunner.OnTick -= onTick;
        WindowsManager.Instance?.CloseCountdown(pressBack: false);
        // Goes on only for a ResultStartGame without success; a success, null or another type ends
        // here.
        if (result is not ResultStartGame { success: false } failure)
            return;
        WindowsManager.Instance?.DisplayErroMessage(failure.errorMsg);
        Lobby?.SetUserReady(false);
    }
}
