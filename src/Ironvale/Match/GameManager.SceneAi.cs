using Ironvale.Engine.BehaviourTrees;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>What a map gives its <see cref="SceneAi"/> to work with.</summary>
public sealed partial class GameManager
{
    private readonly SceneAi m_SceneAi;

    /// <summary>Sends soldiers and their transports into the battle; null on maps without any.</summary>
    public BehaviourTree? m_AIBehaviorTree { get; set; }

    /// <summary>How many soldiers each side may have, unless the remote settings say otherwise.</summary>
    public int maxTeamA { get; set; } = 4;

    public int maxTeamB { get; set; } = 4;

    public SoldierType m_SoldierTypeTeamA { get; set; } = SoldierType.Military;

    public SoldierType m_SoldierTypeTeamB { get; set; } = SoldierType.Terrorist;

    /// <summary>Brings team A's soldiers.</summary>
    public Template? m_PrefabHeliTransport { get; set; }

    /// <summary>Brings team B's soldiers.</summary>
    public Template? m_PrefabVehicleTransport { get; set; }

    public Template? m_PrefabSoldier { get; set; }

    public SceneObject? m_TeamABase { get; set; }

    public SceneObject? m_TeamBBase { get; set; }

    /// <summary>Below it lie the places where the team's soldiers appear.</summary>
    public SceneObject? m_TeamASpawPoints { get; set; }

    public SceneObject? m_TeamBSpawPoints { get; set; }
}
