using System.Runtime.InteropServices;

namespace Ironvale.Engine.UI;

/// <summary>What determines the colour of a quad's pixels.</summary>
internal enum Ink
{
    Plain = 0,

    /// <summary>The vertex colour, with the opacity from the glyph atlas.</summary>
    Glyph = 1,

    Texture = 2,

    /// <summary>A render texture, whose colours are premultiplied with their opacity.</summary>
    Rendered = 3,

    /// <summary>The vertex colour, with the opacity from a texture.</summary>
    Silhouette = 4,
}

/// <summary>
/// A corner of a quad. Every quad shows a box with rounded corners, whose edge the shader smooths. <see cref="Point"/> is
/// the corner relative to the centre of the box.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal record struct DrawVertex
{
    public Vector2 Position;
    public Vector2 TexCoord;
    public Vector4 Colour;
    public Vector2 Point;
    public Vector2 HalfSize;

    /// <summary>
    /// The radius of the corners, the width of the soft edge, and the width of the border, which is 0 for a filled box.
    /// </summary>
    public Vector3 Shape;

    /// <summary>The <see cref="Ink"/>, plus how grey the quad is, from 0 to less than 1.</summary>
    public float Paint;

    public static DrawVertex Between(in DrawVertex a, in DrawVertex b, float t) => a with
    {
        Position = Vector2.Lerp(a.Position, b.Position, t),
        TexCoord = Vector2.Lerp(a.TexCoord, b.TexCoord, t),
        Colour = Vector4.Lerp(a.Colour, b.Colour, t),
        Point = Vector2.Lerp(a.Point, b.Point, t),
    };
}
