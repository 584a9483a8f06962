namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// A tree as a designer wrote it, checked when it is read:
/// <code>
/// {
///   "variables": { "Enemy": "object", "ViewDistance": { "float": 30 } },
///   "run": { "Repeat": [
///     { "Selector": { "watch": 0.2, "do": [
///       { "Sequence": [ { "CanSeeEnemy": { "returnedObject": "$Enemy", "viewDistance": "$ViewDistance" } }, "Attack" ] },
///       { "Wander": { "speed": 3 } }
///     ] } }
///   ] }
/// }
/// </code>
/// A task is its class name, alone or with its fields. "$Name" binds a field to a variable. A parent has its children
/// under "do", or in a list of their own when it needs no fields. One plain value fills a task's first field.
/// { "Tree": "name" } stands for what the file of that name beside this one runs; both share their variables.
/// </summary>
public sealed class TreeAsset
{
    private readonly VariableDefinition[] variables;
    private readonly TaskDefinition run;

    private TreeAsset(string name, VariableDefinition[] variables, TaskDefinition run)
    {
        Name = name;
        this.variables = variables;
        this.run = run;
    }

    public string Name { get; }

    /// <summary>
    /// Reads a file, after which the tree is named. A mistake throws, naming the file, the entry and the field.
    /// </summary>
    public static TreeAsset Load(string path) => Read(Path.GetFileNameWithoutExtension(path), File.ReadAllText(path), path);

    /// <param name="name">The tree's name.</param>
    /// <param name="json">What a file would hold.</param>
    /// <param name="source">What messages about mistakes call the text; the name by default.</param>
    public static TreeAsset Read(string name, string json, string? source = null)
    {
        var (variables, run) = new TreeReader(source ?? name).Read(json);
        return new TreeAsset(name, variables, run);
    }

    /// <summary>Fresh tasks and variables for one object.</summary>
    public TreeInstance Instantiate() => new(this, run, new TreeVariables(variables));

    public override string ToString() => Name;
}
