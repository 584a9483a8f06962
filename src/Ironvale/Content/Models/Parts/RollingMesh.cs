using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// The wheels or a track of a vehicle in a few positions, with one mesh for each. They seem to turn because a moving vehicle
/// shows these meshes one after the other. All vehicles of a kind share the meshes.
/// </summary>
/// <param name="pitch">The distance in metres after which the wheels or the track look the same again.</param>
/// <param name="build">Builds the right side's mesh as it looks after moving by this share of the pitch, from 0 to 1.</param>
public sealed class RollingMesh(string name, float pitch, Action<MeshBuilder, float> build)
{
    private const int Steps = 4;

    private readonly Mesh?[] right = new Mesh?[Steps];
    private readonly Mesh?[] left = new Mesh?[Steps];

    public float Pitch => pitch;

    /// <param name="way">The driven distance modulo the pitch, in metres.</param>
    /// <param name="isLeft">Whether to return the mirror image, for the left side of the vehicle.</param>
    public Mesh At(float way, bool isLeft)
    {
        var step = Math.Clamp((int)(way / pitch * Steps), 0, Steps - 1);
        if (right[step] is not { } mesh)
        {
            var builder = new MeshBuilder();
            build(builder, (float)step / Steps);
            right[step] = mesh = builder.Build($"{name} {step}");
        }
        return isLeft
            ? left[step] ??= new MeshBuilder().Placed(Matrix4x4.CreateScale(-1, 1, 1)).Add(mesh).Build($"{name} {step} left")
            : mesh;
    }
}
