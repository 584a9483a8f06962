using System.Runtime.InteropServices;

namespace Ironvale.Engine.UI;

/// <summary>What a quad's colour comes from.</summary>
internal enum Ink
{
    Plain = 0,

    /// <summary>Coverage from the glyph atlas.</summary>
    Glyph = 1,

    Texture = 2,

    /// <summary>A texture that cameras drew, whose colours are multiplied with their opacity already.</summary>
    Rendered = 3,

    /// <summary>Only the opacity of a texture.</summary>
    Silhouette = 4,
}

/// <summary>
/// A corner of a quad. Every quad is the inside of a rounded box, whose edge the graphics card smooths:
/// <see cref="Point"/> is the corner seen from the box's middle.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal record struct DrawVertex
{
    public Vector2 Position;
    public Vector2 TexCoord;
    public Vector4 Colour;
    public Vector2 Point;
    public Vector2 HalfSize;

    /// <summary>Corner radius, width of the soft edge, width of the ring or 0 for a filled box.</summary>
    public Vector3 Shape;

    /// <summary>The <see cref="Ink"/>, plus how grey it is from 0 to just below 1.</summary>
    public float Paint;

    public static DrawVertex Between(in DrawVertex a, in DrawVertex b, float t) => a with
    {
        Position = Vector2.Lerp(a.Position, b.Position, t),
        TexCoord = Vector2.Lerp(a.TexCoord, b.TexCoord, t),
        Colour = Vector4.Lerp(a.Colour, b.Colour, t),
        Point = Vector2.Lerp(a.Point, b.Point, t),
    };
}
