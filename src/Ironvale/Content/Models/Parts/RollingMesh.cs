using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// Wheels or a track in a few positions, after which they look as before. Whoever drives shows one after the other: that costs no
/// moving parts, and all vehicles of a kind share the meshes.
/// </summary>
/// <param name="pitch">Metres of way until it looks the same again.</param>
/// <param name="build">Builds it, seen from the right, so far into the pitch: from 0 to 1.</param>
public sealed class RollingMesh(string name, float pitch, Action<MeshBuilder, float> build)
{
    private const int Steps = 4;

    private readonly Mesh?[] right = new Mesh?[Steps];
    private readonly Mesh?[] left = new Mesh?[Steps];

    public float Pitch => pitch;

    /// <param name="way">In metres, from 0 to the pitch.</param>
    /// <param name="isLeft">The mirror image, for the other side of the vehicle.</param>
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
