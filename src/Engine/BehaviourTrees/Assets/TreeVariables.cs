namespace Ironvale.Engine.BehaviourTrees;

/// <summary>A variable that the asset of a behaviour tree declares, with a function that creates its first value.</summary>
internal sealed record VariableDefinition(string Name, Type SharedType, Func<object?> FirstValue);

/// <summary>The variables of one instance of a behaviour tree.</summary>
internal sealed class TreeVariables
{
    private readonly VariableDefinition[] definitions;
    private readonly Dictionary<string, Shared> byName = [];

    public TreeVariables(VariableDefinition[] definitions)
    {
        this.definitions = definitions;
        foreach (var (name, type, _) in definitions)
        {
            var variable = (Shared)Activator.CreateInstance(type)!;
            variable.Name = name;
            byName.Add(name, variable);
        }
        Restore();
    }

    public IEnumerable<Shared> All => byName.Values;

    public Shared? Find(string name) => byName.GetValueOrDefault(name);

    public void Restore()
    {
        foreach (var definition in definitions)
            byName[definition.Name].Content = definition.FirstValue();
    }
}
