/*
 * Draws a camera's collected picture in up to three passes that depend on their order. Shadows and
 * ground marks go first into textures of their own, each only when it has runs, and the main pass
 * then binds those textures while meshes and effects are drawn into the target. Both textures are
 * kept between calls and made anew when the quality settings ask for another size.
 */
using Raylib_cs;
using Color = Ironvale.Engine.Maths.Color;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// Draws what was collected for a camera: first its shadow map, then the texture with the marks on the ground, such as craters,
/// then the picture.
/// </summary>
internal sealed class ScenePainter
{
    private readonly MeshPainter meshes = new();
    private readonly QuadPainter quads = new();
    private ShadowMap shadows = new(1);
    private CardTarget? marks;

    /// <summary>The number of draw calls since it was last set to 0.</summary>
    public int Calls
    {
        get => meshes.Calls + quads.Calls;
        set => meshes.Calls = quads.Calls = value;
    }

    public void Draw(CameraPicture picture, Color? background, CardTarget target)
    {
        if (picture.Casters.Runs.Count > 0)
            DrawShadows(picture);
        if (picture.Marks.Runs.Count > 0)
            DrawMarks(picture);
        target.Begin();
        Clear(background);
        Slots.Bind(Slots.ShadowMap, shadows.TextureId);
        if (marks is not null)
            Slots.Bind(Slots.Marks, marks.TextureId);
        meshes.Draw(picture.Seen, picture.Outlined, picture.Values);
        quads.Draw(picture.Effects, picture.Values);
        target.End();
    }

    private void DrawShadows(CameraPicture picture)
    {
        // The map starts with 1 pixel, so there is a texture to bind even before anything has cast
        // a shadow.
        if (shadows.Pixels != Quality.Current.ShadowPixels)
        {
            shadows.Dispose();
            shadows = new ShadowMap(Quality.Current.ShadowPixels);
        }
        // FrameValues is a struct, so this changes a copy and the main pass keeps the camera's own
        // ToPicture.
        var values = picture.Values;
        values.ToPicture = values.ToShadow;
        shadows.Begin();
        meshes.DrawShadows(picture.Casters, values);
    }

    private void DrawMarks(CameraPicture picture)
    {
        var pixels = Quality.Current.GroundPixels;
        // While marks is null the comparison is true as well, so this also makes the first
        // texture.
        if (marks?.Width != pixels)
        {
            marks?.Dispose();
            marks = new CardTarget(pixels, pixels, 1);
        }
        var values = picture.Values;
        values.ToPicture = GroundMarks.ToTexture(values);
        marks.Begin();
        Clear(Color.Clear);
        Rlgl.DisableDepthTest();
        quads.Draw(picture.Marks, values);
    }

    private static void Clear(Color? background)
    {
        // Without a background, colour and depth both stay, so a later camera draws over an
        // earlier one.
        if (background is not { } colour)
            return;
        var blended = QuadList.Blend(colour, 0);
        Rlgl.ClearColor(blended.R, blended.G, blended.B, blended.A);
        // Clearing skips the depth buffer while depth writes are off.
        Rlgl.EnableDepthMask();
        Rlgl.ClearScreenBuffers();
    }
}
