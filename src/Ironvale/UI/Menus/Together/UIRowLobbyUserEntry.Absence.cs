using Ironvale.Engine.UI;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Online;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

// Tells the other members whether a player who isn't ready is in the garage, in the repair dialog or in the lobby. The garage
// stops the countdown that makes the player ready. While the countdown is stopped or over and another member is ready, a time
// limit runs, after which the player is made ready.
public sealed partial class UIRowLobbyUserEntry
{
    private const float k_secondsForFriends = 45;
    private const float k_secondsOfLastCall = 10;
    private const float k_callSeconds = 5;

    private float m_timeForFriends = k_secondsForFriends;

    private static bool IsFriendReady => LobbyManager.Instance is { lobbyState: LobbyState.Preparations } lobby
        && lobby.users.Values.Any(static member => member is { isLocalPlayer: false, readyToBegin: true });

    private bool IsCountOver => m_PauseCount || m_waitsForPress || m_timeAutoJoin < 0;

    protected override void OnWhereabouts(string place)
    {
        base.OnWhereabouts(place);
        m_whatKeepsHim?.Phrase = Phrase.Of(place switch
        {
            "garage" => "LobbyPanel.garage",
            "repair" => "LobbyPanel.repair",
            _ => "LobbyPanel.choosing",
        });
    }

    private void MindThoseWhoWait()
    {
        var windows = WindowsManager.Instance!;
        TellWhereabouts(m_PauseCount ? "garage" : windows.currentPanel == windows.m_ReapirPanel ? "repair" : "");
        if (readyToBegin || m_bbJoin!.IsOn || !IsCountOver || !IsFriendReady)
        {
            m_timeForFriends = k_secondsForFriends;
            return;
        }
        if (m_timeForFriends == k_secondsForFriends)
            Call();
        var before = m_timeForFriends;
        m_timeForFriends -= Clock.FrameTime;
        if (before > k_secondsOfLastCall && m_timeForFriends <= k_secondsOfLastCall)
            Call();
        if (m_timeForFriends <= 0)
            ComeAlong();
    }

    private void Call() => WindowsManager.Toast(
        Strings.GetValue("LobbyPanel.hurry", (int)MathF.Round(m_timeForFriends)), k_callSeconds);

    /// <summary>
    /// Makes the player ready when the time limit is over. If the chosen vehicle is too worn, the least worn one is used. If that
    /// is too worn too, the player can repair it during the match.
    /// </summary>
    private void ComeAlong()
    {
        // Changes made in the garage take effect when it is closed.
        WindowsManager.Instance!.CloseAllWindowsTo(WindowsManager.Instance.playNetworkLobbyPlayerPanel);
        if (!m_CamPlayWithDurability)
            ChooseVehicle(Player.GetUnlockedTanks().MaxBy(static tank => Player.SelectedDurabilit(tank.tankID))!.tankID);
        m_CamPlayWithDurability = true;
        m_bbJoin!.IsOn = true;
    }
}
