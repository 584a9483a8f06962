using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The texture slots of the shaders, in the order of the samplers in <see cref="ShaderProgram"/>.</summary>
internal static class Slots
{
    public const int Picture = 0;
    public const int ShadowMap = 1;
    public const int Marks = 2;
    public const int Looks = 3;
    public const int Patterns = 4;
    public const int Glyphs = 5;

    public static void Bind(int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        // The library expects the first slot to be active when it binds textures.
        Rlgl.ActiveTextureSlot(0);
    }
}
