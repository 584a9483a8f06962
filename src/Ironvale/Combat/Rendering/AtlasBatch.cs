namespace Ironvale.Combat.Rendering;

/// <summary>
/// Lists templates whose textures are to be combined. Each row is one of them, or null where a template is missing.
/// </summary>
public sealed class AtlasBatch : Component
{
    public List<Template?> Rows { get; set; } = [];
}
