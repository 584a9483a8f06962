using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The depths of what the sun lights, as seen from the sun. One map serves all cameras in turn.</summary>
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

    // Unloading a framebuffer also frees its depth texture.
    protected override void Free() => Rlgl.UnloadFramebuffer(framebuffer);

    // Makes the texture return how much light reaches a point, interpolated between pixels, instead of a depth.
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
