using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Models;

/// <summary>A light tank, quick to turn and easy to like: what every new player starts with.</summary>
public static class Badger
{
    private const float Elevation = 9;

    private const int Steel = 0x55575A;
    private const int Rubber = 0x3A3B3D;
    private const int Soot = 0x2E2F31;

    public static readonly Template Model = VehicleParts.Template("Badger", static parts => parts
        .Body(Hull(), new(2.9f, 1.3f, 4.1f))
        .Turret(new(0, 1.3f, -0.15f), Tower(), new(1.5f, 0.65f, 1.8f))
        .Muzzle(new(0, 0.78f, 3.1f), Elevation)
        .Dust(new(1.2f, 0.05f, -1.7f))
        .Smoke(new(0.3f, 1.4f, -1.3f))
        .Flag(new(-0.9f, 1.3f, -1.5f))
        .TurretSticker(new(-0.3f, 0.65f, 0.12f), Vector3.UnitY, 0.5f, DecalType.Patent)
        .TurretSticker(new(0.66f, 0.34f, -0.15f), Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit)
        .TurretSticker(new(-0.66f, 0.34f, -0.15f), -Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.45f, 1.1f, 1.35f), new(0, 0.93f, 0.37f), 0.7f, DecalType.Flag));

    private static Mesh Hull()
    {
        var b = new MeshBuilder();
        // From the side: rear plate, deck, sloping nose.
        b.Painted().Extrude(default, 1.7f, 0.08f, new(-1.8f, 0.45f), new(-1.95f, 1.08f), new(-1.65f, 1.32f), new(0.8f, 1.32f), new(1.95f, 0.87f), new(1.7f, 0.42f));
        b.BothSides(side =>
        {
            // Mudguard, track, wheels.
            side.Painted().Extrude(new(1.17f, 0, 0), 0.74f, 0.04f, new(-2.01f, 1.02f), new(-1.92f, 1.17f), new(1.35f, 1.17f), new(2.04f, 0.9f), new(1.98f, 0.81f), new(1.35f, 1.05f));
            side.Plain(Rubber).Extrude(new(1.18f, 0, 0), 0.56f, 0.08f,
                new(-1.5f, 0), new(-2.05f, 0.45f), new(-1.95f, 0.87f), new(-1.65f, 1.02f), new(1.65f, 0.99f), new(2.02f, 0.78f), new(2.05f, 0.48f), new(1.5f, 0));
            for (var i = 0; i < 5; i++)
            {
                var hub = new Vector3(1.42f, 0.36f, -1.32f + i * 0.66f);
                side.Plain(0x6E7073).Cylinder(hub, hub + new Vector3(0.1f, 0, 0), 0.3f, sides: 10, bevel: 0.04f);
                side.Plain(0x4C4E50).Cylinder(hub + new Vector3(0.08f, 0, 0), hub + new Vector3(0.14f, 0, 0), 0.11f, sides: 6);
            }
            foreach (var end in (float[])[1.71f, -1.71f])
                side.Plain(Steel).Cylinder(new(1.42f, 0.63f, end), new(1.53f, 0.63f, end), 0.26f, sides: 8, bevel: 0.03f);
            // Headlight and exhaust.
            side.Plain(0xF3E6BE).Cylinder(new(1.08f, 1.12f, 1.55f), new(1.08f, 1.12f, 1.75f), 0.12f, sides: 8);
            side.Plain(Soot).Cylinder(new(0.54f, 0.99f, -1.86f), new(0.54f, 1.05f, -2.15f), 0.11f, sides: 6);
        });
        for (var i = 0; i < 4; i++)
            b.Plain(0x38393B).Box(new(0, 1.35f, -1.5f + i * 0.18f), new(1.05f, 0.06f, 0.08f), 0.01f);
        // A rolled tarpaulin, a spare beam, the driver's hatch.
        b.Plain(0xA98B5A).Cylinder(new(-0.63f, 1.29f, -1.8f), new(0.63f, 1.29f, -1.8f), 0.17f, sides: 8, bevel: 0.04f);
        b.Plain(0x8A6A45).Box(new(-1.23f, 1.23f, 0.15f), new(0.1f, 0.1f, 1.2f), 0.02f);
        b.Painted(0xDDDDDD).Box(new(0.38f, 1.34f, 0.62f), new(0.5f, 0.09f, 0.4f), 0.03f);
        return b.Build("badger body");
    }

    private static Mesh Tower()
    {
        var b = new MeshBuilder();
        b.Plain(Rubber).Cylinder(new(0, -0.06f, 0), new(0, 0.08f, 0), 0.72f, sides: 12);
        b.Painted().Block(new(0, 0.04f, -0.08f), new(1.55f, 1.85f), new(1.05f, 1.2f), 0.62f, 0.09f, new(0, -0.09f));
        b.Painted().Block(new(0, 0.12f, -1.08f), new(1.05f, 0.5f), new(0.9f, 0.4f), 0.38f, 0.06f);
        // The gun lies in its mantlet and looks up a little, as its shells fly.
        var gun = Matrix4x4.CreateRotationX(-Elevation * Rotations.ToRadians) * Matrix4x4.CreateTranslation(0, 0.36f, 0.75f);
        b.Painted(0xE8E8E8).Placed(gun).Box(new(0, 0, 0.02f), new(0.62f, 0.44f, 0.42f), 0.09f);
        b.Plain(0x77797C).Turned(new(0, 0, 0.15f), new(0, 0, 2), 8,
            new(0, 0.15f), new(0.7f, 0.13f), new(0.73f, 0.1f), new(1.7f, 0.095f), new(1.73f, 0.16f), new(2.15f, 0.16f), new(2.18f, 0.08f));
        // The commander's cupola, a machine gun, an aerial.
        b.Home().Painted(0xF4F4F4).Cylinder(new(0.22f, 0.62f, -0.24f), new(0.22f, 0.82f, -0.24f), 0.3f, 0.26f, 8, 0.03f);
        b.Plain(Soot).Cylinder(new(0.22f, 0.81f, -0.24f), new(0.22f, 0.85f, -0.24f), 0.18f, sides: 8);
        b.Plain(Steel).Cylinder(new(0.22f, 0.92f, -0.08f), new(0.22f, 0.92f, 0.5f), 0.04f, sides: 5);
        b.Box(new(0.22f, 0.92f, -0.12f), new(0.12f, 0.14f, 0.27f), 0.03f);
        b.Plain(0x2A2A2A).Cylinder(new(-0.45f, 0.6f, -0.75f), new(-0.52f, 2.2f, -0.95f), 0.025f, 0.012f, 4);
        return b.Build("badger tower");
    }
}
