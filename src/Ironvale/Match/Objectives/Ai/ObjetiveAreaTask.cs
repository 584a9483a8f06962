using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>A step of a level's tree that concerns one stage.</summary>
public abstract class ObjetiveAreaTask : TreeTask
{
    /// <summary>Its place in the list.</summary>
    public Shared<int> CurrentObjective = 0;

    public Shared<List<ObjetiveArea>>? ObjectiveList;

    /// <summary>Null when the list has no such place.</summary>
    protected ObjetiveArea? FindArea() =>
        ObjectiveList?.Value is { } all && CurrentObjective.Value >= 0 && CurrentObjective.Value < all.Count
            ? all[CurrentObjective.Value]
            : null;
}
