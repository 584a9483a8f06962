namespace Ironvale.Engine.Graphics;

public sealed partial class Camera
{
    public int PixelWidth => Target?.Width ?? Window.Width;

    public int PixelHeight => Target?.Height ?? Window.Height;

    /// <summary>Width divided by height of what it draws onto.</summary>
    public float Aspect => (float)PixelWidth / Math.Max(PixelHeight, 1);

    /// <summary>From the world to the camera's own space, in which it looks along z.</summary>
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

    /// <summary>From the camera's space to a cube from -1 to 1 in all directions, z growing with the distance.</summary>
    public Matrix4x4 ProjectionMatrix =>
        IsOrthographic
            ? Projection.Orthographic(HalfHeight * 2 * Aspect, HalfHeight * 2, Near, Far)
            : Projection.Perspective(FieldOfView, Aspect, Near, Far);

    /// <summary>The point in pixels from the bottom left; z is its distance in front of the camera, in metres.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, ViewMatrix);
        var clip = Vector4.Transform(seen, ProjectionMatrix);
        return new Vector3((clip.X / clip.W + 1) / 2 * PixelWidth, (clip.Y / clip.W + 1) / 2 * PixelHeight, seen.Z);
    }

    /// <summary>For a camera without perspective: whether the point is in the picture, or so many metres beyond its edge.</summary>
    public bool Shows(Vector3 point, float margin = 0)
    {
        var seen = WorldToScreen(point);
        var pixels = margin * PixelHeight / (2 * HalfHeight);
        return seen.X >= -pixels && seen.X <= PixelWidth + pixels && seen.Y >= -pixels && seen.Y <= PixelHeight + pixels;
    }

    /// <summary>The opposite of <see cref="WorldToScreen"/>.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var ray = ScreenToRay(new Vector2(point.X, point.Y));
        var forward = Vector3.Dot(ray.Direction, Object.Forward);
        var ahead = Vector3.Dot(ray.Origin - Position, Object.Forward);
        return ray.At((point.Z - ahead) / forward);
    }

    /// <summary>From the near plane into the world, through a pixel counted from the bottom left.</summary>
    public Ray ScreenToRay(Vector2 point)
    {
        Matrix4x4.Invert(ViewMatrix * ProjectionMatrix, out var back);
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
