using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The stages of a level in their order. It sits beside the match manager; the scene's tree leads from one to the next.
/// </summary>
public sealed class AssingObjetiveArea : Component
{
    /// <summary>The scene's own tree.</summary>
    public BehaviourTree? m_BehaviorTree { get; set; }

    public List<ObjetiveArea> objetiveAreas { get; set; } = [];

    /// <summary>Leads back to the first stage.</summary>
    public void ResetBehaviorTreeGM()
    {
        if (m_BehaviorTree is { } tree)
        {
            tree.Offer("currentObjectiveArea", 0);
            tree.Offer("maxObjectiveAreas", objetiveAreas.Count);
            tree.Offer("ObjectiveAreaList", objetiveAreas);
        }
        foreach (var area in objetiveAreas)
            area.m_BehaviorTree?.Object.Active = false;
    }

    protected override void OnCreated()
    {
        foreach (var area in objetiveAreas)
            area.Object.Active = false;
    }
}
