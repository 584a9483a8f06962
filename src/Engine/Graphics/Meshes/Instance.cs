using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics;

/// <summary>One drawn copy of a mesh, as the graphics card reads it: three dot products place a point in the world.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
internal struct Instance(in Matrix4x4 world, Rgba paint, int look)
{
    public Vector4 X = new(world.M11, world.M21, world.M31, world.M41);
    public Vector4 Y = new(world.M12, world.M22, world.M32, world.M42);
    public Vector4 Z = new(world.M13, world.M23, world.M33, world.M43);
    public Rgba Paint = paint;

    /// <summary>A row of <see cref="LookTable"/>.</summary>
    public float Look = look;
}
