using System.Diagnostics.CodeAnalysis;

namespace Ironvale.Engine.Objects;

public static class Liveness
{
    /// <summary>
    /// The one test whether an object or component still exists, wherever the reference was kept and whatever its type:
    /// false for null and for anything destroyed. Inactive is not destroyed.
    /// </summary>
    public static bool IsAlive([NotNullWhen(true)] this object? reference) => reference switch
    {
        null => false,
        SceneObject o => !o.IsDestroyed,
        Component c => !c.IsDestroyed,
        _ => true,
    };

    // The same for those whose type is known: the runtime's tests for it take longer than the answer.
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? o) => o is not null && !o.IsDestroyed;

    public static bool IsAlive([NotNullWhen(true)] this Component? component) => component is not null && !component.IsDestroyed;

    /// <summary>The reference itself while it is alive, else null: for fallbacks with <c>??</c>.</summary>
    public static T? Alive<T>(this T? reference) where T : class => reference.IsAlive() ? reference : null;
}
