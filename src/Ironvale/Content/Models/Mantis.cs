/*
 * Puts together a tank whose single gun looks like two. Arms draws both forearms with their
 * barrels into one gun mesh, at ArmSpan to either side, and Alternating moves the shared muzzle
 * between those same two places. Hull and Head draw an intact or a torn version by isWhole, while
 * Arms has no such parameter. Head's shoulders sit at the height of the gun's mount, 0.22, where
 * they meet the arms.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A tank with a small triangular head between two long arms. Each arm ends in a machine gun.</summary>
public static class Mantis
{
    /// <summary>
    /// Half the distance between the arms. Arms and the alternating muzzle both take it, so shots
    /// keep leaving from the barrels when it changes.
    /// </summary>
    private const float ArmSpan = 0.92f;

    /// <summary>
    /// With 15 changes a second the muzzle stays on a side for 1/15 s. At 0.1 s, 1.5 is cut to 1,
    /// which is odd, so it is at -0.92; at 0.14 s, 2.1 gives 2 and it is at 0.92.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Mantis", static parts => parts
        .Body(Hull, new(2.5f, 1.15f, 3.6f))
        .Tracks(1.04f, new Track(3.1f, 0.9f, 0.44f, 4, 0.26f), -0.35f)
        .Turret(new(0, 1.08f, -0.2f), Head, new(2, 0.75f, 1.5f))
        .Gun(new(0, 0.22f, 0.25f), Arms, 3, 2.4f, flash: 2).Alternating(ArmSpan, 15)
        .Sounds(EngineSounds.TankIdling, EngineSounds.TankDriving, GunSounds.FastGun)
        .Smoke(new(0, 1.2f, -1.3f))
        .Flag(new(-0.8f, 1.1f, -1.5f))
        .Aerial(new(0.5f, 1.05f, -1.5f))
        .TurretSticker(new(0, 0.66f, -0.12f), Vector3.UnitY, 0.45f, DecalType.Patent)
        .HullSticker(new(0, 0.93f, 0.98f), new(0, 0.95f, 0.32f), 0.55f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.52f, 1.08f, 0.28f), Vector3.UnitY, 0.36f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // The three plates that follow start at 1.02, sunk into this deck at 1.08. They are 0.5
        // long but only 0.36 apart, so each overlaps the next by 0.14.
        b.Painted().Extrude(
            default, 1.62f, 0.08f, new(-1.5f, 0.36f), new(-1.85f, 0.85f), new(-1.6f, 1.08f), new(0.5f, 1.08f),
            new(1.6f, 0.7f), new(1.35f, 0.38f));
        // Overlapping plates, like an abdomen.
        for (var i = 0; i < 3; i++)
            b.Painted(
                i % 2 == 0 ? 0xDDDDDD : 0xF6F6F6).Block(
                    new(0, 1.02f, -0.95f - i * 0.36f), new(1.3f - i * 0.2f, 0.5f), new(1 - i * 0.18f, 0.4f),
                    0.24f - i * 0.03f, 0.05f);
        b.BothSides(side =>
        {
            side.Painted(0xEEEEEE).Extrude(
                new(1.04f, 0, 0), 0.54f, 0.03f, new(-1.95f, 0.92f), new(-1.88f, 1.03f), new(0.7f, 1.03f), new(1.15f, 0.82f),
                new(1.1f, 0.76f), new(0.68f, 0.95f));
            side.Lamp(new(0.5f, 0.9f, 1.3f), 0.11f)
                .Exhaust(new(0.6f, 0.85f, -1.7f), new(0.75f, 0.95f, -2.02f), 0.08f);
            side.MudFlap(new(1.04f, 0.95f, -1.96f), 0.48f, 0.32f);
        });
        // The loads rest 0.01 deep in the fenders, whose top is at 1.03: the cans stand at 1.02,
        // and the roll's underside is at 1.14 - 0.12 = 1.02.
        if (isWhole)
            b.Roll(new(1.06f, 1.14f, -1.5f), new(1.06f, 1.14f, -0.6f), 0.12f, 0x7D8A56)
                .FuelCan(new(-1.06f, 1.02f, -1.4f))
                .FuelCan(new(-1.06f, 1.02f, -1.05f), 0xD8B23A);
        b.Hatch(new(0.5f, 1.06f, 0.3f), 0.2f, isOpen: !isWhole);
    }

    private static void Head(MeshBuilder b, bool isWhole)
    {
        b.Plain(Rubber).Cylinder(new(0, -0.05f, 0), new(0, 0.1f, 0), 0.55f, sides: 10);
        // The head: pointed in front, broad behind, with an eye at each side.
        b.Painted().Loft(0.07f,
            [new(-0.6f, 0.08f, -0.55f), new(0.6f, 0.08f, -0.55f), new(0.22f, 0.08f, 0.8f), new(-0.22f, 0.08f, 0.8f)],
            [new(-0.5f, 0.62f, -0.45f), new(0.5f, 0.62f, -0.45f), new(0.14f, 0.42f, 0.6f), new(-0.14f, 0.42f, 0.6f)]);
        b.BothSides(side =>
        {
            side.Plain(0xE6F08A).Ball(new(0.44f, 0.52f, 0.02f), 0.15f, isFine: false);
            // One of the two shoulders.
            side.Painted(0xDCDCDC).Cylinder(new(0.5f, 0.22f, -0.25f), new(1.12f, 0.22f, -0.25f), 0.22f, sides: 8, bevel: 0.04f);
            if (isWhole)
                side.Plain(0x2A2A2A).Cylinder(new(0.2f, 0.6f, -0.3f), new(0.42f, 0.95f, 0.35f), 0.02f, 0.01f, 4);
        });
    }

    private static void Arms(MeshBuilder b) => b.BothSides(static side =>
    {
        // A forearm with teeth along its top, and the gun's bundle of barrels.
        side.Painted().Extrude(
            new(ArmSpan, 0, 0), 0.3f, 0.04f, new(-0.75f, -0.16f), new(-0.75f, 0.2f), new(0.2f, 0.28f), new(1.2f, 0.14f),
            new(1.2f, -0.14f), new(0.1f, -0.2f));
        for (var i = 0; i < 3; i++)
            side.Painted(0xD2D2D2).Cylinder(
                new(ArmSpan, 0.2f, -0.1f + i * 0.32f), new(ArmSpan, 0.42f - i * 0.05f, 0.02f + i * 0.32f), 0.08f, 0.01f, 4);
        // The builder keeps this colour for the four barrels added in the loop.
        side.Plain(Steel);
        for (var i = 0; i < 4; i++)
        {
            // i % 2 picks the column and i / 2, a whole-number division, the row. So 0 to 3 give
            // left and right below, then left and right above, each 0.055 from the bundle's
            // middle.
            var x = ArmSpan + (i % 2 - 0.5f) * 0.11f;
            var y = (i / 2 - 0.5f) * 0.11f;
            side.Cylinder(new(x, y, 1.15f), new(x, y, 2.35f), 0.045f, sides: 5);
        }
        // The bands must enclose the barrels, whose farthest point is 0.055 * 1.414 + 0.045 =
        // 0.123 from the middle, just inside 0.13.
        side.Plain(DarkSteel).Cylinder(new(ArmSpan, 0, 1.6f), new(ArmSpan, 0, 1.68f), 0.13f, sides: 8)
            .Cylinder(new(ArmSpan, 0, 2.15f), new(ArmSpan, 0, 2.23f), 0.13f, sides: 8);
    });
}
