using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>What a death is worth, and who is told.</summary>
public sealed partial class GameManager
{
    /// <summary>Names the killer, then the victim.</summary>
    public const string k_killText = "Geral.PlayerKillerKilled";

    private readonly Action<LeaderboardElement[], bool> CallUpdateScore;
    private LeaderboardElement[] m_lastLeaderboardElements = [];

    /// <summary>Raised after each leaderboard that arrives, with whether the match is decided.</summary>
    public event Action<LeaderboardElement[], bool>? OnScoreChanged;

    /// <summary>On the server: shows all players a short message, by the key of its text.</summary>
    public Action<string> CallRpcToast { get; }

    /// <summary>The same with one value for the text.</summary>
    public Action<string, string> CallRpcToast1 { get; }

    /// <summary>The same with two.</summary>
    public Action<string, string, string> CallRpcToast2 { get; }

    /// <summary>As the last one arrived; empty before the first.</summary>
    public IReadOnlyList<LeaderboardElement> lastLeaderboard => m_lastLeaderboardElements;

    private TankManager? LeadingTank =>
        m_lastLeaderboardElements is [var first, ..] ? s_Tanks.Find(tank => tank.m_PlayerIdentity?.NetId == first.NetId) : null;

    /// <summary>Called on every peer for each tank that dies.</summary>
    public void HandleKill(TankManager killed, Weapon weapon)
    {
        if (rulesProcessor is not { } rules)
        {
            if (state != GameState.Inactive)
                Log.Warning("No Rules Processor assing");
            return;
        }
        var killer = FindTankByInstance(killed.m_Health?.m_LastEnemyAttack);
        rules.TankDies(killed, killer);
        // Shells that still fly when the match is decided change nothing.
        if (!isServer || rules.MatchOver)
            return;
        if (killer == killed)
            rules.HandleSuicide(killed);
        else
            rules.HandleKillerScore(killer, killed, weapon);
        rules.RegenerateHUDScoreList();
    }

    /// <summary>On the server: sends the sorted rows to everyone, and says once that the match is decided.</summary>
    public void UpdateScore(LeaderboardElement[] rows)
    {
        if (!Only.OnServer())
            return;
        if (Rules.MatchOver && !NetServer.HasLocalClient && stopCountMatchTime())
            TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_PRE_ROUND_END, ResultOf(Rules.winner));
        if (IsMultiPlayerMode)
            CallUpdateScore(rows, Rules.MatchOver);
    }

    /// <summary>On the server: tells a client that has just become ready how the match stands, or who has won it.</summary>
    internal void TellNewcomer(NetConnection client)
    {
        if (CurrentOrNextState <= GameState.StartUp)
            return;
        NetServer.TellOnly(client, () =>
        {
            Rules.RegenerateHUDScoreList();
            if (IsMultiPlayerMode && CurrentOrNextState == GameState.EndGame)
                CallUpdateMessage(Rules.GetGameEndText());
        });
    }

    private void RpcUpdateScore(LeaderboardElement[] rows, bool matchOver)
    {
        m_lastLeaderboardElements = rows;
        if (matchOver && stopCountMatchTime())
            TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_PRE_ROUND_END, ResultOf(LeadingTank));
        OnScoreChanged?.Invoke(rows, matchOver);
    }

    private ResultGameRound ResultOf(TankManager? winner) => new()
    {
        matchTime = MatchSeconds,
        winner = winner,
        numPlayes = GameSettings.Instance?.currentMatchGame.CurrentSize ?? 0,
    };

    private static void RpcToast(string key) => Toast(Strings.GetValue(key));

    private static void RpcToast1(string key, string value) => Toast(Strings.GetValue(key, Strings.NameOf(value)));

    // The killer and the victim have seen the kill.
    private static void RpcToast2(string key, string first, string second)
    {
        if (key != k_killText || !s_Tanks.Exists(tank =>
            tank.m_PlayerIdentity is { IsLocalPlayer: true } && (tank.GetName() == first || tank.GetName() == second)))
            Toast(Strings.GetValue(key, Strings.NameOf(first), Strings.NameOf(second)));
    }

    // It is no news any more when the player comes back from the garage.
    private static void Toast(string text)
    {
        if (!HUDPanel.IsHidden)
            WindowsManager.TellNews(text, 4, ignoreRepeat: true);
    }
}
