namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Marks a field of type <see cref="Shared"/> that holds the same kind of value as another field's variable.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SameKindAsAttribute(string field) : Attribute
{
    public string Field { get; } = field;
}
