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

    /// <summary>
    /// Describes the static fields of the game's classes. Leaves out lists of objects, because units stay in them while they are
    /// in the pool.
    /// </summary>
    public static Dictionary<string, string> OfClasses()
    {
        var state = new Dictionary<string, string>();
        foreach (var field in Game.GetTypes()
            .Where(static type => !type.ContainsGenericParameters && !type.Name.Contains('<'))
            .SelectMany(static type => type.GetFields(OwnFields & ~BindingFlags.Instance | BindingFlags.Static)))
        {
            var name = $"{field.DeclaringType!.FullName}.{NameOf(field)}";
            if (!field.IsLiteral && !(field.IsInitOnly && field.FieldType.GetGenericArguments().Any(IsObject))
                && !IsAmong(Leftovers.Searches, name))
                AddValue(field.GetValue(null), null, name, state, new(ReferenceEqualityComparer.Instance));
        }
        return state;
    }

    /// <summary>Returns a line for each field that has another value than in <paramref name="wanted"/>.</summary>
    /// <param name="state">The description.</param>
    /// <param name="wanted">The description of an object that has nothing to forget.</param>
    /// <param name="except">The names of fields that aren't compared, with their class's name if others have the same.</param>
    public static IEnumerable<string> DifferencesFrom(
        this Dictionary<string, string> state, Dictionary<string, string> wanted, string[] except) =>
        state.Where(field => wanted.TryGetValue(field.Key, out var value) && value != field.Value
                && !IsAmong(except, field.Key))
            .Select(field => $"{field.Key} is {field.Value} instead of {wanted[field.Key]}");

    /// <summary>Whether a field, or one that contains it, has one of the names.</summary>
    public static bool IsAmong(string[] names, string field)
    {
        var path = $".{field.Replace('/', '.').Replace('[', '.')}.";
        return names.Any(name => path.Contains($".{name}.", StringComparison.Ordinal));
    }

    private static void Add(SceneObject part, SceneObject unit, string path, Dictionary<string, string> state)
    {
        if (part != unit)
            state[$"{path}Active"] = $"{part.Active}";
        state[$"{path}Layer"] = $"{part.Layer}";
        var kinds = new Dictionary<Type, int>();
        foreach (var component in part.Components)
        {
            var order = kinds[component.GetType()] = kinds.GetValueOrDefault(component.GetType()) + 1;
            var name = $"{path}{component.GetType().Name}{(order > 1 ? $".{order}" : "")}";
            state[$"{name}.Enabled"] = $"{component.Enabled}";
            state[$"{name}.routines"] = $"{((ICollection?)Routines.GetValue(component))?.Count ?? 0} run";
            if (component is BehaviourTree { Instance: { } tree })
            {
                foreach (var variable in tree.Variables)
                    state[$"{name}.{variable.Name}"] = Describe(variable.Content, unit)!;
            }
            if (component.GetType().Assembly != typeof(Component).Assembly)
                AddFields(component, unit, name, state, new(ReferenceEqualityComparer.Instance));
            else
                AddSwitches(component, name, state);
        }
        var names = new Dictionary<string, int>();
        foreach (var child in part.Children)
        {
            var number = names[child.Name] = names.GetValueOrDefault(child.Name) + 1;
            Add(child, unit, $"{path}{child.Name}{(number > 1 ? $" {number}" : "")}/", state);
        }
    }

    /// <summary>Describes the switches of a part of the engine, such as whether a body is moved by forces.</summary>
    private static void AddSwitches(Component component, string name, Dictionary<string, string> state)
    {
        foreach (var one in component.GetType().GetProperties())
        {
            if (one is { CanWrite: true, CanRead: true } && one.PropertyType == typeof(bool))
                state[$"{name}.{one.Name}"] = $"{one.GetValue(component)}";
        }
    }

    private static void AddFields(
        object of, SceneObject? unit, string name, Dictionary<string, string> state, HashSet<object> seen)
    {
        if (!seen.Add(of))
            return;
        foreach (var field in FieldsOf(of.GetType()))
            AddValue(field.GetValue(of), unit, $"{name}.{NameOf(field)}", state, seen);
    }

    private static void AddValue(
        object? value, SceneObject? unit, string path, Dictionary<string, string> state, HashSet<object> seen)
    {
        // A list that is sent to clients.
        if (value is SyncedPart && value.GetType().GetProperty("Items") is { } list)
            value = list.GetValue(value);
        if (value is not null && IsHelper(value))
            AddFields(value, unit, path, state, seen);
        else if (Describe(value, unit) is { } text)
            state[path] = text;
        if (value is IDictionary pairs)
        {
            foreach (DictionaryEntry pair in pairs)
                AddValue(pair.Value, unit, $"{path}[{pair.Key}]", state, seen);
        }
        else if (value is IEnumerable items and not string)
        {
            var number = 0;
            foreach (var item in items)
                AddValue(item, unit, $"{path}[{number++}]", state, seen);
        }
    }

    private static bool IsObject(Type type) =>
        type.IsInterface || type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component));

    // The compiler names the field of a property "<Property>k__BackingField".
    public static string NameOf(FieldInfo field) =>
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

    /// <summary>
    /// Whether a value is an object or a record of the game that belongs to a component, such as a soldier's weapons.
    /// </summary>
    private static bool IsHelper(object value) =>
        value.GetType() is { IsEnum: false } type && type.Assembly == Game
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
        string text => text,
        IEnumerable items => $"{items.Cast<object?>().Count()} items",
        float number => $"{MathF.Round(number, 2) + 0:0.##}",
        Vector2 pair => $"{pair:0.##}",
        bool or Enum or int or uint or byte or short or sbyte or ushort => $"{value}",
        _ => null,
    };
}
