using System.Reflection;

namespace Ironvale.Content;

/// <summary>
/// All templates in static fields of the classes in "Content". The data files refer to them by name, and servers tell clients
/// which one to use, so all must be known before the first is used.
/// </summary>
public static class GameTemplates
{
    public static IReadOnlyList<Template> All { get; } = [.. typeof(GameTemplates).Assembly.GetTypes()
        .Where(static type => type.Namespace?.StartsWith(typeof(GameTemplates).Namespace!, StringComparison.Ordinal) == true
            && !type.ContainsGenericParameters)
        .SelectMany(static type =>
            type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        .Where(static field => field.FieldType == typeof(Template))
        .Select(static field => (Template?)field.GetValue(null))
        .OfType<Template>()];

    /// <summary>Returns the template that a file names, or null for an empty name.</summary>
    public static Template? Require(string file, string entry, string name) =>
        name.Length == 0 ? null
        : All.FirstOrDefault(template => template.Name == name)
            ?? throw ContentFile.Fail(file, entry, $"there is no template \"{name}\".");
}
