using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>Where the textures of several materials lie since they were put into one.</summary>
/// <param name="Name">For messages.</param>
/// <param name="Combined">The materials that replace the old ones.</param>
/// <param name="Parts">One for each old material of each object.</param>
public sealed record AtlasBake(string Name, IReadOnlyList<Material> Combined, IReadOnlyList<AtlasBake.Part> Parts)
{
    /// <param name="Source">The old material.</param>
    /// <param name="Owner">The name of the object that had it.</param>
    /// <param name="Region">The place in the combined texture, whose sides count as 1.</param>
    public sealed record Part(Material Source, string Owner, Rect Region);
}
