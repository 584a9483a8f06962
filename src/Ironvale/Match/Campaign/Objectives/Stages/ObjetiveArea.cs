using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Match.Rules;

namespace Ironvale.Match.Objectives;

/// <summary>
/// A stage, one of the successive parts of a level, with its objectives, the area of its units and their behaviour tree.
/// </summary>
public sealed class ObjetiveArea : Component
{
    /// <summary>The area in which the stage's units move, seen from above: x and z.</summary>
    public Rect RectAreaWander { get; set; }

    public List<Objective> objectives { get; set; } = [];

    /// <summary>The key of the text that describes the stage's task; empty where the level's own goal describes it.</summary>
    public string Task { get; set; } = "";

    /// <summary>The behaviour tree that leads the stage's units; null if there is none.</summary>
    public BehaviourTree? m_BehaviorTree { get; set; }

    /// <summary>The parent objects of those units that must stay within the area.</summary>
    public SceneObject[] m_Bounds { get; set; } = [];

    /// <summary>Removes the marks above targets that matter neither to this stage nor to the level's goal.</summary>
    protected override void OnEnabled()
    {
        if (GameManager.Instance?.rulesProcessor is SinglePlayerRulesProcessor { objectives: [var goal, ..] })
            MissionMark.KeepThose(target => goal.IsAbout(target) || objectives.Exists(task => task.IsAbout(target)));
    }

    protected override void OnCreated()
    {
        m_BehaviorTree?.Offer("MaxBoundsTeamA", RectAreaWander);
        foreach (var roaming in m_Bounds.SelectMany(static parent => parent.GetAllInTree<IAreaBound>(includeInactive: true)))
            roaming.maxBound = RectAreaWander;
    }
}
