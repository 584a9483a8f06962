using Ironvale.Engine.Multiplayer;
using Ironvale.Match.Rules;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>How a peer leaves the match: at its end, or because its player is away.</summary>
public sealed partial class GameManager
{
    private bool m_showAlertInativ;
    private double m_timeShowAlertInativ;
    private bool m_isSentAway;

    /// <summary>Without its host a match ends for everybody, so nobody sends him away while others play.</summary>
    private static bool OthersNeedThisPeer => NetServer.HasLocalClient && NetWorkRulesProcessor.humanPlayes > 1;

    /// <summary>Takes this peer out of the match, through whoever hears "EVT.GAME_END".</summary>
    public void ExiteGame(bool abandon) => TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_END, new ResultGameEnd
    {
        abandon = abandon,
        matchTime = MatchSeconds,
        winner = rulesProcessor?.winner,
        numPlayes = GameSettings.Instance?.currentMatchGame.CurrentSize ?? 0,
    });

    private void CheckIdlePlayers()
    {
        if (rulesProcessor is { MayRest: true })
            return;
        var longest = OthersNeedThisPeer ? 0 : LongestRest();
        if (longest > GameConsts.k_MaxInativeTime)
        {
            // The way out takes some frames.
            if (!m_isSentAway)
                ExiteGame(abandon: true);
            m_isSentAway = true;
        }
        else if (longest > GameConsts.k_AlertInativeTime)
            WarnIdlePlayer(GameConsts.k_MaxInativeTime - longest);
        else if (m_showAlertInativ)
        {
            m_showAlertInativ = false;
            HUDPanel.ShowMessager("");
        }
    }

    /// <summary>For how many seconds a player of this device, who could, has done nothing.</summary>
    private static double LongestRest()
    {
        var longest = 0.0;
        foreach (var tank in s_Tanks)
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
        HUDPanel.ShowMessager(Strings.GetValue("Geral.InativePlayes", (float)secondsLeft));
    }
}
