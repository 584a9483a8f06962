namespace Ironvale.Engine.Graphics;

/// <summary>
/// Projection matrices for a left-handed space in which the camera looks along z. They map the visible space to a cube
/// from -1 to 1.
/// </summary>
public static class Projection
{
    public static Matrix4x4 Orthographic(float width, float height, float near, float far) => new(
        2 / width, 0, 0, 0,
        0, 2 / height, 0, 0,
        0, 0, 2 / (far - near), 0,
        0, 0, -(far + near) / (far - near), 1);

    /// <param name="fieldOfView">The full vertical angle of the view, in degrees.</param>
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        var scale = 1 / MathF.Tan(fieldOfView / 2 * Rotations.ToRadians);
        return new Matrix4x4(
            scale / aspect, 0, 0, 0,
            0, scale, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }
}
