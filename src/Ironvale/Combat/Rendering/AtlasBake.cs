using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>Describes where the textures of several materials are in a combined texture.</summary>
/// <param name="Name">The name in log messages.</param>
/// <param name="Combined">The materials that replace the original ones.</param>
/// <param name="Parts">The parts: one for each original material of each object.</param>
public sealed record AtlasBake(string Name, IReadOnlyList<Material> Combined, IReadOnlyList<AtlasBake.Part> Parts)
{
    /// <param name="Source">The original material.</param>
    /// <param name="Owner">The name of the object that had the material.</param>
    /// <param name="Region">The area in the combined texture, whose width and height are 1.</param>
    public sealed record Part(Material Source, string Owner, Rect Region);
}
