using System.Runtime.InteropServices;
using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>OpenGL functions that the drawing library has loaded but doesn't offer.</summary>
internal static unsafe class Gl
{
    public const int Texture2D = 0x0DE1;
    public const int ArrayBuffer = 0x8892;
    public const int ReadFramebuffer = 0x8CA8;
    public const int DrawFramebuffer = 0x8CA9;
    public const int Renderbuffer = 0x8D41;
    public const int Bytes = 0x1400;
    public const int UnsignedBytes = 0x1401;
    public const int Floats = 0x1406;

    private static readonly nint Library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);

    private static readonly delegate* unmanaged<int, uint*, void> GenRenderbuffers =
        (delegate* unmanaged<int, uint*, void>)Find("glGenRenderbuffers");
    private static readonly delegate* unmanaged<int, uint*, void> DeleteRenderbuffers =
        (delegate* unmanaged<int, uint*, void>)Find("glDeleteRenderbuffers");
    private static readonly delegate* unmanaged<int, uint, void> BindRenderbuffer =
        (delegate* unmanaged<int, uint, void>)Find("glBindRenderbuffer");
    private static readonly delegate* unmanaged<int, int, int, int, int, void> StoreSamples =
        (delegate* unmanaged<int, int, int, int, int, void>)Find("glRenderbufferStorageMultisample");
    private static readonly delegate* unmanaged<int, int, int, uint, void> AttachRenderbuffer =
        (delegate* unmanaged<int, int, int, uint, void>)Find("glFramebufferRenderbuffer");
    private static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> BlitFramebuffer =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void>)Find("glBlitFramebuffer");
    private static readonly delegate* unmanaged<int, nint, void*, int, void> BufferData =
        (delegate* unmanaged<int, nint, void*, int, void>)Find("glBufferData");
    private static readonly delegate* unmanaged<int, int, int, void> TexParameter =
        (delegate* unmanaged<int, int, int, void>)Find("glTexParameteri");
    private static readonly delegate* unmanaged<int, int*, void> GetInteger =
        (delegate* unmanaged<int, int*, void>)Find("glGetIntegerv");
    private static readonly delegate* unmanaged<int, void> DepthFunc = (delegate* unmanaged<int, void>)Find("glDepthFunc");
    private static readonly delegate* unmanaged<int, int, void> BlendFunc =
        (delegate* unmanaged<int, int, void>)Find("glBlendFunc");
    private static readonly delegate* unmanaged<int> GetError = (delegate* unmanaged<int>)Find("glGetError");

    /// <summary>Creates a renderbuffer with several samples per pixel and attaches it to the bound framebuffer.</summary>
    public static uint AttachSampledBuffer(int attachment, int format, int width, int height, int samples)
    {
        uint id;
        GenRenderbuffers(1, &id);
        BindRenderbuffer(Renderbuffer, id);
        StoreSamples(Renderbuffer, samples, format, width, height);
        AttachRenderbuffer(DrawFramebuffer, attachment, Renderbuffer, id);
        return id;
    }

    public static void DeleteRenderbuffer(uint id) => DeleteRenderbuffers(1, &id);

    /// <summary>Copies the colours of one framebuffer to another; 0 is the window.</summary>
    public static void Copy(uint from, uint to, int width, int height)
    {
        const int colours = 0x4000;
        const int nearest = 0x2600;
        Rlgl.BindFramebuffer(ReadFramebuffer, from);
        Rlgl.BindFramebuffer(DrawFramebuffer, to);
        BlitFramebuffer(0, 0, width, height, 0, 0, width, height, colours, nearest);
    }

    /// <summary>
    /// Replaces the content of the bound vertex buffer, without waiting for draw calls that still read the old one.
    /// </summary>
    public static void Refill<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        const int streamed = 0x88E0;
        fixed (T* first = data)
            BufferData(ArrayBuffer, data.Length * sizeof(T), first, streamed);
    }

    /// <summary>Chooses which surfaces are drawn, by comparing their distance with that of what has already been drawn.</summary>
    public static void TestDepth(DepthTest test) => DepthFunc((int)test);

    /// <summary>
    /// Switches erasing on or off. While it is on, everything that is drawn erases colour and opacity. Switching it off sets the
    /// blending for premultiplied colours again.
    /// </summary>
    public static void Clear(bool always)
    {
        const int one = 1;
        const int unlessOpaque = 0x0303;
        BlendFunc(always ? 0 : one, always ? 0 : unlessOpaque);
    }

    public static void SetTextureParameter(int parameter, int value) => TexParameter(Texture2D, parameter, value);

    /// <summary>Queries a value of the graphics card; 0 if the card doesn't know it.</summary>
    public static int Ask(int about)
    {
        var value = 0;
        while (GetError() != 0) { }
        GetInteger(about, &value);
        return GetError() == 0 ? value : 0;
    }

    private static nint Find(string name) => *(nint*)NativeLibrary.GetExport(Library, "glad_" + name);
}

/// <summary>
/// Which surfaces to draw, compared with what has been drawn at the same pixel. The values are those of the graphics card.
/// </summary>
internal enum DepthTest { NotFarther = 0x0203, Farther = 0x0204, Always = 0x0207 }
