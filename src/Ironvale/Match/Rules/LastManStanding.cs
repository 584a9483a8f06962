using System.Text;
using Ironvale.Combat.Ai;
using Ironvale.Combat.Control;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match.Rules;

/// <summary>Destroyed tanks wait for the next round. The last tank alive wins a round, and three rounds win the match.</summary>
public sealed class LastManStanding : NetWorkRulesProcessor
{
    private const float k_focusOnDiesDelay = 1.5f;

    // Seconds until a tank that may not take part in the round is destroyed.
    private const float k_noSecondLifeDelay = 0.5f;

    // The share of their health that bots keep when they are alone in the round, so that the player needn't watch for long.
    private const float k_healthOfLoneBots = 0.33f;

    // The seconds for which these bots fight undisturbed. From then on one falls every k_fallOfLoneBots seconds, even if they have
    // lost sight of each other.
    private const float k_fightOfLoneBots = 8;
    private const float k_fallOfLoneBots = 2;

    // The names of players and bots who have died in this round, and of players who have left it.
    private readonly HashSet<string> m_fallen = [];

    private int m_roundNumber;
    private TankManager? m_roundWinner;
    private bool m_tanksReturn;

    public int m_roundsToWin { get; set; } = 3;

    public override int ScoreTarget => m_roundsToWin;

    public override string sufiLeaderboard => "Geral.Victorys";

    public override bool IsEndAwaited => GameManager.s_Tanks.Exists(static tank => tank is { isHumanPlayer: true, IsAlive: false });

    public override string GetRoundMessage()
    {
        m_roundNumber++;
        return GameSettings.Instance?.mode is { } mode
            ? $"[@#<upper({mode.NameTag})>@#]\n[@#<null(Global.round, {m_roundNumber})>@#]"
            : "";
    }

    public override bool IsEndOfRound() => m_gameManager!.TanksLeft(includePlayer: true, includeBots: true) < 2;

    public override void StartRound()
    {
        base.StartRound();
        m_fallen.Clear();
        if (m_tanksReturn)
        {
            // The tanks are moved before the round enables them: one that is enabled in the water or fire where it was destroyed
            // would be destroyed again.
            m_tanksReturn = false;
            m_gameManager!.RespawnTankAllTanks();
        }
        buildCameraControl();
    }

    public override void RoundPlaying()
    {
        base.RoundPlaying();
        Beginners.SetPaceOfBots();
    }

    public override void TankDies(TankManager tank, TankManager? byTank)
    {
        base.TankDies(tank, byTank);
        m_fallen.Add(tank.GetName());
        Beginners.SetPaceOfBots();
        if (tank.isHumanPlayer && IsWatchedByAll())
            HurryBots();
        if (NetClient.IsActive)
            m_gameManager?.ExecuteAfterTime(k_focusOnDiesDelay, () => cameraControl(tank, byTank));
    }

    public override void HandleKillerScore(TankManager? killer, TankManager killed, Weapon weapon)
    {
        base.HandleKillerScore(killer, killed, weapon);
        TellOfKill(killer, killed);
    }

    public override void HandleSuicide(TankManager killer) => TellOfKill(null, killer);

    /// <summary>
    /// Returns the bot that a joining player replaces: if possible a destroyed one for a player who has to wait for the next
    /// round, and a living one for any other player. The round then has as many living tanks as before.
    /// </summary>
    public override TankManager? FindBotToReplace(string player, Color wanted) =>
        GameManager.Bots.FirstOrDefault(bot => bot.IsAlive != m_fallen.Contains(player)) ?? base.FindBotToReplace(player, wanted);

    /// <summary>Players who died in this round, or left it, wait for the next one when they join the match again.</summary>
    public override void TankConnected(TankManager tank)
    {
        base.TankConnected(tank);
        if (NetServer.IsActive && m_fallen.Contains(tank.GetName()))
            KeepOut(tank);
    }

