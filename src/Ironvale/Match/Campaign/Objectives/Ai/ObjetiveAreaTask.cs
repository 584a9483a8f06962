using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The base class of tasks in a level's behaviour tree that concern one stage. Stages are the successive parts of a level.
/// </summary>
public abstract class ObjetiveAreaTask : TreeTask
{
    /// <summary>The index of the stage in <see cref="ObjectiveList"/>.</summary>
    public Shared<int> CurrentObjective = 0;

    public Shared<List<ObjetiveArea>>? ObjectiveList;

    /// <summary>Returns the stage, or null if the list has no such index.</summary>
    protected ObjetiveArea? FindArea() =>
        ObjectiveList?.Value is { } all && CurrentObjective.Value >= 0 && CurrentObjective.Value < all.Count
            ? all[CurrentObjective.Value]
            : null;
}
