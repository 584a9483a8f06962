using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics;

/// <summary>
/// One copy of a mesh to draw, in the graphics card's format. X, Y and Z are the first three columns of the matrix that places it
/// in the world.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
internal struct Instance(in Matrix4x4 world, Rgba paint, int look)
{
    public Vector4 X = new(world.M11, world.M21, world.M31, world.M41);
    public Vector4 Y = new(world.M12, world.M22, world.M32, world.M42);
    public Vector4 Z = new(world.M13, world.M23, world.M33, world.M43);
    public Rgba Paint = paint;

    /// <summary>The row with the renderer's shader properties in the <see cref="LookTable"/>; 0 if it has none.</summary>
    public float Look = look;
}
