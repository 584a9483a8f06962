namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// The tasks and variables of one running behaviour tree, created from an asset. An instance can be kept and given to another
/// object.
/// </summary>
public sealed class TreeInstance
{
    private readonly TaskDefinition definition;
    private readonly TreeVariables variables;
    private readonly TreeTask root;
    private readonly TreeTask[] tasks;
    private bool isAwake;

    internal TreeInstance(TreeAsset asset, TaskDefinition definition, TreeVariables variables)
    {
        Asset = asset;
        this.definition = definition;
        this.variables = variables;
        var made = new List<TreeTask>();
        root = definition.Make(variables, made);
        tasks = [.. made];
        foreach (var task in tasks)
            task.Join(this);
    }

    public TreeAsset Asset { get; }

    /// <summary>All tasks, in the order of the asset.</summary>
    public IReadOnlyList<TreeTask> Tasks => tasks;

    /// <summary>The variables that the asset declares.</summary>
    public IEnumerable<Shared> Variables => variables.All;

    /// <summary>The component that runs the tasks. It stays set until the instance is restored or another one runs them.</summary>
    internal BehaviourTree? Tree { get; private set; }

    internal int StopCount { get; private set; }

    /// <summary>The variable of that name, or null when the asset declares none.</summary>
    public Shared? Find(string variable) => variables.Find(variable);

    /// <summary>
    /// Stops the tree, and resets all variables and tasks to the asset's values, for the next use of the instance.
    /// </summary>
    public void Restore()
    {
        Stop();
        Sleep();
        foreach (var task in tasks)
            Guard.Call(task, static t => t.OnReset());
        variables.Restore();
        definition.Restore(root, variables);
        Tree = null;
    }

    /// <summary>
    /// Makes the next tick call <see cref="TreeTask.OnWake"/> first, because the instance may have another object by then.
    /// </summary>
    internal void Sleep() => isAwake = false;

    /// <summary>Runs the tree for one frame. Null if a task has stopped the tree.</summary>
    internal TaskResult? Tick(BehaviourTree tree)
    {
        if (!isAwake && !Wake(tree))
            return null;
        return root.Run();
    }

    internal void Stop()
    {
        StopCount++;
        root.End();
    }

    private bool Wake(BehaviourTree tree)
    {
        Tree = tree;
        var stops = StopCount;
        foreach (var task in tasks)
        {
            Guard.Call(task, static t => t.OnWake());
            if (StopCount != stops)
                return false;
        }
        isAwake = true;
        return true;
    }

    public override string ToString() => Tree.IsAlive() ? $"{Asset} of {Tree.Name}" : Asset.ToString();
}
