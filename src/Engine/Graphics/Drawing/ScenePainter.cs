using Raylib_cs;
using Color = Ironvale.Engine.Maths.Color;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Draws what one camera after the other sees.</summary>
internal sealed class ScenePainter
{
    private readonly MeshPainter meshes = new();
    private readonly VisibleMeshes visible = new();
    private readonly CameraView view = new();
    private readonly EffectCollector effects = new();
    private readonly QuadPainter quads = new();
    private ShadowMap shadows = new(1);
    private GroundPicture? ground;
    private FrameValues values;

    public void Draw(Camera camera, CardTarget target)
    {
        view.Take(camera);
        visible.Clear();
        visible.FindSeen(view.Planes, camera.LayerMask, Clock.Frame);
        var height = visible.Bounds.IsEmpty ? (Low: 0, High: 0) : (Low: visible.Bounds.Min.Y, High: visible.Bounds.Max.Y);
        view.MeasureFootprint(camera, height.Low, height.High);
        SetValues(camera);
        Lamps.Fill(camera, view, ref values);
        DrawShadows(camera);
        DrawGround(camera);
        effects.Collect(camera, view, visible);

        target.Begin();
        Clear(camera.Background);
        Slots.Bind(Slots.ShadowMap, shadows.TextureId);
        meshes.Draw(visible, values);
        quads.Draw(effects.Quads, values);
        target.End();
    }

    private void SetValues(Camera camera)
    {
        var light = camera.Lighting;
        values.ToPicture = view.ToPicture;
        values.SunDirection = Vector3.Normalize(light.SunDirection);
        values.Sun = new Vector3(light.Sun.R, light.Sun.G, light.Sun.B);
        values.Sky = AsVector(light.Sky);
        values.Earth = AsVector(light.Earth);
        values.Haze = AsVector(light.Haze);
        values.HazeHeights = new Vector2(light.HazeHeights.Dense, light.HazeHeights.Clear);
        values.Time = (float)(Clock.GameTime % 3600);
        values.Viewer = view.IsOrthographic ? new Vector4(view.Forward, 1) : new Vector4(view.Position, 0);
    }

    private void DrawShadows(Camera camera)
    {
        var level = Quality.Current;
        values.Shadows = camera.Lighting.Shadows && !visible.Bounds.IsEmpty ? (int)level.Shadows : 0;
        if (values.Shadows == 0)
            return;
        if (shadows.Pixels != level.ShadowPixels)
        {
            shadows.Free();
            shadows = new ShadowMap(level.ShadowPixels);
        }
        shadows.Draw(camera, view, visible.Bounds, meshes, ref values);
    }

    private void DrawGround(Camera camera)
    {
        if (!camera.ShowsGroundMarks)
        {
            // Beside the ground picture: no mark there.
            (values.MarksX, values.MarksY) = (new Vector4(0, 0, -1, 0), new Vector4(0, 0, -1, 0));
            return;
        }
        if (ground?.Target.Width != Quality.Current.GroundPixels)
        {
            ground?.Target.Dispose();
            ground = new GroundPicture(Quality.Current.GroundPixels);
        }
        ground.Draw(camera, view, quads, ref values);
        Slots.Bind(Slots.Marks, ground.Target.TextureId);
    }

    private static void Clear(Color? background)
    {
        if (background is not { } colour)
            return;
        Rgba bytes = new Color(colour.R * colour.A, colour.G * colour.A, colour.B * colour.A, colour.A);
        Rlgl.ClearColor(bytes.R, bytes.G, bytes.B, bytes.A);
        Rlgl.EnableDepthMask();
        Rlgl.ClearScreenBuffers();
    }

    private static Vector4 AsVector(Color colour) => new(colour.R, colour.G, colour.B, colour.A);
}
