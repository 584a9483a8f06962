using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Mines;

/// <summary>The bodies of the mines. Each stands on the ground, with a place for its <see cref="Light"/> on top.</summary>
internal static class MineMeshes
{
    private const int Rubber = 0x34363A;
    private const int Steel = 0x74797F;
    private const int Brass = 0xD9A441;

    /// <summary>The signal lamp: a glass dome on a foot.</summary>
    public static readonly Mesh Light = new MeshBuilder().Vary(0.02f).Painted()
        .Turned(default, Vector3.UnitY, 8, new(0, 0.13f), new(0.07f, 0.13f), new(0.14f, 0.08f), new(0.16f, 0.03f))
        .Build("mine light");

    /// <summary>The body of the tank mine: a flat disc.</summary>
    public static readonly Mesh Tank = BuildTankMine();

    /// <summary>The body of the magnetic mine: a red horseshoe magnet on a round base.</summary>
    public static readonly Mesh Magnetic = BuildMagneticMine();

    /// <summary>The body of the seeking mine: a spiky ball.</summary>
    public static readonly Mesh Seeker = BuildSeeker();

    /// <summary>The body of the proximity mine: a round box with feelers on all sides.</summary>
    public static readonly Mesh Proximity = BuildProximityMine();

    private static Mesh BuildTankMine()
    {
        var b = new MeshBuilder().Plain(0x5B6340)
            .Turned(default, Vector3.UnitY, 12, new(0, 0.56f), new(0.05f, 0.66f), new(0.16f, 0.66f), new(0.24f, 0.56f))
            .Plain(0x7C8455).Turned(new(0, 0.22f, 0), Vector3.UnitY * 2, 12, new(0, 0.46f), new(0.07f, 0.44f), new(0.1f, 0.38f))
            .Plain(0x474D33).Cylinder(new(0, 0.31f, 0), new(0, 0.35f, 0), 0.2f, sides: 8);
        for (var i = 0; i < 6; i++)
            b.Plain(Brass).At(default, i * 60).Cylinder(new(0, 0.2f, 0.53f), new(0, 0.27f, 0.53f), 0.05f, sides: 6);
        return b.Build("tank mine");
    }

    private static Mesh BuildMagneticMine()
    {
        var b = new MeshBuilder().Plain(Rubber)
            .Turned(default, Vector3.UnitY, 8, new(0, 0.5f), new(0.06f, 0.58f), new(0.16f, 0.52f))
            .Plain(Steel).Cylinder(new(0, 0.15f, 0), new(0, 0.24f, 0), 0.4f, sides: 8, bevel: 0.03f);
        // Five red blocks make up the bend of the horseshoe. Each of its two arms is a red block with a bright tip.
        for (var i = 0; i < 5; i++)
        {
            var turn = Rotations.FromEuler(0, -72 + i * 36, 0);
            b.Plain(0xD6402F).At(Vector3.Transform(new(0, 0.34f, 0.34f), turn) - new Vector3(0, 0, 0.06f), turn)
                .Box(default, new(0.28f, 0.22f, 0.2f), 0.03f);
        }
        b.Home().BothSides(side => side
            .Plain(0xD6402F)
            .Box(new(0.34f, 0.34f, -0.16f), new(0.2f, 0.22f, 0.32f), 0.03f)
            .Plain(0xEDEFF0).Box(new(0.34f, 0.34f, -0.42f), new(0.2f, 0.22f, 0.22f), 0.03f));
        return b.Build("magnetic mine");
    }

    private static Mesh BuildSeeker()
    {
        var b = new MeshBuilder().Plain(0x3F5266).Ball(new(0, 0.42f, 0), 0.36f)
            .Plain(0xE8B23A).Cylinder(new(0, 0.38f, 0), new(0, 0.46f, 0), 0.385f, sides: 12);
        foreach (var (tilt, count) in ((float, int)[])[(0, 6), (52, 5), (-52, 5)])
        {
            for (var i = 0; i < count; i++)
            {
                var turn = Rotations.FromEuler(-tilt, (i + tilt / 104) * 360f / count, 0);
                b.Plain(Steel).At(new(0, 0.42f, 0), turn).Cylinder(new(0, 0, 0.3f), new(0, 0, 0.54f), 0.07f, 0.02f, 5);
            }
        }
        return b.Build("seeking mine");
    }

    private static Mesh BuildProximityMine()
    {
        var b = new MeshBuilder().Plain(0x4A4F57)
            .Turned(default, Vector3.UnitY, 10, new(0, 0.42f), new(0.1f, 0.48f), new(0.26f, 0.42f), new(0.36f, 0.24f))
            .Plain(0xE07B2C).Cylinder(new(0, 0.12f, 0), new(0, 0.19f, 0), 0.5f, sides: 10);
        for (var i = 0; i < 5; i++)
        {
            b.Plain(Steel).At(default, i * 72).Cylinder(new(0, 0.24f, 0.36f), new(0, 0.62f, 0.62f), 0.03f, sides: 5)
                .Plain(0xF3D36B).Ball(new(0, 0.64f, 0.63f), 0.07f, isFine: false);
        }
        return b.Build("proximity mine");
    }
}
