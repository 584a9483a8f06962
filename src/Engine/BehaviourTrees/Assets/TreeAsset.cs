namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// A behaviour tree as authored in a JSON file, which is checked as a whole when it is read. An example:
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
/// A task is written as its class name, alone or with its fields. "$Name" sets a field to a variable. The children of a
/// task are in its field "do"; if it has no other fields, their list can be written directly. A single value sets the first
/// field. "watch" is the interval in seconds at which earlier conditions are tested again while a later child runs.
/// { "Tree": "name" } runs the tree of another file in the same folder; both share their variables.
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
    /// Reads a file; its name is the tree's name. A mistake throws, with the file and the place of the mistake in the message.
    /// </summary>
    public static TreeAsset Load(string path) => Read(Path.GetFileNameWithoutExtension(path), File.ReadAllText(path), path);

    /// <param name="name">The tree's name.</param>
    /// <param name="json">The content of a tree file.</param>
    /// <param name="source">What error messages call the text; by default the tree's name.</param>
    public static TreeAsset Read(string name, string json, string? source = null)
    {
        var (variables, run) = new TreeReader(source ?? name).Read(json);
        return new TreeAsset(name, variables, run);
    }

    /// <summary>Creates new tasks and variables for one object.</summary>
    public TreeInstance Instantiate() => new(this, run, new TreeVariables(variables));

    public override string ToString() => Name;
}
