using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

internal static class Blending
{
    /// <summary>
    /// Sets the blending for colours that are premultiplied with their opacity. Colours with opacity 0 add light. The picture
    /// that is drawn into keeps a correct opacity of its own.
    /// </summary>
    public static void Premultiplied()
    {
        // The graphics library ignores a mode that it believes to be set already, so another one is set first.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }
}
