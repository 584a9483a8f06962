using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Match.Rules;

namespace Ironvale.Match.Objectives;

/// <summary>A stage of a level: its objectives, where its enemies roam, and what leads them.</summary>
public sealed class ObjetiveArea : Component
{
    /// <summary>Seen from above.</summary>
    public Rect RectAreaWander { get; set; }

    public List<Objective> objectives { get; set; } = [];

    /// <summary>Key of the text that names what counts here; empty where the level's own goal says it.</summary>
    public string Task { get; set; } = "";

    /// <summary>Leads this stage's units; null if nothing does.</summary>
    public BehaviourTree? m_BehaviorTree { get; set; }

    /// <summary>What lies below them keeps to the area.</summary>
    public SceneObject[] m_Bounds { get; set; } = [];

    /// <summary>Marks lead to nothing that counts no more.</summary>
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
