/*
 * Walks a record that was read from JSON, depth first, and reports the first value that breaks one
 * of its validation attributes. FindFault goes through tables, lists and the properties that
 * FieldsOf picks by reflection, building the path of the current value as it descends. The fields
 * of a type and their limits are gathered once and kept in a static dictionary. ContentFile runs
 * the walk after deserializing, and uses NameOf and IdOf to name the faulty entry and to find
 * repeated ids.
 */
using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Checks records against the limits that are declared as attributes of their properties or of their constructor's parameters.
/// </summary>
internal static class ContentRules
{
    /// <summary>The fields that can name an entry in messages, in order of preference.</summary>
    public static readonly string[] NamingFields = ["Id", "Name", "Key"];

    private static readonly Dictionary<Type, Field[]> Fields = [];

    /// <summary>The first mistake, as "field x: …", or null.</summary>
    public static string? FindFault(object? value, string path = "")
    {
        switch (value)
        {
            // Strings must be caught here, because they are also sequences of characters. Null has
            // nothing to descend into; whether it is allowed is up to the limits of the field that
            // holds it.
            case null or string:
                return null;
            // Must precede the case for sequences: a table enumerated as one yields key-value
            // pairs, whose type is in a System namespace, so its values would go unchecked.
            case IDictionary table:
                foreach (DictionaryEntry pair in table)
                {
                    if (FindFault(pair.Value, $"{path}.{pair.Key}") is { } inner)
                        return inner;
                }
                return null;
            case IEnumerable list:
                var index = 0;
                foreach (var item in list)
                {
                    // Positions in a path count from 0, unlike those in NameOf. The third item of
                    // "waves" gets the path "waves[2]", and its field Damage then becomes
                    // "waves[2].damage".
                    if (FindFault(item, $"{path}[{index++}]") is { } inner)
                        return inner;
                }
                return null;
        }
        foreach (var field in FieldsOf(value.GetType()))
        {
            var name = path.Length == 0 ? field.Name : $"{path}.{field.Name}";
            var held = field.Property.GetValue(value);
            // A field's own limits come before its content, so a list of the wrong length is
            // reported before a mistake in one of its items.
            if (field.FindFault(value, held) is { } own)
                return $"field {name}: {own}";
            if (FindFault(held, name) is { } inner)
                return inner;
        }
        return null;
    }

    public static string NameOf(object entry, int index)
    {
        foreach (var key in NamingFields)
        {
            // An empty or null name counts as none, and the next key is tried. If none is left,
            // index 0 gives "entry 1".
            if (entry.GetType().GetProperty(key)?.GetValue(entry)?.ToString() is { Length: > 0 } name)
                return $"entry \"{name}\"";
        }
        return $"entry {index + 1}";
    }

    /// <summary>The entry's id, or null if it has none. Ids must be unique in a file; names needn't be.</summary>
    public static string? IdOf(object entry) => entry.GetType().GetProperty(NamingFields[0])?.GetValue(entry) as string;

    private static Field[] FieldsOf(Type type)
    {
        if (Fields.TryGetValue(type, out var known))
            return known;
        // Only properties that a file can set are checked.
        var ours = type.IsPrimitive || type.IsEnum || type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true
            ? []
            : type.GetProperties(BindingFlags.Instance | BindingFlags.Public)
                .Where(p => p.SetMethod is { IsPublic: true } && p.GetIndexParameters().Length == 0
                    && !p.IsDefined(typeof(JsonIgnoreAttribute)))
                .Select(p => new Field(p, LimitsOf(type, p))).ToArray();
        return Fields[type] = ours;
    }

    /// <summary>
    /// An attribute on a positional record's parameter belongs to the parameter, not to the
    /// generated property, so both places are searched. They are matched by exact name.
    /// </summary>
    private static ValidationAttribute[] LimitsOf(Type type, PropertyInfo property)
    {
        var parameter = type.GetConstructors().SelectMany(c => c.GetParameters()).FirstOrDefault(p => p.Name == property.Name);
        return
        [
            .. property.GetCustomAttributes<ValidationAttribute>(),
            .. parameter?.GetCustomAttributes<ValidationAttribute>() ?? [],
        ];
    }

    private sealed record Field(PropertyInfo Property, ValidationAttribute[] Limits)
    {
        /// <summary>
        /// The name as it is spelled in the file, so DamagePerShot becomes damagePerShot.
        /// </summary>
        public string Name { get; } = JsonNamingPolicy.CamelCase.ConvertName(Property.Name);

        public string? FindFault(object owner, object? value)
        {
            foreach (var limit in Limits)
            {
                // A range says nothing about null, which passes here. Other values must be
                // convertible to a double.
                if (limit is RangeAttribute range)
                {
                    // The framework's own check would round 100.4 to 100 if the limits are whole numbers.
                    if (value is not null && !IsWithin(range, Convert.ToDouble(value, CultureInfo.InvariantCulture)))
                        return string.Create(
                            CultureInfo.InvariantCulture, $"{value} is not between {range.Minimum} and {range.Maximum}.");
                    continue;
                }
                var about = new ValidationContext(owner) { MemberName = Property.Name, DisplayName = Name };
                // A successful check returns null, so any result is a mistake.
                if (limit.GetValidationResult(value, about) is { } wrong)
                    return wrong.ErrorMessage;
            }
            return null;
        }

        /// <summary>
        /// Both limits are themselves allowed values.
        /// </summary>
        private static bool IsWithin(RangeAttribute range, double value) =>
            value >= Convert.ToDouble(range.Minimum, CultureInfo.InvariantCulture)
                && value <= Convert.ToDouble(range.Maximum, CultureInfo.InvariantCulture);
    }
}
