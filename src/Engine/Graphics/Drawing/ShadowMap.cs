using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>How far the sun's light reaches, seen from the sun. One map serves all cameras in turn.</summary>
internal sealed class ShadowMap : CardResource
{
    private readonly uint framebuffer;

    public ShadowMap(int pixels)
    {
        Pixels = pixels;
        framebuffer = Rlgl.LoadFramebuffer();
        TextureId = Rlgl.LoadTextureDepth(pixels, pixels, false);
        Rlgl.FramebufferAttach(framebuffer, TextureId, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        if (!Rlgl.FramebufferComplete(framebuffer))
            throw new InvalidOperationException($"The graphics card can't draw a shadow map of {pixels} x {pixels} pixels.");
        CompareWhenRead();
    }

    public int Pixels { get; }

    public uint TextureId { get; }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(0, 0, Pixels, Pixels);
        Rlgl.EnableDepthMask();
        Rlgl.ClearScreenBuffers();
    }

    // With a framebuffer its depths go too.
    protected override void Free() => Rlgl.UnloadFramebuffer(framebuffer);

    // The graphics card then answers "how much of the light passes" instead of a depth, smoothly between pixels.
    private void CompareWhenRead()
    {
        const int compareMode = 0x884C, againstReference = 0x884E, compareBy = 0x884D, lessOrEqual = 0x0203;
        const int enlarged = 0x2800, reduced = 0x2801, linear = 0x2601;
        Rlgl.EnableTexture(TextureId);
        Gl.SetTextureParameter(compareMode, againstReference);
        Gl.SetTextureParameter(compareBy, lessOrEqual);
        Gl.SetTextureParameter(enlarged, linear);
        Gl.SetTextureParameter(reduced, linear);
        Rlgl.DisableTexture();
    }
}
