using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

internal sealed partial class DrawList
{
    /// <summary>Draws a box with a vertical colour gradient.</summary>
    /// <param name="area">The box, relative to the element's pivot.</param>
    /// <param name="radius">The radius of the corners, at most half the shorter side.</param>
    /// <param name="top">The colour at the top.</param>
    /// <param name="bottom">The colour at the bottom.</param>
    /// <param name="soft">The width over which the edge fades, half of it on each side. For shadows.</param>
    /// <param name="ring">The width of the border, if only that is drawn; 0 fills the box.</param>
    public void Box(Rect area, float radius, Color top, Color bottom, float soft = 0, float ring = 0) =>
        Quad(area, Rect.One, null, Ink.Plain, Inked(top), Inked(bottom), new Vector3(radius, soft, ring), 0);

    /// <summary>Draws a part of a texture.</summary>
    /// <param name="area">The area to fill, relative to the element's pivot.</param>
    /// <param name="texture">The texture, which may be a <see cref="RenderTexture"/>.</param>
    /// <param name="region">The part of the texture, from 0 to 1, from its top left corner.</param>
    /// <param name="colour">The colour to multiply the texture with.</param>
    /// <param name="radius">The radius of the corners.</param>
    /// <param name="grey">How much the colours are replaced by grey, from 0 to 1.</param>
    /// <param name="soft">The width over which the edge fades, inside the area.</param>
    public void Picture(
        Rect area, Texture texture, Rect region, Color colour, float radius = 0, float grey = 0, float soft = 0)
    {
        var ink = IsSilhouette ? Ink.Silhouette : texture is RenderTexture ? Ink.Rendered : Ink.Texture;
        // The first row of a render texture is the lowest one.
        if (texture is RenderTexture)
            region = new Rect(region.X, 1 - region.Y, region.Width, -region.Height);
        if (soft > 0)
        {
            region = Within(region, region.Size * soft / area.Size);
            area = Within(area, new Vector2(soft));
        }
        Quad(area, region, texture, ink, Inked(colour), Inked(colour), new Vector3(radius, soft, 0), grey);

        static Rect Within(Rect all, Vector2 less) =>
            new(all.X + less.X / 2, all.Y + less.Y / 2, all.Width - less.X, all.Height - less.Y);
    }

    /// <summary>Draws a straight line with round ends.</summary>
    public void Line(Vector2 from, Vector2 to, float width, Color colour)
    {
        var along = to - from;
        var before = Transform;
        var length = along.Length();
        if (length > 0)
            Transform = new Matrix3x2(
                along.X / length, along.Y / length, -along.Y / length, along.X / length, from.X, from.Y) * before;
        else
            Transform = Matrix3x2.CreateTranslation(from) * before;
        Box(new Rect(-width / 2, -width / 2, length + width, width), width / 2, colour, colour);
        Transform = before;
    }

    private void Quad(Rect area, Rect region, Texture? texture, Ink ink, Vector4 top, Vector4 bottom, Vector3 shape, float grey)
    {
        if (area.Width <= 0 || area.Height <= 0 || (top.W <= 0 && bottom.W <= 0))
            return;
        var transform = Transform;
        var pixel = 1 / MathF.Max(Scale, 0.01f);
        if (IsUpright)
        {
            // An upright box is measured in pixels. Its edges lie on whole pixels to be sharp, unless they fade.
            shape *= Scale;
            shape.Z = shape.Z > 0 ? MathF.Max(1, MathF.Round(shape.Z)) : 0;
            area = ToPixels(area, snap: shape.Y == 0);
            transform = Matrix3x2.Identity;
            pixel = 1;
        }
        var half = area.Size / 2;
        var outer = half + new Vector2(pixel + shape.Y / 2);
        shape.X = Math.Clamp(shape.X, 0, MathF.Min(half.X, half.Y));
        var vertex = new DrawVertex { HalfSize = half, Shape = shape, Paint = (int)ink + Math.Clamp(grey, 0, 0.99f) };
        Span<DrawVertex> corners = stackalloc DrawVertex[4];
        for (var i = 0; i < 4; i++)
        {
            vertex.Point = outer * new Vector2(i is 0 or 1 ? -1 : 1, i is 0 or 3 ? -1 : 1);
            vertex.Position = Vector2.Transform(area.Centre + vertex.Point, transform);
            var share = (vertex.Point / half + Vector2.One) / 2;
            vertex.TexCoord = region.Position + region.Size * new Vector2(share.X, 1 - share.Y);
            vertex.Colour = Vector4.Lerp(bottom, top, Math.Clamp(share.Y, 0, 1));
            corners[i] = vertex;
        }
        Add(texture, corners[0], corners[1], corners[2], corners[3]);
    }

    private Rect ToPixels(Rect area, bool snap)
    {
        var low = Vector2.Transform(area.Position, Transform);
        var size = Vector2.Transform(area.Position + area.Size, Transform) - low;
        if (snap)
        {
            low = Round(low);
            size = Vector2.Max(Round(size), Vector2.One);
        }
        return new Rect(low.X, low.Y, size.X, size.Y);
    }

    private static Vector2 Round(Vector2 point) => new(MathF.Floor(point.X + 0.5f), MathF.Floor(point.Y + 0.5f));
}
