using Ironvale.Engine.Multiplayer;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>
/// Removes players of this device from an online match when they do nothing for too long. They are warned first.
/// </summary>
internal sealed class IdleWatch(GameManager match)
{
    private bool m_showAlertInativ;
    private double m_timeShowAlertInativ;
    private string m_warning = "";
    private bool m_isSentAway;
    private double m_lastAlone;

    /// <summary>
    /// Whether players may do nothing. A player who hosts the match may, because the match would end for all without the host. So
    /// may a player who is alone with bots, with no other player in the match or in its lobby.
    /// </summary>
    private static bool MayRest => NetServer.HasLocalClient
        || (NetWorkRulesProcessor.humanPlayes < 2 && LobbyManager.Instance is not { numPlayers: > 1 });

    /// <summary>Checks the players of this device. Called in every frame on a client.</summary>
    public void Check()
    {
        if (MayRest)
            m_lastAlone = Clock.GameTime;
        var longest = Math.Min(LongestRest(), Clock.GameTime - m_lastAlone);
        if (longest > GameConsts.k_MaxInativeTime)
        {
            // Leaving the match takes some frames, but may be started only once.
            if (!m_isSentAway)
                match.ExiteGame(abandon: true);
            m_isSentAway = true;
        }
        else if (longest > GameConsts.k_AlertInativeTime)
        {
            WarnIdlePlayer(GameConsts.k_MaxInativeTime - longest);
        }
        else if (m_showAlertInativ)
        {
            m_showAlertInativ = false;
            // A newer message, such as the results, must stay.
            if (HUDPanel.Instance?.m_MessageText.Text == m_warning)
                HUDPanel.ShowMessager("");
        }
    }

    /// <summary>
    /// Returns the longest time in seconds that a player of this device has done nothing while the tank could move.
    /// </summary>
    private static double LongestRest()
    {
        var longest = 0.0;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { m_IsBot: false, m_enabledMoviment: true, IsAlive: true, m_PlayerIdentity.IsLocalPlayer: true,
                m_PlayMove: { } control })
                longest = Math.Max(longest, Clock.GameTime - control.lastInputState);
        }
        return longest;
    }

    private void WarnIdlePlayer(double secondsLeft)
    {
        if (m_showAlertInativ && !Clock.HasPassed(m_timeShowAlertInativ, 1))
            return;
        m_showAlertInativ = true;
        m_timeShowAlertInativ = Clock.GameTime;
        m_warning = Strings.GetValue("Geral.InativePlayes", (float)secondsLeft);
        HUDPanel.ShowMessager(m_warning);
    }
}
