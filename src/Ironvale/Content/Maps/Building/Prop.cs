using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>A kind of thing that stands about on maps. It stands on y = 0 and looks along z.</summary>
/// <param name="Looks">One of them is chosen by chance for each place.</param>
/// <param name="Size">Of the box that nobody gets through; none for what one drives over.</param>
/// <param name="IsRound">A column as wide as the box stands there instead.</param>
/// <param name="Glow">What of it shines by itself.</param>
public sealed record Prop(Mesh[] Looks, Vector3 Size = default, bool IsRound = false, Mesh? Glow = null)
{
    /// <summary>Several looks of one kind, each made with its number.</summary>
    public static Mesh[] Variants(int count, Func<MeshBuilder, int, MeshBuilder> build) =>
        [.. Enumerable.Range(0, count).Select(i => build(new MeshBuilder().Vary(0.05f), i).Build("prop"))];

    /// <summary>The same thing in colours between two.</summary>
    public static Mesh[] Variants(int count, int from, int to, Func<MeshBuilder, int, MeshBuilder> build) =>
        Variants(count, (b, i) =>
            build(b.In(Color.Lerp(Color.FromRgb(from), Color.FromRgb(to), i / MathF.Max(1, count - 1)), false), i));
}
