using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>Counts kills, keeps the leaderboard up to date, and shows players short messages.</summary>
public sealed partial class GameManager
{
    /// <summary>The key of the text about a kill, which names the killer and then the victim.</summary>
    public const string k_killText = "Geral.PlayerKillerKilled";

    private const int k_LongestToast = 300;

    private readonly Action<LeaderboardElement[], bool> CallUpdateScore;
    private LeaderboardElement[] m_lastLeaderboardElements = [];

    /// <summary>Raised for each leaderboard that arrives. The flag says whether the match is decided.</summary>
    public event Action<LeaderboardElement[], bool>? OnScoreChanged;

    /// <summary>On the server: sends all players a short message, by the key of its text.</summary>
    public Action<string> CallRpcToast { get; }

    /// <summary>Like <see cref="CallRpcToast"/>, with one value for the text.</summary>
    public Action<string, string> CallRpcToast1 { get; }

    /// <summary>Like <see cref="CallRpcToast"/>, with two values for the text.</summary>
    public Action<string, string, string> CallRpcToast2 { get; }

    /// <summary>The leaderboard that arrived last; empty before the first.</summary>
    public IReadOnlyList<LeaderboardElement> lastLeaderboard => m_lastLeaderboardElements;

    private TankManager? LeadingTank =>
        m_lastLeaderboardElements is [var first, ..] ? s_Tanks.Find(tank => tank.m_PlayerIdentity?.NetId == first.NetId) : null;

    /// <summary>
    /// Tells the rules about a destroyed tank. Called on the server and on each client, but only the server counts the score.
    /// </summary>
    public void HandleKill(TankManager killed, Weapon weapon)
    {
        if (rulesProcessor is not { } rules)
        {
            if (state != GameState.Inactive)
                Log.Warning("No Rules Processor assing");
            return;
        }
        var killer = FindTankByInstance(killed.m_Health?.m_LastEnemyAttack);
        if (killer is { m_PlayerIdentity.IsLocalPlayer: true })
            ServersWord.SeeVictim(weapon);
        rules.TankDies(killed, killer);
        // Shells that hit after the decision don't score.
        if (!isServer || rules.MatchOver)
            return;
        if (killer == killed)
            rules.HandleSuicide(killed);
        else
            rules.HandleKillerScore(killer, killed, weapon);
        rules.RegenerateHUDScoreList();
    }

    /// <summary>
    /// On the server: sends clients the sorted rows of the leaderboard in multiplayer modes. When the match is decided, a
    /// dedicated server also posts "EVT.GAME_PRE_ROUND_END" once.
    /// </summary>
    public void UpdateScore(LeaderboardElement[] rows)
    {
        if (!Only.OnServer())
            return;
        if (Rules.MatchOver && !NetServer.HasLocalClient && stopCountMatchTime())
            TimeEventManager.PostNotification(GameConsts.k_EVENT_GAME_PRE_ROUND_END, ResultOf(Rules.winner));
        if (IsMultiPlayerMode)
            CallUpdateScore(rows, Rules.MatchOver);
    }

    /// <summary>
    /// On the server: sends a client that has just become ready the leaderboard, and the result if the match is decided.
    /// </summary>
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

    private static void RpcToast1(string key, string value) => Toast(Strings.GetValue(key, ShownName(value)));

    // The killer and the victim have seen the kill, so they get no message about it.
    private static void RpcToast2(string key, string first, string second)
    {
        if (key != k_killText || !s_Tanks.Exists(tank =>
            tank.m_PlayerIdentity is { IsLocalPlayer: true } && (tank.GetName() == first || tank.GetName() == second)))
            Toast(Strings.GetValue(key, ShownName(first), ShownName(second)));
    }

    private static string ShownName(string sent) => Strings.NameOf(PlayerCard.CleanGivenName(sent));

    // Messages that arrive while the match's display is hidden, as in the garage, are dropped, because they would be old when the
    // player returns. A changed server could also send the keys of whole pages.
    private static void Toast(string text)
    {
        if (!HUDPanel.IsHidden && text.Length <= k_LongestToast)
            WindowsManager.TellNews(text, 4, ignoreRepeat: true);
    }
}
