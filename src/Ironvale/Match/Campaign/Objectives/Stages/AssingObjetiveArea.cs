using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The stages of a level, the parts that the player plays one after the other. The component belongs on the match manager's
/// object; the scene's behaviour tree activates the stages in their order.
/// </summary>
public sealed class AssingObjetiveArea : Component
{
    /// <summary>The scene's own behaviour tree.</summary>
    public BehaviourTree? m_BehaviorTree { get; set; }

    public List<ObjetiveArea> objetiveAreas { get; set; } = [];

    /// <summary>The present stage of the level; null if there is none.</summary>
    public static ObjetiveArea? Current =>
        GameManager.Instance?.Object.Get<AssingObjetiveArea>()?.objetiveAreas.Find(static area => area.Object.ActiveInTree);

    /// <summary>
    /// Prepares the scene's stopped tree to begin with the first stage when it is next started, and switches off the trees that
    /// lead the units of single stages.
    /// </summary>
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
