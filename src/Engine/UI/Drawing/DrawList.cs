using System.Runtime.InteropServices;
using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>
/// Consecutive quads that share a texture. Text and plain shapes don't use this texture, so they can belong to any run.
/// </summary>
internal record struct DrawRun(Texture? Texture, int FirstQuad, int Quads);

/// <summary>
/// Collects the quads of all canvases. It cuts them to the visible rectangles and uses as few runs as possible.
/// Coordinates are pixels from the bottom left corner of the screen. It also works without a window.
/// </summary>
internal sealed partial class DrawList
{
    private readonly List<DrawVertex> vertices = [];
    private readonly List<DrawRun> runs = [];

    /// <summary>Transforms from the element that is being drawn to the screen.</summary>
    public Matrix3x2 Transform { get; set; }

    /// <summary>The part of the screen to which everything is cut.</summary>
    public Rect Clip { get; set; }

    /// <summary>A colour that is multiplied with all others.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Whether pictures are drawn as shapes in the tint's colour.</summary>
    public bool IsSilhouette { get; set; }

    public ReadOnlySpan<DrawVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public ReadOnlySpan<DrawRun> Runs => CollectionsMarshal.AsSpan(runs);

    public void Clear()
    {
        vertices.Clear();
        runs.Clear();
    }

    private float Scale => MathF.Sqrt(MathF.Abs(Transform.GetDeterminant()));

    private bool IsUpright => Transform is { M12: 0, M21: 0, M11: > 0, M22: > 0 };

    private Vector4 Inked(Color colour) =>
        new(colour.R * Tint.R, colour.G * Tint.G, colour.B * Tint.B, MathF.Min(1, colour.A * Tint.A));

    /// <summary>Adds a quad, whose corners are given in order around it, in screen coordinates.</summary>
    private void Add(Texture? texture, in DrawVertex a, in DrawVertex b, in DrawVertex c, in DrawVertex d)
    {
        var low = Vector2.Min(Vector2.Min(a.Position, b.Position), Vector2.Min(c.Position, d.Position));
        var high = Vector2.Max(Vector2.Max(a.Position, b.Position), Vector2.Max(c.Position, d.Position));
        if (low.X >= Clip.MaxX || low.Y >= Clip.MaxY || high.X <= Clip.X || high.Y <= Clip.Y)
            return;
        var first = vertices.Count / 4;
        if (low.X >= Clip.X && low.Y >= Clip.Y && high.X <= Clip.MaxX && high.Y <= Clip.MaxY)
            Append(a, b, c, d);
        else
            AddCut([a, b, c, d]);
        Join(texture, first, vertices.Count / 4 - first);
    }

    private void Append(in DrawVertex a, in DrawVertex b, in DrawVertex c, in DrawVertex d)
    {
        var count = vertices.Count;
        CollectionsMarshal.SetCount(vertices, count + 4);
        var quad = CollectionsMarshal.AsSpan(vertices)[count..];
        quad[0] = a;
        quad[1] = b;
        quad[2] = c;
        quad[3] = d;
    }

    private void Join(Texture? texture, int first, int quads)
    {
        if (quads == 0)
            return;
        if (runs.Count > 0 && (texture is null || runs[^1].Texture is null || runs[^1].Texture == texture))
            runs[^1] = new DrawRun(texture ?? runs[^1].Texture, runs[^1].FirstQuad, runs[^1].Quads + quads);
        else
            runs.Add(new DrawRun(texture, first, quads));
    }

    // Cuts the quad at each side of the clip rectangle, and adds the rest as a fan of quads.
    private void AddCut(ReadOnlySpan<DrawVertex> quad)
    {
        Span<DrawVertex> polygon = stackalloc DrawVertex[12];
        Span<DrawVertex> cut = stackalloc DrawVertex[12];
        quad.CopyTo(polygon);
        var count = quad.Length;
        for (var side = 0; side < 4 && count > 0; side++)
        {
            count = Cut(polygon[..count], cut, side);
            var swapped = polygon;
            polygon = cut;
            cut = swapped;
        }
        for (var i = 1; i + 1 < count; i += 2)
            Append(polygon[0], polygon[i], polygon[i + 1], polygon[Math.Min(i + 2, count - 1)]);
    }

    private int Cut(ReadOnlySpan<DrawVertex> polygon, Span<DrawVertex> kept, int side)
    {
        var count = 0;
        var previous = polygon[^1];
        var before = Inside(previous.Position, side);
        foreach (ref readonly var corner in polygon)
        {
            var now = Inside(corner.Position, side);
            if (before * now < 0)
                kept[count++] = DrawVertex.Between(previous, corner, before / (before - now));
            if (now >= 0)
                kept[count++] = corner;
            previous = corner;
            before = now;
        }
        return count;
    }

    // The distance of a point from one side of the clip rectangle; positive inside.
    private float Inside(Vector2 point, int side) => side switch
    {
        0 => point.X - Clip.X,
        1 => Clip.MaxX - point.X,
        2 => point.Y - Clip.Y,
        _ => Clip.MaxY - point.Y,
    };
}
