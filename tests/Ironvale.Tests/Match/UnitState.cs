using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Match;

/// <summary>
/// Describes what an object and everything below it knows: which parts are switched on, how many routines run, the variables of
/// its behaviour trees, and the fields of the game's components and of their helpers, except for places and times. Comparing two
/// descriptions shows what a return to the pool, a new attempt or a new match has forgotten to reset.
/// </summary>
internal static class UnitState
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Assembly Game = typeof(GameConsts).Assembly;

    private static readonly FieldInfo Routines = typeof(Component).GetField("routines", OwnFields)!;

    private static readonly Dictionary<Type, FieldInfo[]> Known = [];

    /// <summary>Returns a text for each field, by the names of the object, the component and the field.</summary>
    public static Dictionary<string, string> Of(SceneObject unit)
    {
        var state = new Dictionary<string, string>();
        Add(unit, unit, "", state);
        return state;
    }

    /// <summary>Describes all root objects for which <paramref name="counts"/> returns true, also inactive ones.</summary>
    public static Dictionary<string, string> OfAll(Func<SceneObject, bool> counts)
    {
        var state = new Dictionary<string, string>();
        var names = new Dictionary<string, int>();
        foreach (var root in Scenes.FindAll<Component>(includeInactive: true).Select(static one => one.Object.Root).Distinct())
        {
            if (!counts(root))
                continue;
            var number = names[root.Name] = names.GetValueOrDefault(root.Name) + 1;
            Add(root, root, $"{root.Name}{(number > 1 ? $" {number}" : "")}/", state);
        }
        return state;
    }

    /// <summary>Describes the static fields of the game's classes that can change.</summary>
    public static Dictionary<string, string> OfClasses() => Game.GetTypes()
        .Where(static type => !type.ContainsGenericParameters && !type.Name.Contains('<'))
        .SelectMany(static type => type.GetFields(OwnFields & ~BindingFlags.Instance | BindingFlags.Static))
        .Where(static field => field is { IsLiteral: false, IsInitOnly: false }
            && !field.FieldType.IsAssignableTo(typeof(Delegate)))
        .Select(static field => ($"{field.DeclaringType!.FullName}.{NameOf(field)}", Describe(field.GetValue(null))))
        .Where(static field => field.Item2 is not null)
        .ToDictionary(static field => field.Item1, static field => field.Item2!);

    /// <summary>Returns a line for each field that has another value than in <paramref name="wanted"/>.</summary>
    /// <param name="state">The description.</param>
    /// <param name="wanted">The description of an object that has nothing to forget.</param>
    /// <param name="except">The names of fields that aren't compared, with their class's name if others have the same.</param>
    public static IEnumerable<string> DifferencesFrom(
        this Dictionary<string, string> state, Dictionary<string, string> wanted, string[] except) =>
        state.Where(field => wanted.TryGetValue(field.Key, out var value) && value != field.Value
                && !except.Any(name => field.Key.EndsWith($".{name}", StringComparison.Ordinal)
                    || field.Key.EndsWith($"/{name}", StringComparison.Ordinal) || field.Key == name))
            .Select(field => $"{field.Key} is {field.Value} instead of {wanted[field.Key]}");

    private static void Add(SceneObject part, SceneObject unit, string path, Dictionary<string, string> state)
    {
        if (part != unit)
            state[$"{path}Active"] = $"{part.Active}";
        foreach (var component in part.Components)
        {
            var name = $"{path}{component.GetType().Name}";
            state[$"{name}.Enabled"] = $"{component.Enabled}";
            state[$"{name}.routines"] = $"{((ICollection?)Routines.GetValue(component))?.Count ?? 0} run";
            if (component is BehaviourTree { Instance: { } tree })
            {
                foreach (var variable in tree.Variables)
                    state[$"{name}.{variable.Name}"] = Describe(variable.Content, unit)!;
            }
            if (component.GetType().Assembly != typeof(Component).Assembly)
                AddFields(component, unit, name, state, []);
        }
        var names = new Dictionary<string, int>();
        foreach (var child in part.Children)
        {
            var number = names[child.Name] = names.GetValueOrDefault(child.Name) + 1;
            Add(child, unit, $"{path}{child.Name}{(number > 1 ? $" {number}" : "")}/", state);
        }
    }

    private static void AddFields(
        object of, SceneObject unit, string name, Dictionary<string, string> state, HashSet<object> seen)
    {
        if (!seen.Add(of))
            return;
        foreach (var field in FieldsOf(of.GetType()))
        {
            var value = field.GetValue(of);
            var path = $"{name}.{NameOf(field)}";
            if (value is not null && IsHelper(value))
                AddFields(value, unit, path, state, seen);
            else if (Describe(value, unit) is { } text)
                state[path] = text;
        }
    }

    // The compiler names the field of a property "<Property>k__BackingField".
    private static string NameOf(FieldInfo field) =>
        field.Name.Split('<', '>') is [_, var property, ..] ? property : field.Name;

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (Known.TryGetValue(type, out var known))
            return known;
        var fields = new List<FieldInfo>();
        for (var one = type; one is not null && one != typeof(Component) && one != typeof(object); one = one.BaseType)
            fields.AddRange(one.GetFields(OwnFields));
        return Known[type] = [.. fields];
    }

    /// <summary>Whether a value is an object of the game that belongs to a component, such as a soldier's weapons.</summary>
    private static bool IsHelper(object value) =>
        value.GetType() is { IsClass: true } type && type.Assembly == Game
            && value is not (Component or Delegate or SyncedPart or IEnumerable)
            && !type.IsDefined(typeof(CompilerGeneratedAttribute));

    /// <summary>Returns null for what isn't compared: places, times, and the unit's own parts.</summary>
    private static string? Describe(object? value, SceneObject? unit = null) => value switch
    {
        null => "nobody",
        SceneObject or Component when !value.IsAlive() => "nobody",
        SceneObject one => one.Root == unit?.Root ? null : $"{one}",
        Component one => one.Object.Root == unit?.Root ? null : $"{one}",
        SyncedPart when value.GetType().GetProperty("Value")?.GetValue(value) is { } synced =>
            Describe(synced, unit) ?? $"{synced}",
        Delegate listeners => $"{listeners.GetInvocationList().Length} listeners",
        Routine routine => routine.IsRunning ? "runs" : "nobody",
        ICollection items => $"{items.Count} items",
        float number => $"{MathF.Round(number, 2) + 0:0.##}",
        Vector2 pair => $"{pair:0.##}",
        string or bool or Enum or int or uint or byte or short or sbyte or ushort => $"{value}",
        _ => null,
    };
}
