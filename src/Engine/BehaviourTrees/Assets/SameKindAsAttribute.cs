namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Marks a field of type <see cref="Shared"/> whose value has the type of the variable that another field names.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SameKindAsAttribute(string field) : Attribute
{
    public string Field { get; } = field;
}
