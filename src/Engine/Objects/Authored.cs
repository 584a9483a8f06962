namespace Ironvale.Engine.Objects;

/// <summary>
/// Marks a private field as a setting: copies of the component receive its value. Public fields and settable properties needn't
/// be marked.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a member that isn't a setting, so that copies of the component don't receive its value.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>
/// Implemented by classes whose instances belong to one component. A copied component gets a copy of the instance instead of
/// sharing it.
/// </summary>
public interface ICopiedWithOwner;

/// <summary>
/// Implemented by classes whose instances each component creates itself. A copied component keeps its own instance and takes the
/// value.
/// </summary>
public interface ICopiedByValue
{
    /// <param name="original">The instance of the original component; it has the same type.</param>
    void TakeValueOf(object original);
}