    /// <summary>The bot that replaces a player who was out of the round is out of it too.</summary>
    public override void TankDisconnected(TankManager tank)
    {
        base.TankDisconnected(tank);
        var others = GameManager.s_Tanks.Count;
        ReplaceLeaver(tank);
        if (m_fallen.Contains(tank.GetName()) && GameManager.s_Tanks.Count > others)
            KeepOut(GameManager.s_Tanks[^1]);
        if (tank.isHumanPlayer && m_gameManager is { state: GameState.Playing })
            m_fallen.Add(tank.GetName());
    }

    public override void HandleRoundEnd()
    {
        m_roundWinner = GetRoundWinner();
        if (m_roundWinner is not null)
        {
            m_roundWinner.IncrementScore();
            if (m_roundWinner.m_Score >= m_roundsToWin)
            {
                MatchOver = true;
                m_winner = m_roundWinner;
            }
        }
        m_tanksReturn = !MatchOver;
    }

    public override string GetRoundEndText()
    {
        var text = new StringBuilder(m_roundWinner is null
            ? "[@#<null(Global.DrawThenRound)>@#]"
            : $"[@#<null(Global.WinsThenRound,{m_roundWinner.m_ColoredPlayerText})>@#]").Append("\n\n");
        WriteLeaderBoradText(text);
        return text.ToString();
    }

    public override void TankReconnected(TankManager tank)
    {
        if (CameraControl.s_LocalPlayes is [var first, ..] && first.IsDeath()
            && GameManager.FindTankByInstance(first.Object) is { } own)
            cameraControl(own, null);
    }

    /// <summary>Whether only bots are left in the round, and nobody else can join who would fight them.</summary>
    private static bool IsWatchedByAll() => !GameManager.CanOthersJoin
        && !GameManager.s_Tanks.Exists(static tank => tank is { isHumanPlayer: true, IsAlive: true });

    private void HurryBots()
    {
        foreach (var bot in GameManager.Bots.Where(static bot => bot.IsAlive))
            bot.m_Health!.currentHealth *= k_healthOfLoneBots;
        var round = m_roundNumber;
        m_gameManager?.ExecuteAfterTime(k_fightOfLoneBots, () => EndWeakest(round));
    }

    /// <summary>Lets the weakest bot lose against the nearest one, and after a while the next, until the round is decided.</summary>
    private void EndWeakest(int round)
    {
        if (round != m_roundNumber || m_gameManager is not { state: GameState.Playing } || IsEndOfRound())
            return;
        var weakest = GameManager.Bots.Where(static bot => bot.IsAlive).MinBy(static bot => bot.m_Health!.currentHealth)!;
        weakest.m_Health!.TakeDamage(float.MaxValue, getNearVehicle(weakest)?.m_Instance, Weapon.TankShell);
        m_gameManager.ExecuteAfterTime(k_fallOfLoneBots, () => EndWeakest(round));
    }

    private static TankManager? GetRoundWinner() => GameManager.s_Tanks.Find(static tank => tank.IsAlive);

    private void KeepOut(TankManager tank) => m_gameManager?.ExecuteAfterTime(k_noSecondLifeDelay, () =>
    {
        // The tank's object may have been reused for another bot.
        if (GameManager.s_Tanks.Contains(tank))
            tank.m_Health!.TakeDamage(float.MaxValue, null, Weapon.none);
    });

    /// <summary>
    /// If the camera follows the victim, it follows the killer from now on or, if there is no living killer, the nearest living
    /// tank.
    /// </summary>
    private void cameraControl(TankManager tank, TankManager? byTank)
    {
        if (tank.m_Health is not { } victim || !CameraControl.removeLocalPlayer(victim))
            return;
        if (byTank is not { IsAlive: true } || byTank == tank)
            byTank = getNearVehicle(tank);
        if (byTank is not null)
            CameraControl.addLocalPlayer(byTank.m_Health!);
    }

    private static TankManager? getNearVehicle(TankManager tank) => GameManager.s_Tanks
        .Where(other => other != tank && other.IsAlive)
        .MinBy(other => Vector3.DistanceSquared(other.m_Instance.Position, tank.m_Instance.Position));
}
