using Ironvale.Engine.BehaviourTrees;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>The settings of a map for the soldiers and transports that join the battle there.</summary>
public sealed partial class GameManager
{
    private readonly SceneAi m_SceneAi;

    /// <summary>
    /// The map's own behaviour tree. In a battle it sends soldiers and transports to fight, in a level of the campaign it directs
    /// the stages. Null on maps without one.
    /// </summary>
    public BehaviourTree? m_AIBehaviorTree { get; set; }

    /// <summary>Team A gets new soldiers while it has fewer than this, unless the remote settings give another number.</summary>
    public int maxTeamA { get; set; } = 4;

    public int maxTeamB { get; set; } = 4;

    public SoldierType m_SoldierTypeTeamA { get; set; } = SoldierType.Military;

    public SoldierType m_SoldierTypeTeamB { get; set; } = SoldierType.Terrorist;

    /// <summary>The helicopter that brings soldiers of team A.</summary>
    public Template? m_PrefabHeliTransport { get; set; }

    /// <summary>The vehicle that brings soldiers of team B.</summary>
    public Template? m_PrefabVehicleTransport { get; set; }

    public Template? m_PrefabSoldier { get; set; }

    public SceneObject? m_TeamABase { get; set; }

    public SceneObject? m_TeamBBase { get; set; }

    /// <summary>The parent of the places where soldiers of team A appear.</summary>
    public SceneObject? m_TeamASpawPoints { get; set; }

    public SceneObject? m_TeamBSpawPoints { get; set; }
}
