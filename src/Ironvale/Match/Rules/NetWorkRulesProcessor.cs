using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;

namespace Ironvale.Match.Rules;

/// <summary>What all multiplayer modes share: bots in the free places, news about players, and achievements.</summary>
public abstract class NetWorkRulesProcessor : RulesProcessor
{
    private bool m_fistDeath;

    /// <summary>Tanks that were made for persons.</summary>
    public static int humanPlayes => GameManager.s_Tanks.Count(static tank => tank.isHumanPlayer);

    public override void StartRound() => m_fistDeath = true;

    public override void RoundPlaying()
    {
        var missing = (GameSettings.Instance?.currentMatchGame.MaxSize ?? 0) - GameManager.s_Tanks.Count;
        for (; missing > 0; missing--)
            m_gameManager?.SpawnNPCTank();
        // Also when nobody is missing: somebody may have come since the round began.
        RegenerateHUDScoreList();
    }

    public override void TankConnected(TankManager tank)
    {
        if (!NetServer.IsActive)
            return;
        m_gameManager?.CallRpcToast1(Strings.k_Geral_PlayerEnterGame, tank.GetName());
        RegenerateHUDScoreList();
    }

    public override void TankDisconnected(TankManager tank)
    {
        if (m_gameManager is { isServer: true, gameIsFinished: false } && !MatchOver)
            m_gameManager.CallRpcToast1(Strings.k_Geral_PlayerLeaveGame, tank.GetName());
    }

    public override void HandleKillerScore(TankManager? killer, TankManager killed, Weapon weapon)
    {
        base.HandleKillerScore(killer, killed, weapon);
        if (killer is null)
            return;
        if (m_fistDeath && !killer.m_IsBot)
            killer.m_PlayerIdentity!.ReportAchievement(GameConsts.achievement_first);
        m_fistDeath = false;
        if (killer.m_PlayerIdentity is { IsLocalPlayer: true } identity)
            PlayerDataManager.Instance?.CountKill(identity.m_UserID);
    }

    public override void HandleRoundEnd()
    {
        if (!MatchOver)
            return;
        if (m_winner is { m_IsBot: false })
            m_winner.m_PlayerIdentity!.ReportAchievement(GameConsts.achievement_victorious);
        foreach (var tank in GameManager.s_Tanks)
        {
            if (!tank.m_IsBot)
                tank.m_PlayerIdentity!.ReportAchievement(GameConsts.achievement_game_master);
        }
    }

    /// <summary>
    /// A bot takes a leaver's place as long as there are other players. Before the first round it isn't needed: that fills all
    /// free places.
    /// </summary>
    protected void ReplaceLeaver(TankManager leaver)
    {
        if (m_gameManager is not { isServer: true, iniRoundPlaying: true })
            return;
        if (!MatchOver && leaver.isHumanPlayer && humanPlayes > 0)
            m_gameManager.SpawnNPCTank();
        RegenerateHUDScoreList();
    }

    protected void TellOfKill(TankManager? killer, TankManager killed)
    {
        if (killer is null)
            m_gameManager?.CallRpcToast1("Geral.PlayerKilled", killed.GetName());
        else
            m_gameManager?.CallRpcToast2(GameManager.k_killText, killer.GetName(), killed.GetName());
    }
}
