namespace Ironvale.Engine.Objects;

/// <summary>
/// Marks a private field as a setting, so that copies of the component receive its value. Public fields and public settable
/// properties are settings automatically, unless they are delegates. Public collections and <see cref="Signal"/>s are settings
/// even if they are read-only. Other fields of a copy have their initial values, unless their type is an
/// <see cref="ICopiedByValue"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a member that isn't a setting, so that copies of the component don't receive its value.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>
/// Implemented by classes whose instances belong to one component: a copied component gets its own instance, with the same
/// settings.
/// </summary>
public interface ICopiedWithOwner;

/// <summary>
/// Implemented by classes whose instances each component creates in its constructor. A copied component keeps the instance that
/// its own constructor has created, and this instance takes over the original's value, whether or not the field is public.
/// </summary>
public interface ICopiedByValue
{
    /// <param name="original">The instance of the original component; it has the same type.</param>
    void TakeValueOf(object original);
}
