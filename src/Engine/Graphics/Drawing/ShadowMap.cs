using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// How far the sun's light reaches, seen from the sun. One map serves all cameras in turn, each fills it with what it sees.
/// </summary>
internal sealed class ShadowMap
{
    private const float SunDistance = 60;

    private readonly VisibleMeshes casters = new();
    private readonly Plane[] planes = new Plane[Frustum.PlaneCount];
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

    /// <summary>Draws the map and tells the shaders where it lies.</summary>
    public void Draw(Camera camera, CameraView view, in Bounds seen, MeshPainter painter, ref FrameValues values)
    {
        Aim(camera.Lighting.SunDirection, view, seen, ref values);
        casters.Clear();
        casters.FindCasters(planes, camera.LayerMask);
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(0, 0, Pixels, Pixels);
        Rlgl.ClearScreenBuffers();
        var sunValues = values;
        sunValues.ToPicture = values.ToShadow;
        painter.DrawShadows(casters, sunValues);
        Rlgl.DisableFramebuffer();
    }

    public void Free()
    {
        // With a framebuffer its depths go too.
        Rlgl.UnloadFramebuffer(framebuffer);
    }

    // The smallest square, seen from the sun, around the ground that the camera sees and the things that stand there.
    private void Aim(Vector3 sun, CameraView view, in Bounds seen, ref FrameValues values)
    {
        var turn = Quaternion.Inverse(Rotations.Look(sun));
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var point in view.Footprint)
            Include(Vector3.Transform(point, turn), ref low, ref high);
        var around = seen.Transformed(Matrix4x4.CreateFromQuaternion(turn));
        low = Vector2.Max(low, new Vector2(around.Min.X, around.Min.Y));
        high = Vector2.Min(high, new Vector2(around.Max.X, around.Max.Y));

        // Whole steps, so that edges of shadows don't crawl while the camera moves.
        var size = MathF.Ceiling(MathF.Max(MathF.Max(high.X - low.X, high.Y - low.Y), 1) * 1.05f);
        var texel = size / Pixels;
        var centre = new Vector3(Snap((low.X + high.X) / 2, texel), Snap((low.Y + high.Y) / 2, texel), around.Centre.Z);

        var depth = SunDistance + around.Size.Z;
        var toSun = Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(-centre + new Vector3(0, 0, depth / 2));
        values.ToShadow = toSun * Projection.Orthographic(size, size, 0, depth);
        values.ShadowOffset = texel * 1.8f;
        Frustum.FillPlanes(values.ToShadow, planes);
    }

    private static void Include(Vector3 point, ref Vector2 low, ref Vector2 high)
    {
        var flat = new Vector2(point.X, point.Y);
        (low, high) = (Vector2.Min(low, flat), Vector2.Max(high, flat));
    }

    private static float Snap(float value, float step) => MathF.Round(value / step) * step;

    // The graphics card then answers "how much of the light passes" instead of a depth, smoothly between pixels.
    private void CompareWhenRead()
    {
        Rlgl.EnableTexture(TextureId);
        Gl.SetTextureParameter(0x884C, 0x884E);
        Gl.SetTextureParameter(0x884D, 0x0203);
        Gl.SetTextureParameter(0x2800, 0x2601);
        Gl.SetTextureParameter(0x2801, 0x2601);
        Rlgl.DisableTexture();
    }
}
