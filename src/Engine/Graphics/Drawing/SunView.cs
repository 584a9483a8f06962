namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The view from the sun for the shadow map.</summary>
internal sealed class SunView
{
    // Towards the sun and away from it, the view reaches half this many metres beyond the visible things, so that things outside
    // the picture cast shadows into it.
    private const float Distance = 60;

    private readonly Plane[] planes = new Plane[Frustum.PlaneCount];

    public ReadOnlySpan<Plane> Planes => planes;

    /// <summary>
    /// Finds the smallest square, seen from the sun, around all visible things, without the parts of them that lie outside the
    /// picture.
    /// </summary>
    public void Aim(CameraView view, in Bounds seen, ref FrameValues values)
    {
        var turn = Quaternion.Inverse(Rotations.Look(values.SunDirection));
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        foreach (var point in view.Footprint)
        {
            var turned = Vector3.Transform(point, turn);
            var flat = new Vector2(turned.X, turned.Y);
            low = Vector2.Min(low, flat);
            high = Vector2.Max(high, flat);
        }
        var around = seen.Transformed(Matrix4x4.CreateFromQuaternion(turn));
        low = Vector2.Max(low, new Vector2(around.Min.X, around.Min.Y));
        high = Vector2.Min(high, new Vector2(around.Max.X, around.Max.Y));

        // Size and position change in whole steps, so that the edges of shadows don't flicker while the camera moves.
        var size = MathF.Ceiling(MathF.Max(MathF.Max(high.X - low.X, high.Y - low.Y), 1) * 1.05f);
        var texel = size / Quality.Current.ShadowPixels;
        var centre = new Vector3(Snap((low.X + high.X) / 2, texel), Snap((low.Y + high.Y) / 2, texel), around.Centre.Z);

        var depth = Distance + around.Size.Z;
        var toSun = Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(-centre + new Vector3(0, 0, depth / 2));
        values.ToShadow = toSun * Projection.Orthographic(size, size, 0, depth);
        values.ShadowOffset = texel * 1.8f;
        Frustum.FillPlanes(values.ToShadow, planes);
    }

    private static float Snap(float value, float step) => MathF.Round(value / step) * step;
}
