/*
 * Searches the object graph by reflection for destroyed scene objects that can still be reached.
 * The constructor reads the static fields of the searched assemblies and hands each value to Meet,
 * which records new objects and queues them; Follow then takes them from the queue and passes on
 * what their fields and array elements refer to. Each object is stored with the one that led to
 * it, so Destroyed can walk back to the static field and describe the way.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.Match;

namespace Ironvale.Tests;

/// <summary>
/// Finds destroyed objects that the program still remembers, and so keeps in memory. The search begins at all static fields and
/// follows all references.
/// </summary>
internal sealed class Remembered
{
    /// <summary>
    /// DeclaredOnly returns one level of a class hierarchy at a time. FieldsOf visits the base
    /// types itself, because reflection does not return private fields of a base class for a
    /// derived type.
    /// </summary>
    private const BindingFlags OwnFields =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Assembly[] Searched =
        [typeof(SceneObject).Assembly, typeof(MasterServerBehaviour).Assembly, typeof(GameManager).Assembly];

    /// <summary>
    /// Both caches depend on types alone, so they stay valid from one search to the next.
    /// </summary>
    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];
    private static readonly Dictionary<Type, bool> Leads = [];

    // What was found, each with the object that led there.
    private readonly Dictionary<object, (object? From, string Field)> found = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// First in, first out: objects are reached by a shortest chain of references, which keeps the
    /// descriptions short.
    /// </summary>
    private readonly Queue<object> open = [];

    private Remembered()
    {
        // Static fields of an open generic type cannot be read, as its type arguments are unknown.
        foreach (var type in Searched.SelectMany(static one => one.GetTypes()).Where(static one => !one.ContainsGenericParameters))
        {
            foreach (var field in type.GetFields(OwnFields))
            {
                if (field is { IsStatic: true, IsLiteral: false } && CanLead(field.FieldType))
                    Meet(field.GetValue(null), null, $"{type.Name}.{field.Name}");
            }
        }
        while (open.TryDequeue(out var next))
            Follow(next);
    }

    /// <summary>
    /// Describes the fields that lead from a static one to each destroyed object or component. Leaves out those that only other
    /// destroyed ones know.
    /// </summary>
    public static IEnumerable<string> Destroyed()
    {
        var search = new Remembered();
        // If a live object refers to a destroyed one that refers to another destroyed one, only
        // the first is listed, since the way to the second passes through it.
        return search.found.Keys.Where(IsDestroyed).Where(one => !search.WayTo(one).Any(IsDestroyed)).Select(search.Describe);
    }

    private static bool IsDestroyed(object one) => one is SceneObject or Component && !one.IsAlive();

    private IEnumerable<object> WayTo(object one)
    {
        // A null origin marks an object that a static field refers to directly.
        for (var from = found[one].From; from is not null; from = found[from].From)
            yield return from;
    }

    private string Describe(object one) =>
        string.Join(" > ", WayTo(one).Reverse().Append(one).Select(step => found[step].Field).Append(one.GetType().Name));

    private void Follow(object one)
    {
        foreach (var field in FieldsOf(one.GetType()))
            Meet(field.GetValue(one), one, $"{one.GetType().Name}.{field.Name}");
        // Lists and dictionaries need no case of their own, because their elements sit in arrays
        // held by their fields.
        if (one is not Array array || !CanLead(array.GetType().GetElementType()!))
            return;
        foreach (var item in array)
            Meet(item, one, "[]");
    }

    private void Meet(object? value, object? from, string field)
    {
        // Weak references do not keep their targets in memory, so following them would report
        // objects that can be collected.
        if (value is null or string or Pointer or MemberInfo or Assembly or Module or Thread || IsWeak(value.GetType()))
            return;
        if (value is not ValueType)
        {
            // The first way found is kept. Refusing known objects also ends the search in cycles.
            if (found.TryAdd(value, (from, field)))
                open.Enqueue(value);
            return;
        }
        // A value is a part of the object that has it.
        foreach (var part in FieldsOf(value.GetType()))
            Meet(part.GetValue(value), from, $"{field}.{part.Name}");
    }

    private static bool IsWeak(Type type) => type == typeof(WeakReference) || (type.IsGenericType
        && (type.GetGenericTypeDefinition() == typeof(WeakReference<>)
            || type.GetGenericTypeDefinition() == typeof(ConditionalWeakTable<,>)));

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (Fields.TryGetValue(type, out var known))
            return known;
        var fields = new List<FieldInfo>();
        for (var level = type; level is not null; level = level.BaseType)
            fields.AddRange(level.GetFields(OwnFields).Where(static field => !field.IsStatic && CanLead(field.FieldType)));
        return Fields[type] = [.. fields];
    }

    /// <summary>Whether a value of a type can refer to objects.</summary>
    private static bool CanLead(Type type)
    {
        // Primitives must be sorted out before the recursion below: the runtime's int, for
        // example, has a field of type int.
        if (type.IsPrimitive || type.IsEnum || type.IsPointer || type.IsFunctionPointer || type.IsByRefLike || type == typeof(string))
            return false;
        // The declared type may be object or an interface, so what a reference leads to is known
        // only from the value.
        if (!type.IsValueType)
            return true;
        if (!Leads.TryGetValue(type, out var known))
            Leads[type] = known = type.GetFields(OwnFields).Any(field => !field.IsStatic && CanLead(field.FieldType));
        return known;
    }
}
