using System.Collections;

namespace Ironvale.Engine.BehaviourTrees;

/// <summary>A value that tasks and other code share: a variable of the tree, or a single task's setting.</summary>
public abstract class Shared
{
    /// <summary>The variable's name in its tree; empty for a single task's setting.</summary>
    public string Name { get; internal set; } = "";

    public abstract Type ValueType { get; }

    /// <summary>The value as an object. Setting a value of another type throws.</summary>
    public abstract object? Content { get; set; }

    /// <summary>
    /// Whether there is a value. False for a missing or destroyed object, an empty list or text, zero and false.
    /// </summary>
    public abstract bool IsSet { get; }

    // CopyFrom, HasSameValue and CompareTo are only called with a value of the same type: that was checked when the tree was
    // read.
    internal abstract void CopyFrom(Shared other);

    internal abstract bool HasSameValue(Shared other);

    /// <summary>Negative when this value is the smaller one. Throws for a type that has no order.</summary>
    internal abstract int CompareTo(Shared other);

    /// <summary>Raises an event of the tree, with this value.</summary>
    internal abstract void RaiseOn(BehaviourTree tree, string eventName);
}

/// <summary>
/// The type of a task's field that the JSON text of a tree can set to a variable or to a fixed value. Each class derived from it
/// adds a kind of variable that such texts can declare.
/// </summary>
public class Shared<T> : Shared
{
    public Shared() { }

    public Shared(T value) => Value = value;

    public T Value { get; set; } = default!;

    public sealed override Type ValueType => typeof(T);

    public sealed override object? Content
    {
        get => Value;
        set => Value = value switch
        {
            T fitting => fitting,
            null when default(T) is null => default!,
            _ => throw new ArgumentException($"{Name} holds a {typeof(T).Name}, not {value ?? "nothing"}."),
        };
    }

    public sealed override bool IsSet => default(T) is not null
        ? !EqualityComparer<T>.Default.Equals(Value, default)
        : Value switch
        {
            string text => text.Length > 0,
            ICollection items => items.Count > 0,
            _ => Value.IsAlive(),
        };

    public static implicit operator Shared<T>(T value) => new(value);

    internal sealed override void CopyFrom(Shared other) => Value = ((Shared<T>)other).Value;

    internal sealed override bool HasSameValue(Shared other) =>
        EqualityComparer<T>.Default.Equals(Value, ((Shared<T>)other).Value);

    internal sealed override int CompareTo(Shared other) => Comparer<T>.Default.Compare(Value, ((Shared<T>)other).Value);

    internal sealed override void RaiseOn(BehaviourTree tree, string eventName) => tree.Raise(eventName, Value);

    public override string ToString() => $"{Name}={Value}";
}
