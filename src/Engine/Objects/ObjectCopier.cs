/*
 * Copies component settings through reflection, in two stages. Callers first enter each original
 * with its copy through Pair and then call FillSettings, because a reference can be redirected
 * only if its target is already in the table. FillSettings picks fields with SettingsOf and passes
 * their values through Map, which recurses into arrays, generic collections, owned objects and
 * structs. Owned objects join the same table as they are copied. What reflection finds out about
 * each type is cached in static dictionaries, which outlive the single copier.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Objects;

/// <summary>
/// Gives the copies of an object and of everything below it the originals' settings. In them, a reference to one of the originals
/// becomes a reference to its copy, also in event listeners. Other references stay the same.
/// </summary>
internal sealed class ObjectCopier
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, FieldInfo[]> Settings = [];
    private static readonly Dictionary<Type, FieldInfo[]> AllFields = [];
    private static readonly Dictionary<Type, bool> HoldsReferences = [];
    private static readonly Func<object, object> ShallowCopy =
        typeof(object).GetMethod(nameof(MemberwiseClone), BindingFlags.Instance | BindingFlags.NonPublic)!
            .CreateDelegate<Func<object, object>>();

    /// <summary>
    /// Compared by reference, so that two originals that count as equal still keep separate copies.
    /// </summary>
    private readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

    /// <summary>Copies the settings of all components, after all pairs of originals and copies are known.</summary>
    public void FillSettings()
    {
        // Works on a snapshot, since MapFields adds owned objects to the table meanwhile, which
        // would break the enumeration.
        foreach (var (original, copy) in copies.ToArray())
        {
            if (original is not Component)
                continue;
            foreach (var field in SettingsOf(original.GetType()))
            {
                // If both sides have a holder, the copy keeps its own and only takes over the
                // value. If either is null, the field is mapped like the others.
                if (field.GetValue(original) is ICopiedByValue holder && field.GetValue(copy) is ICopiedByValue twin)
                    twin.TakeValueOf(holder);
                else
                    field.SetValue(copy, Map(field.GetValue(original)));
            }
        }
    }

    public void Pair(object original, object copy) => copies.Add(original, copy);

    private object? Map(object? value)
    {
        if (value is null or string or Type)
            return value;
        // Also finds owned objects that were copied earlier, so two fields that share one still
        // share its copy.
        if (copies.TryGetValue(value, out var copy))
            return copy;
        var type = value.GetType();
        // What matches no case, such as a class instance without ICopiedWithOwner, stays shared by
        // original and copy.
        return value switch
        {
            Delegate listener => MapListener(listener),
            Array array => MapArray(array),
            IList list when type.IsGenericType => MapList(list),
            IDictionary dictionary when type.IsGenericType => MapDictionary(dictionary),
            ICopiedWithOwner => MapFields(value, ShallowCopy(value)),
            ValueType when NeedsMapping(type) => MapFields(value, ShallowCopy(value)),
            _ => value,
        };
    }

    private Delegate MapListener(Delegate listener) =>
        listener.Target is { } target && copies.TryGetValue(target, out var copy)
            ? Delegate.CreateDelegate(listener.GetType(), copy, listener.Method)
            : listener;

    private Array MapArray(Array array)
    {
        var copy = (Array)array.Clone();
        // For primitive elements the clone is enough.
        if (array.Rank == 1 && !array.GetType().GetElementType()!.IsPrimitive)
        {
            for (var i = 0; i < array.Length; i++)
                copy.SetValue(Map(array.GetValue(i)), i);
        }
        return copy;
    }

    private IList MapList(IList list)
    {
        var copy = (IList)Activator.CreateInstance(list.GetType())!;
        foreach (var item in list)
            copy.Add(Map(item));
        return copy;
    }

    private IDictionary MapDictionary(IDictionary dictionary)
    {
        var copy = (IDictionary)Activator.CreateInstance(dictionary.GetType())!;
        // Keys are mapped too: an entry filed under an original component is filed under its copy.
        foreach (DictionaryEntry entry in dictionary)
            copy.Add(Map(entry.Key)!, Map(entry.Value));
        return copy;
    }

    private object MapFields(object original, object copy)
    {
        // Entered before its fields are mapped, so that owned objects that refer to each other in
        // a circle don't recurse forever. Structs are left out, because each boxing makes a new
        // object that no later lookup could find.
        if (original is not ValueType)
            copies.Add(original, copy);
        // Setting null gives a field of a value type its default, such as 0.
        foreach (var field in FieldsOf(original.GetType()))
            field.SetValue(copy, field.IsDefined(typeof(NotAuthoredAttribute)) ? null : Map(field.GetValue(original)));
        return copy;
    }

    /// <summary>Whether a field of a type can refer to an object other than a text.</summary>
    public static bool HoldsReference(Type type) => type.IsValueType ? NeedsMapping(type) : type != typeof(string);

    private static bool NeedsMapping(Type type)
    {
        if (type.IsPrimitive || type.IsEnum)
            return false;
        if (!HoldsReferences.TryGetValue(type, out var holds))
        {
            HoldsReferences[type] = holds = FieldsOf(type).Any(static field => HoldsReference(field.FieldType));
        }
        return holds;
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        // Goes through the classes one by one, because reflection doesn't return the private
        // fields of base classes with those of a derived one.
        if (!AllFields.TryGetValue(type, out var fields))
            AllFields[type] = fields = [.. Levels(type, typeof(object)).SelectMany(level => level.GetFields(OwnFields))];
        return fields;
    }

    private static FieldInfo[] SettingsOf(Type type)
    {
        if (!Settings.TryGetValue(type, out var fields))
        {
            // Stops below Component, so the state that it declares itself, such as the hook slots,
            // isn't overwritten in the copy.
            Settings[type] = fields =
                [.. Levels(type, typeof(Component)).SelectMany(level => level.GetFields(OwnFields).Where(IsSetting))];
        }
        return fields;
    }

    private static IEnumerable<Type> Levels(Type type, Type until)
    {
        for (var level = type; level is not null && level != until; level = level.BaseType)
            yield return level;
    }

    private static bool IsSetting(FieldInfo field)
    {
        // The order of the checks matters: AuthoredAttribute wins over the exclusions below, so a
        // marked delegate field is copied.
        if (field.IsDefined(typeof(AuthoredAttribute)) || typeof(ICopiedByValue).IsAssignableFrom(field.FieldType))
            return true;
        if (field.IsDefined(typeof(NotAuthoredAttribute)) || typeof(Delegate).IsAssignableFrom(field.FieldType))
            return false;
        // A read-only field counts only if its content belongs to the component, such as a List.
        if (field.IsPublic)
            return !field.IsInitOnly || BelongsToOwner(field.FieldType);
        return field.IsDefined(typeof(CompilerGeneratedAttribute)) && PropertyOf(field) is { } property && IsSetting(property);
    }

    /// <summary>
    /// A property with a private setter is no setting, whereas a public one without a setter is if
    /// it holds, for example, a List.
    /// </summary>
    private static bool IsSetting(PropertyInfo property) =>
        property.GetMethod is { IsPublic: true }
        && !property.IsDefined(typeof(NotAuthoredAttribute))
        && (property.SetMethod is { IsPublic: true } || (property.SetMethod is null && BelongsToOwner(property.PropertyType)));

    private static bool BelongsToOwner(Type type) =>
        typeof(ICopiedWithOwner).IsAssignableFrom(type)
        || (type.IsGenericType && (typeof(IList).IsAssignableFrom(type) || typeof(IDictionary).IsAssignableFrom(type)));

    private static PropertyInfo? PropertyOf(FieldInfo backing)
    {
        // The compiler names the field of an automatic property "<Name>k__BackingField".
        var end = backing.Name.IndexOf('>');
        // For "<Health>k__BackingField", end is 7 and the range 1..7 gives "Health". Names that
        // begin with "<>" have end 1 and belong to no property.
        return backing.Name[0] == '<' && end > 1
            ? backing.DeclaringType!.GetProperty(backing.Name[1..end], OwnFields)
            : null;
    }
}
