using System.Reflection;
using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Objects;

/// <summary>
/// Makes destroyed objects and components let go of all others when their scene has ended. A forgotten reference then keeps one
/// of them in memory, and not the whole scene that it knew. As long as the scene lasts, code that still handles their end, such
/// as that of a touch or a kill, can use them.
/// </summary>
internal static class Remains
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, FieldInfo[]> Links = [];
    private static readonly Dictionary<Type, bool> HoldingStructs = [];

    // Destroyed objects, each with everything below it, and components that were destroyed alone. The tables don't keep them in
    // memory.
    private static readonly ConditionalWeakTable<SceneObject, string> Objects = [];
    private static readonly ConditionalWeakTable<Component, string> Components = [];

    private static bool hasSceneEnded;

    public static void Add(SceneObject destroyed) => Objects.Add(destroyed, "");

    public static void Add(Component destroyed) => Components.Add(destroyed, "");

    /// <summary>Makes all that was destroyed let go at the end of this frame.</summary>
    public static void EndScene() => hasSceneEnded = true;

    public static void EndFrame()
    {
        if (hasSceneEnded)
            LetGo();
    }

    public static void LetGo()
    {
        hasSceneEnded = false;
        var components = Components.Select(static one => one.Key).ToList();
        foreach (var (one, _) in Objects)
            one.LetGo(components);
        foreach (var one in components)
        {
            foreach (var field in LinksOf(one.GetType()))
                field.SetValue(one, null);
        }
        Objects.Clear();
        Components.Clear();
    }

    /// <summary>The fields in which a component of this class can hold others, directly or through lists and listeners.</summary>
    private static FieldInfo[] LinksOf(Type type)
    {
        if (Links.TryGetValue(type, out var known))
            return known;
        var links = new List<FieldInfo>();
        for (var level = type; level != typeof(Component); level = level.BaseType!)
            links.AddRange(level.GetFields(OwnFields).Where(static field => HoldsReference(field.FieldType)));
        return Links[type] = [.. links];
    }

    /// <summary>Whether a field of a type can refer to an object other than a text.</summary>
    private static bool HoldsReference(Type type)
    {
        if (!type.IsValueType)
            return type != typeof(string);
        if (type.IsPrimitive || type.IsEnum)
            return false;
        if (!HoldingStructs.TryGetValue(type, out var holds))
            HoldingStructs[type] = holds = type.GetFields(OwnFields).Any(static field => HoldsReference(field.FieldType));
        return holds;
    }
}
