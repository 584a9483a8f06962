namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Marks a field of a behaviour tree's task that takes any type of value. The value must have the same type as the variable in
/// the task's field with the given name. The task that sets a variable, for instance, marks the new value with it.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SameKindAsAttribute(string field) : Attribute
{
    public string Field { get; } = field;
}
