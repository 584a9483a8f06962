using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;

namespace Ironvale.Match.Rules;

/// <summary>
/// Base of all multiplayer modes: fills free places with bots, tells players who joins or leaves, and grants achievements.
/// </summary>
public abstract class NetWorkRulesProcessor : RulesProcessor
{
    private bool m_fistDeath;

    /// <summary>The number of tanks now in the match that belong to players and not to bots.</summary>
    public static int humanPlayes => GameManager.s_Tanks.Count(static tank => tank.isHumanPlayer);

    public override void StartRound()
    {
        m_fistDeath = true;
        if (NetServer.IsActive)
            RegenerateHUDScoreList();
    }

    public override void RoundPlaying()
    {
        var missing = (GameSettings.Instance?.currentMatchGame.MaxSize ?? 0) - GameManager.s_Tanks.Count;
        for (; missing > 0; missing--)
            m_gameManager?.SpawnNPCTank();
        // The leaderboard is sent even if no bot was added, since players may have joined after the round began.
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
            killer.m_PlayerIdentity!.ReportDeed(Deed.DestroyFirstTank);
        m_fistDeath = false;
        if (killer.m_PlayerIdentity is { IsLocalPlayer: true } identity)
            PlayerDataManager.Instance?.CountKill(identity.m_UserID);
    }

    public override void HandleRoundEnd()
    {
        if (!MatchOver)
            return;
        if (m_winner is { m_IsBot: false })
            m_winner.m_PlayerIdentity!.ReportDeed(Deed.WinMatch);
        foreach (var tank in GameManager.s_Tanks)
        {
            if (!tank.m_IsBot)
                tank.m_PlayerIdentity!.ReportDeed(Deed.FinishMatch);
        }
    }

    /// <summary>
    /// Puts a bot in the place of a player who has left, if other players remain. No place is free if new players have joined
    /// while the tank of a disconnected player was kept. Before the first round no bot comes, because that round fills all free
    /// places.
    /// </summary>
    protected void ReplaceLeaver(TankManager leaver)
    {
        if (m_gameManager is not { isServer: true, iniRoundPlaying: true })
            return;
        if (!MatchOver && leaver.isHumanPlayer && humanPlayes > 0 && !GameManager.IsFull)
            m_gameManager.SpawnNPCTank();
        RegenerateHUDScoreList();
    }

    /// <summary>Returns the part of the map that has destroyed a tank; null if it was something else.</summary>
    protected static IPeril? FindPeril(TankManager killed) => killed.m_Health?.m_LastEnemyAttack.Alive()?.Get<IPeril>();

    /// <summary>The mode's name and a call to fight, which each device shows in its own language.</summary>
    protected static string CallToFight() => GameSettings.Instance?.mode is { } mode
        ? $"[@#<upper({mode.NameTag})>@#]\n[@#<null(Global.fight)>@#]"
        : "";

    protected void TellOfKill(TankManager? killer, TankManager killed)
    {
        if (killer is null)
            m_gameManager?.CallRpcToast1(FindPeril(killed)?.killKey ?? "Geral.PlayerKilled", killed.GetName());
        else
            m_gameManager?.CallRpcToast2(GameManager.k_killText, killer.GetName(), killed.GetName());
    }
}
