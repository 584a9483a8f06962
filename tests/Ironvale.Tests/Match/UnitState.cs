using System.Collections;
using System.Reflection;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Match;

/// <summary>
/// Describes what a unit knows: the variables of its behaviour tree and its components' fields, except for places and times.
/// </summary>
internal static class UnitState
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Returns a text for each field, by the names of the object, the component and the field.</summary>
    public static Dictionary<string, string> Of(SceneObject unit)
    {
        var state = new Dictionary<string, string>();
        Add(unit, unit, "", state);
        return state;
    }

    private static void Add(SceneObject part, SceneObject unit, string path, Dictionary<string, string> state)
    {
        foreach (var component in part.Components)
        {
            var name = $"{path}{component.GetType().Name}";
            if (component is BehaviourTree { Instance: { } tree })
            {
                foreach (var variable in tree.Variables)
                    state[$"{name}.{variable.Name}"] = Describe(variable.Content, unit)!;
            }
            if (component.GetType().Assembly == typeof(Component).Assembly)
                continue;
            for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
            {
                foreach (var field in type.GetFields(OwnFields))
                {
                    if (Describe(field.GetValue(component), unit) is { } text)
                        state[$"{name}.{field.Name}"] = text;
                }
            }
        }
        foreach (var child in part.Children)
            Add(child, unit, $"{path}{child.Name}/", state);
    }

    /// <summary>Returns null for what isn't compared: places, times, and the unit's own parts.</summary>
    private static string? Describe(object? value, SceneObject unit) => value switch
    {
        null => "nobody",
        SceneObject or Component when !value.IsAlive() => "nobody",
        SceneObject one => one.Root == unit ? null : $"{one}",
        Component one => one.Object.Root == unit ? null : $"{one}",
        SyncedPart when value.GetType().GetProperty("Value") is { } field => $"{field.GetValue(value)}",
        Delegate listeners => $"{listeners.GetInvocationList().Length} listeners",
        ICollection items => $"{items.Count} items",
        bool or Enum or int or uint or byte => $"{value}",
        _ => null,
    };
}
