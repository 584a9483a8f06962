namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// The tree's variables, by their case-sensitive names. They can be used as soon as the tree has an asset, also before it
/// starts.
/// </summary>
public sealed partial class BehaviourTree
{
    private static readonly HashSet<(TreeAsset, string)> Missed = [];

    public bool Declares(string variable) => Instance?.Find(variable) is not null;

    /// <summary>The variable's value; the type's default when the tree declares no such variable.</summary>
    public T Get<T>(string variable) => Find(variable) switch
    {
        null => default!,
        Shared<T> fitting => fitting.Value,
        { Content: T value } => value,
        { Content: null } => default!,
        var other => throw new ArgumentException(
            $"{variable} of the tree {Instance!.Asset} holds a {other.ValueType.Name}, not a {typeof(T).Name}."),
    };

    /// <summary>Sets a variable. If the tree doesn't declare it, nothing happens but a warning, logged once.</summary>
    public void Set<T>(string variable, T value)
    {
        switch (Find(variable))
        {
            case null:
                break;
            case Shared<T> fitting:
                fitting.Value = value;
                break;
            case var other:
                other.Content = value;
                break;
        }
    }

    /// <summary>Sets a variable if the tree declares it, without a warning otherwise.</summary>
    public void Offer<T>(string variable, T value)
    {
        if (Declares(variable))
            Set(variable, value);
    }

    private Shared? Find(string variable)
    {
        if (Instance is not { } tree)
            return null;
        var found = tree.Find(variable);
        if (found is null && Missed.Add((tree.Asset, variable)))
            Log.Warning($"The tree {tree.Asset} of {Name} has no variable \"{variable}\": declare it under \"variables\".");
        return found;
    }
}
