using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>
/// What remains on a hull where its turret was torn off: a dark hole with bent plates and broken machinery around it.
/// </summary>
internal static class TornRing
{
    /// <summary>The width in metres of the widest turret that leaves a hole of this size.</summary>
    public const float Width = 2.2f;

    private const int Black = 0x1E1B1A;
    private const int Burnt = 0x57504C;
    private const int Rust = 0x7A4028;

    public static readonly Mesh Mesh = Build();

    private static Mesh Build()
    {
        var builder = new MeshBuilder().Plain(Burnt).Cylinder(new(0, -0.05f, 0), new(0, 0.07f, 0), 0.92f, sides: 12)
            .Plain(Black).Cylinder(new(0, 0, 0), new(0, 0.09f, 0), 0.76f, sides: 12);
        for (var i = 0; i < 7; i++)
        {
            // Irregular, but the same for each wreck.
            var turn = i * 51 + 9 * (i % 3);
            var away = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, turn, 0)) * (0.85f + 0.12f * (i % 3));
            builder.At(away + new Vector3(0, 0.12f, 0), Rotations.FromEuler(-25 - 12 * (i % 3), turn, 14 * (i % 4)))
                .Plain(i % 2 == 0 ? Burnt : Rust)
                .Box(default, new Vector3(0.34f - 0.05f * (i % 3), 0.07f + 0.1f * (i % 2), 0.3f), 0.03f);
        }
        return builder.Home().Build("torn ring");
    }
}
