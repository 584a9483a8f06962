/*
 * Builds the meshes for a row of wheels that seem to roll. ToMesh hands RollingMesh a callback,
 * which runs once for each step of the roll when that step is first shown. The callback draws all
 * wheels into one mesh, so they turn together. Only the right side is modelled, with rims facing
 * +X; RollingMesh mirrors it for the left.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// One or more wheels with thick tyres that stand on the ground, on one side of a vehicle. All lengths are in metres.
/// </summary>
/// <param name="Radius">The radius of each wheel.</param>
/// <param name="At">The distance of each wheel ahead of the vehicle's middle.</param>
public sealed record Tyres(float Radius, float Width, params float[] At)
{
    private const int Blocks = 8;

    private const int Rubber = 0x37383B;
    private const int Tread = 0x47494C;
    private const int Rim = 0x9A9C9E;

    /// <summary>
    /// The pitch is the arc from one tread block to the next: a radius of 0.4 gives 0.314 m, or 45
    /// degrees. A phase of 0.25 thus turns the wheel by 11.25 degrees.
    /// </summary>
    public RollingMesh ToMesh(string name) => new(name, MathF.Tau * Radius / Blocks, (b, phase) =>
    {
        // The turn must come before the translation, so that the wheel spins about its own axle
        // and not about the vehicle's origin.
        var turn = Matrix4x4.CreateRotationX(phase * MathF.Tau / Blocks);
        foreach (var z in At)
            Add(b.Placed(turn * Matrix4x4.CreateTranslation(0, Radius, z)));
    });

    private void Add(MeshBuilder b)
    {
        var outside = new Vector3(Width / 2, 0, 0);
        b.Plain(Rubber).Cylinder(-outside, outside, Radius * 0.97f, sides: Blocks * 2, bevel: Radius * 0.16f);
        b.Plain(Tread);
        for (var i = 0; i < Blocks; i++)
            Block(b, (i + 0.5f) * MathF.Tau / Blocks);
        b.Plain(Rim).Cylinder(outside * 0.7f, outside + new Vector3(0.015f, 0, 0), Radius * 0.56f, Radius * 0.5f, sides: Blocks);
        b.Plain(0x5E6063).Cylinder(outside, outside + new Vector3(0.06f, 0, 0), Radius * 0.2f, sides: 6);
        b.Plain(0x3C3E40);
        for (var i = 0; i < Blocks / 2; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / Blocks * 2);
            // The squares lie 3 mm outside the rim's face, which ends at 0.015, so that the rim
            // doesn't cover them.
            var centre = outside + new Vector3(0.018f, sine * Radius * 0.36f, cosine * Radius * 0.36f);
            var half = Radius * 0.07f;
            b.Facet(
                centre + new Vector3(0, -half, -half),
                centre + new Vector3(0, half, -half),
                centre + new Vector3(0, half, half),
                centre + new Vector3(0, -half, half));
        }
    }

    private void Block(MeshBuilder b, float angle)
    {
        var (sine, cosine) = MathF.SinCos(angle);
        var up = new Vector3(0, sine, cosine);
        var along = new Vector3(0, -cosine, sine) * Radius * 0.15f;
        var high = up * (Radius * 1.02f);
        // The foot lies inside the tyre, whose radius is 0.97, so no gap shows and the underside
        // needs no facet.
        var low = up * (Radius * 0.86f);
        var side = new Vector3(Width * 0.46f, 0, 0);
        b.Facet(high - side + along, high + side + along, high + side - along, high - side - along);
        b.Facet(high + side + along, low + side + along, low + side - along, high + side - along);
        b.Facet(low - side + along, low + side + along, high + side + along, high - side + along);
        b.Facet(low + side - along, low - side - along, high - side - along, high + side - along);
    }
}
