/*
 * Collects the meshes, outlines, effects, shadow casters and ground marks to draw for a camera,
 * together with the values that go with them. Gather is the entry point: it takes the camera's
 * view, finds the visible meshes, and uses their bounds to measure the footprint and aim the sun.
 * The lists and values are reused, so a result holds only until the next call of Gather.
 */
namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// Everything to draw for one camera in this frame, collected before the first draw call. One instance serves all cameras
/// in turn.
/// </summary>
internal sealed class CameraPicture
{
    private readonly CameraView view = new();
    private readonly SunView sun = new();
    private readonly EffectCollector effects = new();
    private FrameValues values;

    public ref readonly FrameValues Values => ref values;

    /// <summary>The visible meshes, and the particles that are drawn as meshes.</summary>
    public VisibleMeshes Seen { get; } = new();

    /// <summary>Everything that casts a visible shadow. Empty when shadows are off.</summary>
    public VisibleMeshes Casters { get; } = new();

    public OutlinedMeshes Outlined { get; } = new();

    public QuadList Effects => effects.Quads;

    /// <summary>Marks on the ground. Empty when the camera doesn't show them.</summary>
    public QuadList Marks { get; } = new();

    public void Gather(Camera camera)
    {
        view.Take(camera);
        Seen.Clear();
        Seen.FindSeen(view.Planes, camera.LayerMask, Clock.Frame);
        var ground = Seen.Bounds;
        // The footprint spans the heights of the visible meshes, so it can only be measured after
        // FindSeen. With nothing visible, both heights are 0.
        view.MeasureFootprint(camera, ground.IsEmpty ? 0 : ground.Min.Y, ground.IsEmpty ? 0 : ground.Max.Y);
        values.ToPicture = view.ToPicture;
        // W tells how to read the rest: 1 for a direction shared by the whole picture, 0 for a
        // position.
        values.Viewer = view.IsOrthographic ? new Vector4(view.Forward, 1) : new Vector4(view.Position, 0);
        values.Clearing = view.IsOrthographic && camera.Clearing is { } clearing
            ? new Vector4(clearing.Centre, clearing.Radius)
            : Vector4.Zero;
        Outlined.Find(camera, view);
        SetLight(camera.Lighting);
        Lamps.Fill(camera, view, ref values);
        Seen.EndScenery();
        effects.Collect(camera, view, Seen);
        GatherShadows(camera);
        GatherMarks(camera);
    }

    private void SetLight(Lighting light)
    {
        values.SunDirection = Vector3.Normalize(light.SunDirection);
        values.Sun = new Vector3(light.Sun.R, light.Sun.G, light.Sun.B);
        values.Sky = AsVector(light.Sky);
        values.Earth = AsVector(light.Earth) with { W = light.VehicleGlow };
        values.Haze = AsVector(light.Haze);
        values.HazeHeights = new Vector2(light.HazeHeights.Dense, light.HazeHeights.Clear);
        // Wrapping each hour keeps the float precise however long the game runs: 7205.5 becomes
        // 5.5.
        values.Time = (float)(Clock.GameTime % 3600);
    }

    private void GatherShadows(Camera camera)
    {
        // Cleared before the early return, so that the previous camera's casters don't remain when
        // shadows are off.
        Casters.Clear();
        values.Shadows = camera.Lighting.Shadows && !Seen.Bounds.IsEmpty ? (int)Quality.Current.Shadows : 0;
        if (values.Shadows == 0)
            return;
        sun.Aim(view, Seen.Bounds, ref values);
        Casters.FindCasters(sun.Planes, camera.LayerMask);
        effects.AddCasters(Casters);
    }

    private void GatherMarks(Camera camera)
    {
        Marks.Clear();
        values.MarksX = values.MarksY = values.Raised = Vector4.Zero;
        if (!camera.ShowsGroundMarks)
            return;
        GroundMarks.Collect(Marks, camera.LayerMask);
        if (Marks.Runs.Count > 0)
            GroundMarks.Aim(view, ref values);
        // Looked up even when no marks were collected, since only Aim depends on them.
        values.Raised = GroundMarks.FindRaised(camera.LayerMask);
    }

    private static Vector4 AsVector(Color colour) => new(colour.R, colour.G, colour.B, colour.A);
}
