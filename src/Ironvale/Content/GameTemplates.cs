using System.Reflection;

namespace Ironvale.Content;

/// <summary>
/// All templates that classes of this folder keep in static fields. Files name them, and servers tell clients which one to copy,
/// so they must be known before anybody has used one.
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

    /// <summary>The template that a file names; null for an empty name.</summary>
    public static Template? Require(string file, string entry, string name) =>
        name.Length == 0 ? null
        : All.FirstOrDefault(template => template.Name == name)
            ?? throw ContentFile.Fail(file, entry, $"there is no template \"{name}\".");
}
