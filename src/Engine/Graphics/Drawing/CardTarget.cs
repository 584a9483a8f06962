using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// A framebuffer that cameras draw into. It has several samples per pixel, depending on the quality level, and a texture
/// with the finished picture.
/// </summary>
internal sealed class CardTarget : CardResource
{
    private const int ColourAttachment = 0x8CE0;
    private const int DepthAttachment = 0x8D00;
    private const int ColourFormat = 0x8058;
    private const int DepthFormat = 0x81A6;
    private const int MaxSamples = 0x8D57;

    private readonly bool isSampled;
    private readonly uint finished;
    private readonly uint sampled;
    private readonly uint sampledColours;

    /// <summary>The number of samples is limited to what the graphics card supports.</summary>
    public CardTarget(int width, int height, int samples)
    {
        Width = width;
        Height = height;
        WantedSamples = samples;
        samples = Math.Clamp(Gl.Ask(MaxSamples), 1, samples);
        isSampled = samples > 1;
        finished = Rlgl.LoadFramebuffer();
        TextureId = LoadColours(width, height);
        Rlgl.FramebufferAttach(
            finished, TextureId, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (isSampled)
        {
            sampled = Rlgl.LoadFramebuffer();
            Rlgl.EnableFramebuffer(sampled);
            sampledColours = Gl.AttachSampledBuffer(ColourAttachment, ColourFormat, width, height, samples);
            Gl.AttachSampledBuffer(DepthAttachment, DepthFormat, width, height, samples);
        }
        else
        {
            var depths = Rlgl.LoadTextureDepth(width, height, true);
            Rlgl.FramebufferAttach(finished, depths, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        }
        if (!Rlgl.FramebufferComplete(isSampled ? sampled : finished))
            throw new InvalidOperationException($"The graphics card can't draw into a texture of {width} x {height} pixels.");
        Rlgl.DisableFramebuffer();
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>
    /// The number of samples that was asked for. When the quality level changes, a target with another number is
    /// replaced.
    /// </summary>
    public int WantedSamples { get; }

    /// <summary>The texture with the finished picture. Its first row is the lowest one.</summary>
    public uint TextureId { get; }

    /// <summary>The framebuffer of the finished picture.</summary>
    public uint Finished => finished;

    public static CardTarget Of(RenderTexture texture)
    {
        if (texture.OnCard is CardTarget known && known.WantedSamples == Quality.Current.Samples)
            return known;
        texture.Dispose();
        var made = new CardTarget(texture.Width, texture.Height, Quality.Current.Samples);
        texture.OnCard = made;
        return made;
    }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(isSampled ? sampled : finished);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Ends the drawing. The texture then shows what was drawn since <see cref="Begin"/>.</summary>
    public void End()
    {
        if (isSampled)
            Gl.Copy(sampled, finished, Width, Height);
        Rlgl.DisableFramebuffer();
    }

    public unsafe Picture Read()
    {
        var picture = new Picture(Width, Height);
        var pixels = Rlgl.ReadTexturePixels(TextureId, Width, Height, PixelFormat.UncompressedR8G8B8A8);
        for (var y = 0; y < Height; y++)
            new ReadOnlySpan<Rgba>((Rgba*)pixels + (Height - 1 - y) * Width, Width).CopyTo(picture.Pixels.AsSpan(y * Width));
        Raylib.MemFree(pixels);
        return picture;
    }

    protected override void Free()
    {
        Rlgl.UnloadTexture(TextureId);
        // Unloading a framebuffer also frees its depth buffer.
        Rlgl.UnloadFramebuffer(finished);
        if (!isSampled)
            return;
        Rlgl.UnloadFramebuffer(sampled);
        Gl.DeleteRenderbuffer(sampledColours);
    }

    private static unsafe uint LoadColours(int width, int height)
    {
        var id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        var handle = new Texture2D
        {
            Id = id,
            Width = width,
            Height = height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Raylib.SetTextureFilter(handle, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(handle, TextureWrap.Clamp);
        return id;
    }
}
