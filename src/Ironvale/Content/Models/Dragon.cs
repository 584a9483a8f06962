/*
 * Defines a rocket vehicle as a shared template, with Hull for the body and Back for the turret,
 * which carries a rack instead of a barrel. Model adds six mounts in a loop, and Back builds the
 * rack under them. The two have to agree: they share Elevation, and both use steps of 0.68 between
 * columns and 0.46 between rows. When isWhole is false, the hatch opens and some stowage and one
 * crest spike are missing.
 */
using Ironvale.Content.Sounds;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A rocket vehicle: six large rockets on a long back, a crest of spikes, and a jaw full of teeth.</summary>
public static class Dragon
{
    /// <summary>
    /// In degrees. The mounts take it as it stands, while Back turns it into radians to tilt the
    /// rack, so both keep the same angle.
    /// </summary>
    private const float Elevation = 9;
    private const int Ember = 0xE07B2E;

    public static readonly Template Model = VehicleParts.Template("Dragon", static parts =>
    {
        parts.Body(Hull, new(2.9f, 1.3f, 5.2f), softness: 0.8f)
            .Tracks(1.18f, new Track(4.6f, 1, 0.54f, 7, 0.27f), -0.25f)
            .Turret(new(0, 1.22f, -0.7f), Back, new(2.1f, 1, 2.4f))
            .Sounds(EngineSounds.GiantIdling, EngineSounds.GiantDriving)
            .Smoke(new(0, 1.3f, -2.2f))
            .Flag(new(-1, 1.2f, -2.2f))
            .Aerial(new(1, 1.15f, 0.95f))
            .HullSticker(new(0.45f, 1.25f, 0.95f), Vector3.UnitY, 0.5f, DecalType.Patent)
            .HullSticker(new(-0.45f, 1.25f, 0.95f), Vector3.UnitY, 0.5f, DecalType.Flag)
            .TurretSticker(new(1.18f, 0.5f, -0.2f), Vector3.UnitX, 0.6f, DecalType.Grafit | DecalType.ColorGrafit)
            .TurretSticker(new(-1.18f, 0.5f, -0.2f), -Vector3.UnitX, 0.6f, DecalType.Grafit | DecalType.ColorGrafit);
        // The remainder picks the column and the whole-number division the row: mount 0 is at x
        // -0.68, y 0.46 and mount 5 at x 0.68, y 0.92. The 0.4 repeats the height to which Back
        // lifts the rack.
        for (var i = 0; i < 6; i++)
            parts.Mount(new((i % 3 - 1) * 0.68f, 0.4f + i / 3 * 0.46f + 0.06f, 0.75f), Elevation, Projectiles.MidleMissile);
    });

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.Painted().Extrude(
            default, 1.75f, 0.08f, new(-2.3f, 0.4f), new(-2.45f, 0.95f), new(-2.2f, 1.22f), new(1.2f, 1.22f),
            new(2.05f, 0.98f), new(2.1f, 0.7f), new(1.8f, 0.4f));
        // The upper and the lower jaw.
        b.Painted(0xF0F0F0).Loft(0.06f,
            [new(-0.8f, 0.78f, 1.7f), new(0.8f, 0.78f, 1.7f), new(0.42f, 0.74f, 2.6f), new(-0.42f, 0.74f, 2.6f)],
            [new(-0.7f, 1.12f, 1.6f), new(0.7f, 1.12f, 1.6f), new(0.3f, 0.92f, 2.5f), new(-0.3f, 0.92f, 2.5f)]);
        // The top of this jaw stays 0.2 or more below the upper jaw's underside, which leaves the
        // open mouth in which the teeth hang.
        b.Painted(0xD8D8D8).Loft(0.05f,
            [new(-0.7f, 0.4f, 1.6f), new(0.7f, 0.4f, 1.6f), new(0.36f, 0.42f, 2.4f), new(-0.36f, 0.42f, 2.4f)],
            [new(-0.72f, 0.56f, 1.6f), new(0.72f, 0.56f, 1.6f), new(0.38f, 0.54f, 2.45f), new(-0.38f, 0.54f, 2.45f)]);
        b.BothSides(side =>
        {
            // Each tooth is 0.22 further forward and 0.1 further in than the last, so the row
            // follows the upper jaw as it narrows. The second radius of 0.005 makes the lower end
            // a point.
            for (var i = 0; i < 4; i++)
                side.Plain(0xF4EEDC).Cylinder(
                    new(0.7f - i * 0.1f, 0.76f, 1.85f + i * 0.22f), new(0.69f - i * 0.1f, 0.58f, 1.86f + i * 0.22f), 0.07f,
                    0.005f, 4);
            // Glowing eyes, and horns.
            side.Plain(0xFFD24A).Box(new(0.5f, 1.06f, 1.98f), new(0.24f, 0.1f, 0.16f), 0.03f)
                .Plain(Ember).Cylinder(new(0.6f, 1.1f, 1.6f), new(0.9f, 1.5f, 1.05f), 0.12f, 0.01f, 5);
            side.Painted(0xEAEAEA).Extrude(
                new(1.18f, 0, 0), 0.62f, 0.04f, new(-2.55f, 1), new(-2.45f, 1.13f), new(1.5f, 1.13f), new(2.05f, 0.92f),
                new(2, 0.84f), new(1.48f, 1.04f));
            side.MudFlap(new(1.18f, 1.05f, -2.56f), 0.54f, 0.36f)
                .Exhaust(new(0.45f, 0.85f, -2.35f), new(0.45f, 0.95f, -2.7f), 0.11f);
        });
        // The can stands at 1.13, the height of the track guard's flat top.
        if (isWhole)
            b.FuelCan(new(1.3f, 1.13f, -2.15f))
                .Roll(new(-0.5f, 1.3f, -2.2f), new(0.5f, 1.3f, -2.2f), 0.14f, 0x7D8A56);
        b.Hatch(new(0, 1.2f, 0.98f), 0.2f, isOpen: !isWhole);
    }

    private static void Back(MeshBuilder b, bool isWhole)
    {
        b.Plain(DarkSteel).Cylinder(new(0, -0.06f, 0), new(0, 0.1f, 0), 0.8f, sides: 12);
        b.BothSides(static side => side.Painted(0xE0E0E0)
            .Extrude(new(0.6f, 0, 0), 0.16f, 0.03f, new(-0.7f, 0.06f), new(-0.5f, 0.3f), new(0.6f, 0.42f), new(0.7f, 0.06f)));
        // Later shapes are placed in the rack's tilted space, so the ring and brackets above have
        // to come first to stay level. The matrices apply from left to right: the tilt turns
        // around the rack's own origin, and only then is it lifted. The other way round, the lift
        // would be tilted as well. The minus sign raises the front: a point at z 1 goes up by
        // about 0.16.
        b.Placed(Matrix4x4.CreateRotationX(-Elevation * Rotations.ToRadians) * Matrix4x4.CreateTranslation(0, 0.4f, 0));
        for (var row = 0; row < 2; row++)
        {
            // Steel is chosen after the shelf because the builder keeps the last colour, and the
            // rails in the loop below set none. The rails lie under the mounts' three columns.
            b.Painted(row == 0 ? 0xFFFFFF : 0xEAEAEA).Box(new(0, row * 0.46f - 0.17f, -0.05f), new(2.2f, 0.07f, 2), 0.02f)
                .Plain(Steel);
            for (var i = -1; i < 2; i++)
                b.Box(new(i * 0.68f, row * 0.46f - 0.12f, 0.1f), new(0.12f, 0.06f, 1.8f), 0.01f);
        }
        // The rack's outer walls, shaped like folded wings.
        b.BothSides(side =>
        {
            // The wall reaches from x 1.08 to 1.16. It overlaps the shelves, which end at 1.1, and
            // lies just inside the side stickers at 1.18.
            side.Painted().Extrude(
                new(1.12f, 0, 0), 0.08f, 0.02f, new(-1.15f, -0.2f), new(-1.35f, 0.66f), new(-0.9f, 0.5f), new(-0.7f, 0.78f),
                new(-0.25f, 0.5f), new(-0.05f, 0.72f), new(0.4f, 0.42f), new(0.95f, 0.1f), new(0.95f, -0.2f));
        });
        // The crest behind the rack.
        b.Painted(0xE4E4E4).Box(new(0, 0.12f, -1.05f), new(2.2f, 0.64f, 0.08f), 0.02f);
        // Starting at 0 leaves out the spike at x -0.6, so a badly hit vehicle keeps the middle
        // and the right one.
        for (var i = isWhole ? -1 : 0; i < 2; i++)
            b.Plain(Ember).Cylinder(new(i * 0.6f, 0.4f, -1.05f), new(i * 0.66f, 0.85f, -1.3f), 0.15f, 0.01f, 4);
    }
}
