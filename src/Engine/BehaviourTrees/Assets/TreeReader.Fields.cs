/*
 * Turns the JSON value of a task's field into a function that makes the field's content once the
 * variables of a tree instance are known. ReadField finds the field and hands the value to
 * ReadShared or ReadContent, which both end in ReadValue for fixed values. Mistakes in the file
 * come up while reading, not when the functions run later. Names with a $ are looked up in the
 * reader's variables, so these must be declared before any task is read.
 */
using System.Reflection;
using System.Text.Json;

namespace Ironvale.Engine.BehaviourTrees;

internal sealed partial class TreeReader
{
    /// <summary>
    /// FieldsOf lists the fields of the class itself before those of its base classes, so if a name
    /// occurs twice, the field of the derived class is taken.
    /// </summary>
    private FieldSetting ReadField(Type task, string name, JsonElement value, JsonElement siblings, string entry)
    {
        var fields = TreeTypes.FieldsOf(task);
        // Case is ignored, unless two fields differ only in it.
        var field = fields.FirstOrDefault(field => field.Name == name)
            ?? fields.FirstOrDefault(field => field.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
            ?? throw Mistake(
                $"{entry}.{name}", $"there is no such field. Known are {string.Join(", ", fields.Select(field => field.Name))}");
        entry = $"{entry}.{name}";
        // The other field's variable decides the type here. If it is bound to a float variable,
        // this field accepts another float variable or a plain number.
        if (field.GetCustomAttribute<SameKindAsAttribute>() is { } other)
            return new FieldSetting(field, ReadShared(value, TypeBoundTo(other.Field, siblings, entry), entry));
        return new FieldSetting(field, ReadContent(value, field.FieldType, entry));
    }

    private Func<TreeVariables, object?> ReadContent(JsonElement value, Type type, string entry)
    {
        if (type.IsAssignableTo(typeof(Shared)))
            return ReadShared(value, type, entry);
        // A null instead of the array doesn't enter here. It falls through to ReadValue.
        if (type.GetElementType() is { } item && item.IsAssignableTo(typeof(Shared)) && value.ValueKind == JsonValueKind.Array)
        {
            Func<TreeVariables, object?>[] makers =
                [.. value.EnumerateArray().Select((element, index) => ReadShared(element, item, $"{entry}[{index}]"))];
            // The array is created with the field's own element type, because an object[] can't be
            // assigned to a field of a more specific array type.
            return known =>
            {
                var made = Array.CreateInstance(item, makers.Length);
                for (var i = 0; i < makers.Length; i++)
                    made.SetValue(makers[i](known), i);
                return made;
            };
        }
        // In a string field, a text that starts with $ is kept as it stands.
        if (VariableName(value) is { } variable && type != typeof(string))
            throw Mistake(entry, $"this field is fixed and can't follow the variable {variable}");
        var read = ReadValue(value, type, entry);
        return _ => read();
    }

    private Func<TreeVariables, object?> ReadShared(JsonElement value, Type type, string entry)
    {
        if (VariableName(value) is { } name)
        {
            if (!variables.TryGetValue(name, out var variable))
                throw Mistake(entry, $"the variable {name} is not declared");
            if (!variable.SharedType.IsAssignableTo(type))
                throw Mistake(entry, $"{name} is of kind {KindOf(variable.SharedType)}, but this field of kind {KindOf(type)}");
            // This hands out the tree's own variable object, not a copy, so tasks that name the
            // same variable see each other's changes.
            return known => known.Find(name);
        }
        if (value.ValueKind == JsonValueKind.Null)
            return _ => null;
        // A field of the plain base type accepts a variable of any kind. For a fixed value, the
        // JSON itself has to tell the kind.
        if (type == typeof(Shared))
            type = SharedTypeOf(value, entry);
        var read = ReadValue(value, ValueTypeOf(type), entry);
        // A fixed value is wrapped in a new object on each call, so a task that changes it doesn't
        // affect others.
        return _ =>
        {
            var own = (Shared)Activator.CreateInstance(type)!;
            own.Content = read();
            return own;
        };
    }

    /// <summary>
    /// Reads the value once to check it. The returned function reads it again for each task, so that no two tasks share a
    /// list.
    /// </summary>
    private Func<object?> ReadValue(JsonElement? value, Type type, string entry)
    {
        // No element means that a variable was declared without a first value. A null written in
        // the JSON is an element and is read below.
        if (value is not { } given)
            return () => TreeValues.Empty(type);
        try
        {
            TreeValues.Read(given, type);
        }
        catch (FormatException e)
        {
            throw Mistake(entry, e.Message);
        }
        return () => TreeValues.Read(given, type);
    }

    /// <summary>
    /// The order of the fields in the file doesn't matter, since the whole object is searched. A
    /// fixed value in the other field isn't enough: it must name a declared variable.
    /// </summary>
    private Type TypeBoundTo(string field, JsonElement siblings, string entry)
    {
        foreach (var sibling in siblings.EnumerateObject())
        {
            if (sibling.Name.Equals(field, StringComparison.OrdinalIgnoreCase)
                && VariableName(sibling.Value) is { } name && variables.TryGetValue(name, out var variable))
                return variable.SharedType;
        }
        throw Mistake(entry, $"bind {field} to a variable first: it decides what this field can hold");
    }

    /// <summary>
    /// Numbers become floats, even whole ones such as 3. Null doesn't get here, because ReadShared
    /// handles it first.
    /// </summary>
    private Type SharedTypeOf(JsonElement value, string entry) => value.ValueKind switch
    {
        JsonValueKind.Number => typeof(Shared<float>),
        JsonValueKind.String => typeof(Shared<string>),
        JsonValueKind.True or JsonValueKind.False => typeof(Shared<bool>),
        _ => throw Mistake(entry, "name a variable, a number, a text, true or false"),
    };

    /// <summary>
    /// "$Enemy" gives "Enemy"; "Enemy" without the sign gives null and is an ordinary text.
    /// </summary>
    private static string? VariableName(JsonElement value) =>
        value.ValueKind == JsonValueKind.String && value.GetString() is ['$', .. var name] ? name : null;

    private static string KindOf(Type shared) => TreeTypes.KindOf(ValueTypeOf(shared));

    /// <summary>
    /// Climbs the base classes, so a class derived from Shared&lt;float&gt; gives float, just as
    /// Shared&lt;float&gt; itself does. The plain Shared has no value type and gives object.
    /// </summary>
    private static Type ValueTypeOf(Type shared)
    {
        for (var level = shared; level is not null; level = level.BaseType)
        {
            if (level.IsGenericType && level.GetGenericTypeDefinition() == typeof(Shared<>))
                return level.GetGenericArguments()[0];
        }
        return typeof(object);
    }
}
