using System.Diagnostics.CodeAnalysis;

namespace Ironvale.Engine.Objects;

public static class Liveness
{
    /// <summary>
    /// Whether an object or component exists: false for null and for anything destroyed, true for inactive ones. Use this
    /// instead of comparing with null, because a reference doesn't become null when its object is destroyed.
    /// </summary>
    public static bool IsAlive([NotNullWhen(true)] this object? reference) => reference switch
    {
        null => false,
        SceneObject o => !o.IsDestroyed,
        Component c => !c.IsDestroyed,
        _ => true,
    };

    // The overloads for known types are faster than the general one.
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? o) => o is not null && !o.IsDestroyed;

    public static bool IsAlive([NotNullWhen(true)] this Component? component) => component is not null && !component.IsDestroyed;

    /// <summary>The reference if it is alive, otherwise null. For use with <c>??</c>.</summary>
    public static T? Alive<T>(this T? reference) where T : class => reference.IsAlive() ? reference : null;
}
