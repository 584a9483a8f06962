namespace Ironvale.Engine.Objects;

/// <summary>
/// Marks a private field as a setting that copies receive. Public fields, public properties that can be set,
/// and public collections and signals are settings without it; everything else starts fresh in a copy.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a public member that is the state of one instance and stays behind when it is copied.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>
/// A class whose instances belong to the component that holds them: a copy gets its own, with every field copied.
/// Other classes are shared, as assets are.
/// </summary>
public interface ICopiedWithOwner;

/// <summary>
/// A holder that each component makes for itself. A copy keeps its own and takes over the value, whether the field is
/// public or not.
/// </summary>
public interface ICopiedByValue
{
    /// <param name="original">A holder of the same type.</param>
    void TakeValueOf(object original);
}
