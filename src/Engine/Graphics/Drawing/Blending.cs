using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

internal static class Blending
{
    /// <summary>
    /// For colours that are multiplied with their opacity already: covers, or adds light where the opacity is 0, and keeps
    /// the opacity of what it draws into right.
    /// </summary>
    public static void Premultiplied()
    {
        // Setting another mode first makes the library take the same one anew, whatever was set behind its back.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }
}
