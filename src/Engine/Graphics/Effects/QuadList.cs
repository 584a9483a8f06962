using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics;

/// <summary>A corner in the graphics card's format. The colour is premultiplied with its opacity.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
internal readonly record struct QuadCorner(Vector3 Position, Vector2 TexCoord, Rgba Colour);

/// <summary>
/// Consecutive quads that share a texture, or that erase what was drawn before them. First and Count are numbers of corners: each
/// quad has six.
/// </summary>
internal readonly record struct QuadRun(Texture Texture, int First, int Count, bool Clears = false);

/// <summary>
/// Collects the flat effects and the marks on the ground, in drawing order. One instance serves all frames.
/// </summary>
internal sealed class QuadList
{
    private QuadCorner[] corners = new QuadCorner[6 * 256];
    private int count;

    public List<QuadRun> Runs { get; } = [];

    public ReadOnlySpan<QuadCorner> Corners => corners.AsSpan(0, count);

    public void Clear()
    {
        Runs.Clear();
        count = 0;
    }

    /// <summary>Premultiplies a colour with its opacity. With a glow of 1 it only adds light.</summary>
    public static Rgba Blend(Color colour, float glow) =>
        new Color(colour.R * colour.A, colour.G * colour.A, colour.B * colour.A, colour.A * (1 - glow));

    /// <summary>Adds a parallelogram around its centre. The texture's top is at the end of <paramref name="up"/>.</summary>
    public void Add(Texture texture, Rect region, Vector3 centre, Vector3 right, Vector3 up, Rgba colour) =>
        Add(texture,
            new(centre - right + up, region.Position, colour),
            new(centre + right + up, new Vector2(region.MaxX, region.Y), colour),
            new(centre + right - up, new Vector2(region.MaxX, region.MaxY), colour),
            new(centre - right - up, new Vector2(region.X, region.MaxY), colour));

    /// <summary>Erases what was drawn before inside a parallelogram around its centre.</summary>
    public void Clear(Vector3 centre, Vector3 right, Vector3 up)
    {
        Runs.Add(new QuadRun(Sprites.Atlas.Texture, count, 0, Clears: true));
        Add(Sprites.Atlas.Texture, Sprites.Soft, centre, right, up, default);
        // A new run, so that quads added next don't join the erasing one.
        Runs.Add(new QuadRun(Sprites.Atlas.Texture, count, 0));
    }

    /// <summary>Adds a quad, whose corners are given in order around it.</summary>
    public void Add(Texture texture, in QuadCorner a, in QuadCorner b, in QuadCorner c, in QuadCorner d)
    {
        if (count + 6 > corners.Length)
            Array.Resize(ref corners, corners.Length * 2);
        var to = corners.AsSpan(count, 6);
        to[0] = a;
        to[1] = b;
        to[2] = c;
        to[3] = a;
        to[4] = c;
        to[5] = d;
        if (Runs.Count > 0 && Runs[^1].Texture == texture)
            Runs[^1] = Runs[^1] with { Count = Runs[^1].Count + 6 };
        else
            Runs.Add(new QuadRun(texture, count, 6));
        count += 6;
    }
}
