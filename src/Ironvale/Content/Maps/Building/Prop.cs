using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>A kind of thing that stands on maps. Its meshes stand on y = 0, with their front towards positive z.</summary>
/// <param name="Looks">The possible meshes. Each copy on a map gets a random one.</param>
/// <param name="Size">The size of the collision box in metres. Things without a size have no collider.</param>
/// <param name="IsRound">Whether the collider is a column as wide as the box.</param>
/// <param name="Glow">The mesh of the parts that shine by themselves.</param>
public sealed record Prop(Mesh[] Looks, Vector3 Size = default, bool IsRound = false, Mesh? Glow = null)
{
    /// <summary>Builds several meshes for one kind of thing. The function gets the index of each.</summary>
    public static Mesh[] Variants(int count, Func<MeshBuilder, int, MeshBuilder> build) =>
        [.. Enumerable.Range(0, count).Select(i => build(new MeshBuilder().Vary(0.05f), i).Build("prop"))];

    /// <summary>
    /// Builds several meshes for one kind of thing. Their colours go in equal steps from the first given colour to the second.
    /// </summary>
    public static Mesh[] Variants(int count, int from, int to, Func<MeshBuilder, int, MeshBuilder> build) =>
        Variants(count, (b, i) =>
            build(b.In(Color.Lerp(Color.FromRgb(from), Color.FromRgb(to), i / MathF.Max(1, count - 1)), false), i));
}
