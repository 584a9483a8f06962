using Ironvale.Engine.Graphics;

namespace Ironvale.Foundation;

public static class MeshExtensions
{
    public static void SetVertexColor(this Mesh mesh, Rgba colour)
    {
        Array.Fill(mesh.Colours, colour);
        mesh.Change();
    }

    /// <summary>Shrinks a texture region around its middle, so that what it shows appears larger by the factor.</summary>
    public static Rect ScaleMapUV(this Rect part, float zoom)
    {
        if (Numbers.AreClose(zoom, 1))
            return part;
        var size = part.Size / zoom;
        return new Rect(part.X + (part.Width - size.X) / 2, part.Y + (part.Height - size.Y) / 2, size.X, size.Y);
    }
}
