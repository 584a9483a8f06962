namespace Ironvale.Engine.BehaviourTrees;

/// <summary>Marks a field of the open type <see cref="Shared"/> that has to hold the kind of value another field is bound to.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SameKindAsAttribute(string field) : Attribute
{
    public string Field { get; } = field;
}
