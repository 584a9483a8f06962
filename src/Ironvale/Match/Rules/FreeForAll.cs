using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;

namespace Ironvale.Match.Rules;

/// <summary>
/// All players fight each other in one long round. A kill adds a point, destroying oneself takes one, and the first with ten
/// points wins.
/// </summary>
public sealed class FreeForAll : NetWorkRulesProcessor
{
    // Seconds from a tank's death until its player can choose a vehicle, and until the killer replaces it among the units that
    // the camera follows.
    private const float k_DiesDelayShowSpanerPanel = 1.5f;
    private const float k_focusOnDiesDelay = 1;

    public int killLimit { get; set; } = 10;

    public override int ScoreTarget => killLimit;

    public override string GetRoundMessage() => CallToFight();

    public override bool IsEndOfRound() => MatchOver;

    public override void TankDies(TankManager tank, TankManager? byTank)
    {
        base.TankDies(tank, byTank);
        if (m_gameManager is not { } match)
            return;
        if (match.isServer)
        {
            match.ExecuteAfterTime(k_DiesDelayShowSpanerPanel, () =>
            {
                if (match.isServer)
                    match.RespawnTank(tank, enableTank: true, m_RespawnTime);
            });
        }
        if (!NetClient.IsActive)
            return;
        match.ExecuteAfterTime(k_focusOnDiesDelay, () =>
            cameraControl(tank, tank.m_Health?.m_LastEnemyAttack.Alive()?.Get<IHealth>()));
        match.ExecuteAfterTime(m_RespawnTime + k_DiesDelayShowSpanerPanel, buildCameraControl);
    }

    public override void HandleKillerScore(TankManager? killer, TankManager killed, Weapon weapon)
    {
        base.HandleKillerScore(killer, killed, weapon);
        if (killer is not null || FindPeril(killed) is not null)
            TellOfKill(killer, killed);
        if (killer is null)
            return;
        killer.IncrementScore();
        if (killer.m_Score < killLimit)
            return;
        m_winner = killer;
        MatchOver = true;
    }

    public override void HandleSuicide(TankManager killer)
    {
        base.HandleSuicide(killer);
        // Without this message, players wonder why a score on the leaderboard goes down.
        m_gameManager?.CallRpcToast1("Geral.PlayerKilledSelf", killer.GetName());
    }

    public override void TankDisconnected(TankManager tank)
    {
        base.TankDisconnected(tank);
        ReplaceLeaver(tank);
    }

    public override void HandleRoundEnd()
    {
        base.HandleRoundEnd();
        if (MatchOver && m_winner is { m_IsBot: false, deadCount: 0 })
            m_winner.m_PlayerIdentity!.ReportDeed(Deed.WinUnbeaten);
    }

    public override void TankReconnected(TankManager tank)
    {
        if (CameraControl.s_LocalPlayes is [var first, ..] && first.Object != tank.m_Instance)
            buildCameraControl();
    }

    /// <summary>
    /// If the camera follows the victim, it stops doing so, and follows the killer instead if that is another unit and alive.
    /// </summary>
    private static void cameraControl(TankManager tank, IHealth? byEnemy)
    {
        if (tank.m_Health is { } victim && CameraControl.removeLocalPlayer(victim)
            && byEnemy is not null && byEnemy.Object != tank.m_Instance && !byEnemy.IsDeath())
            CameraControl.addLocalPlayer(byEnemy);
    }
}
