using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Where the shaders find their textures; the order is that of the samplers in <see cref="ShaderProgram"/>.</summary>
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
        // The library changes textures without naming a slot, and means the first one.
        Rlgl.ActiveTextureSlot(0);
    }
}
