namespace Ironvale.Engine.Graphics;

public sealed partial class Camera
{
    // The pictures of the last seconds are remembered for this long.
    private const double Remembered = 0.5;

    // When the last pictures were made, and the transforms from world space to them.
    private readonly List<(double At, Matrix4x4 ToPicture)> seen = [];

    public int PixelWidth => Target?.Width ?? Window.Width;

    public int PixelHeight => Target?.Height ?? Window.Height;

    /// <summary>The width of the screen or texture that the camera draws to, divided by its height.</summary>
    public float Aspect => (float)PixelWidth / Math.Max(PixelHeight, 1);

    /// <summary>Transforms from world space to the camera's space, in which z points forward.</summary>
    public Matrix4x4 ViewMatrix
    {
        get
        {
            var turn = Quaternion.Inverse(Rotation);
            var view = Matrix4x4.CreateFromQuaternion(turn);
            view.Translation = Vector3.Transform(-Position, turn);
            return view;
        }
    }

    /// <summary>
    /// Transforms from the camera's space to a cube from -1 to 1 in all directions; z grows with the distance.
    /// </summary>
    public Matrix4x4 ProjectionMatrix =>
        IsOrthographic
            ? Projection.Orthographic(HalfHeight * 2 * Aspect, HalfHeight * 2, Near, Far)
            : Projection.Perspective(FieldOfView, Aspect, Near, Far);

    /// <summary>
    /// The screen position of a point, in pixels from the bottom left. Z is the distance in front of the camera, in
    /// metres.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, ViewMatrix);
        var clip = Vector4.Transform(seen, ProjectionMatrix);
        return new Vector3((clip.X / clip.W + 1) / 2 * PixelWidth, (clip.Y / clip.W + 1) / 2 * PixelHeight, seen.Z);
    }

    /// <summary>
    /// Whether a point is inside the picture, or at most <paramref name="margin"/> metres outside. For orthographic
    /// cameras only.
    /// </summary>
    public bool Shows(Vector3 point, float margin = 0)
    {
        var seen = WorldToScreen(point);
        var pixels = margin * PixelHeight / (2 * HalfHeight);
        return seen.X >= -pixels && seen.X <= PixelWidth + pixels && seen.Y >= -pixels && seen.Y <= PixelHeight + pixels;
    }

    /// <summary>The inverse of <see cref="WorldToScreen"/>.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var ray = ScreenToRay(new Vector2(point.X, point.Y));
        var forward = Vector3.Dot(ray.Direction, Object.Forward);
        var ahead = Vector3.Dot(ray.Origin - Position, Object.Forward);
        return ray.At((point.Z - ahead) / forward);
    }

    /// <summary>The ray from the near plane through a pixel, counted from the bottom left.</summary>
    public Ray ScreenToRay(Vector2 point) => RayThrough(point, ViewMatrix * ProjectionMatrix);

    /// <summary>
    /// The ray through a pixel of the last picture. That is what a player means who presses there, even if the camera has moved
    /// since then.
    /// </summary>
    /// <param name="point">The pixel, counted from the bottom left.</param>
    /// <param name="ago">Chooses the picture that was shown this many seconds ago. At most half a second is remembered.</param>
    public Ray SeenToRay(Vector2 point, double ago = 0)
    {
        if (seen.Count == 0)
            return ScreenToRay(point);
        var shown = ago > 0 ? Math.Max(0, seen.FindLastIndex(one => one.At <= Clock.GameTime - ago)) : seen.Count - 1;
        return RayThrough(point, seen[shown].ToPicture);
    }

    protected internal override void OnLateFrame()
    {
        seen.Add((Clock.GameTime, ViewMatrix * ProjectionMatrix));
        while (seen.Count > 1 && seen[1].At <= Clock.GameTime - Remembered)
            seen.RemoveAt(0);
    }

    private Ray RayThrough(Vector2 point, Matrix4x4 toPicture)
    {
        Matrix4x4.Invert(toPicture, out var back);
        var x = point.X / PixelWidth * 2 - 1;
        var y = point.Y / PixelHeight * 2 - 1;
        var near = Project(new Vector4(x, y, -1, 1), back);
        return new Ray(near, Vector3.Normalize(Project(new Vector4(x, y, 1, 1), back) - near));
    }

    private static Vector3 Project(Vector4 point, Matrix4x4 by)
    {
        var result = Vector4.Transform(point, by);
        return new Vector3(result.X, result.Y, result.Z) / result.W;
    }
}
