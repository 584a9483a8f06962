namespace Ironvale.Match.Rules;

/// <summary>The base of all rules that run without other players: one mission, won or failed.</summary>
public abstract class OfflineRulesProcessor : RulesProcessor
{
    private List<TankManager>? m_PlayerTank;

    protected bool m_MissionFailed { get; set; }

    /// <summary>All tanks of players. What the scene places itself is not among them.</summary>
    public List<TankManager> playerTank => m_PlayerTank ??= GameManager.s_Tanks;

    public override bool hasWinner => !m_MissionFailed;

    public override bool IsEndOfRound() => MatchOver;
}
