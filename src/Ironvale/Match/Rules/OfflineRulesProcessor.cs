namespace Ironvale.Match.Rules;

/// <summary>Base of rules for matches without other players: a mission that is won or failed.</summary>
public abstract class OfflineRulesProcessor : RulesProcessor
{
    private List<TankManager>? m_PlayerTank;

    protected bool m_MissionFailed { get; set; }

    /// <summary>The tanks of the players on this device. Vehicles that the scene places are not among them.</summary>
    public List<TankManager> playerTank => m_PlayerTank ??= GameManager.s_Tanks;

    public override bool hasWinner => !m_MissionFailed;

    public override bool IsEndOfRound() => MatchOver;
}
