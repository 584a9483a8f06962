namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// The tasks and variables that one object runs, made from an asset. Instances can be kept and given to another object.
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

    /// <summary>In the order in which the asset names them.</summary>
    public IReadOnlyList<TreeTask> Tasks => tasks;

    /// <summary>The one whose object the tasks know. It stays until another tree wakes them.</summary>
    internal BehaviourTree? Tree { get; private set; }

    internal int StopCount { get; private set; }

    /// <summary>The variable of that name, or null when the asset declares none.</summary>
    public Shared? Find(string variable) => variables.Find(variable);

    /// <summary>
    /// Gives all variables and settings the asset's values again. Pools call it before they hand an instance out.
    /// </summary>
    public void Restore()
    {
        Stop();
        Sleep();
        foreach (var task in tasks)
            Guard.Call(task, static t => t.OnReset());
        variables.Restore();
        definition.Restore(root, variables);
    }

    /// <summary>Has the tasks wake up again, for the next object.</summary>
    internal void Sleep() => isAwake = false;

    /// <summary>Null when a hook stopped the tree.</summary>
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
