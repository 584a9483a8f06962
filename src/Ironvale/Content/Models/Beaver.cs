/*
 * Defines a turreted vehicle as a shared template: a static field sets its sizes, running gear,
 * sounds and stickers, and hands over the methods that build its meshes. Hull, which calls
 * AddTail, and Tower get isWhole; when it is false they leave parts out and open their hatches.
 * Barrel gets no such flag, so the gun's shape doesn't depend on damage. Z points forwards and Y
 * up, and Tower and Barrel place their shapes around their own pivots.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>An engineer vehicle: a broad blade with two front teeth, a flat tail, a crane, and timber on its back.</summary>
public static class Beaver
{
    /// <summary>
    /// Sticker places and normals repeat by hand the slopes built below. The flag lies on the front
    /// deck, which Hull slopes from z 0.95, y 1.3 to z 1.7, y 0.9: at z 1.25 the deck is 1.14 high
    /// and its normal about (0, 0.88, 0.47). If the deck changes shape, the sticker has to move
    /// too.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Beaver", static parts => parts
        .Body(Hull, new(3, 1.35f, 4.6f), softness: 0.9f)
        .Tracks(1.12f, new Track(3.5f, 0.98f, 0.54f, 5), -0.1f)
        .Turret(new(0.35f, 1.3f, 0.35f), Tower, new(1.2f, 0.6f, 1.3f))
        .Gun(new(0, 0.32f, 0.45f), Barrel, 9, 1.15f, flash: 1.2f)
        .Sounds(EngineSounds.LorryIdling, EngineSounds.LorryDriving, GunSounds.Mortar)
        .Smoke(new(0.3f, 1.4f, -1.2f))
        .Flag(new(0.95f, 1.3f, -1.4f))
        .TurretAerial(new(0.4f, 0.55f, -0.4f))
        .TurretSticker(new(-0.2f, 0.59f, 0.15f), Vector3.UnitY, 0.38f, DecalType.Patent)
        .TurretSticker(new(0.58f, 0.3f, 0), new(0.94f, 0.34f, 0), 0.42f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.5f, 1.12f, 1.25f), new(0, 0.9f, 0.43f), 0.55f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.Painted().Extrude(
            default, 1.7f, 0.08f, new(-1.7f, 0.42f), new(-1.8f, 1), new(-1.6f, 1.3f), new(0.95f, 1.3f), new(1.7f, 0.9f),
            new(1.5f, 0.4f));
        b.BothSides(side =>
        {
            // The guard's middle at 1.12 repeats the distance given to Tracks in Model, so the two
            // have to change together.
            side.Painted(0xEEEEEE).Extrude(
                new(1.12f, 0, 0), 0.66f, 0.04f, new(-1.88f, 1), new(-1.8f, 1.14f), new(1.2f, 1.14f), new(1.72f, 0.94f),
                new(1.66f, 0.86f), new(1.18f, 1.04f));
            side.Lamp(new(1, 1.12f, 1.55f), 0.12f);
            // Arms that carry the blade.
            side.Plain(0xE0A83A)
                .Extrude(new(0.72f, 0, 0), 0.14f, 0.02f, new(1.2f, 0.5f), new(1.2f, 0.72f), new(2.1f, 0.62f), new(2.1f, 0.4f));
            // One of the two teeth.
            side.Plain(0xF4EEDC).Box(new(0.2f, 0.62f, 2.34f), new(0.36f, 0.74f, 0.06f), 0.03f);
        });
        // The blade. Its ends bend forwards.
        b.Plain(0xE0A83A).Extrude(default, 2.6f, 0.03f, new(2.12f, 0.12f), new(2.12f, 1.05f), new(2.24f, 1.1f), new(2.3f, 0.16f));
        b.BothSides(static side => side.Plain(0xE0A83A).Loft(0.02f,
            [new(1.28f, 0.12f, 2.12f), new(1.58f, 0.12f, 2.4f), new(1.5f, 0.12f, 2.5f), new(1.28f, 0.12f, 2.3f)],
            [new(1.28f, 1.08f, 2.12f), new(1.58f, 1, 2.4f), new(1.5f, 1, 2.5f), new(1.28f, 1.08f, 2.24f)]));
        // The flat tail with its pattern of scales. A badly hit vehicle has lost it.
        if (isWhole)
            AddTail(b);
        // Timber in its cradle.
        for (var i = 0; i < 5; i++)
        {
            // Whole-number division and remainder stack three logs below and two above. The upper
            // row moves half a step sideways and 0.23 up, so its logs lie in the grooves: log 4
            // gets x -0.145 and y 1.65. Neighbours are 0.27 apart with a radius of 0.13, so they
            // almost touch.
            var at = new Vector3(-0.55f + i % 3 * 0.27f + i / 3 * 0.135f, 1.42f + i / 3 * 0.23f, 0);
            b.Plain(i % 2 == 0 ? 0x9A7448 : 0x87643E)
                .Cylinder(at + new Vector3(-0.3f, 0, -1.7f), at + new Vector3(-0.3f, 0, 0.75f - i % 2 * 0.2f), 0.13f, sides: 7);
        }
        b.Plain(DarkSteel).Box(new(-0.58f, 1.5f, -1.1f), new(0.95f, 0.42f, 0.06f), 0.02f)
            .Box(new(-0.58f, 1.5f, 0.1f), new(0.95f, 0.42f, 0.06f), 0.02f);
        // The crane lies along the right side, its hook at the back.
        b.Plain(0xE0A83A).Cylinder(new(1.15f, 1.1f, -0.2f), new(1.15f, 1.5f, -0.2f), 0.16f, sides: 8)
            .Extrude(new(1.15f, 0, 0), 0.16f, 0.02f, new(0.1f, 1.42f), new(0.1f, 1.64f), new(-1.9f, 1.8f), new(-1.9f, 1.68f));
        b.Plain(DarkSteel).Cylinder(new(1.15f, 1.7f, -1.82f), new(1.15f, 1.3f, -1.82f), 0.03f, sides: 4)
            .Box(new(1.15f, 1.24f, -1.82f), new(0.08f, 0.16f, 0.16f), 0.02f);
        b.Hatch(new(-0.45f, 1.12f, 1.12f), 0.2f, isOpen: !isWhole);
    }

    private static void AddTail(MeshBuilder b)
    {
        // The front edge at z -1.75 lies just inside the hull's back wall, so no gap shows where
        // the tail begins.
        b.Plain(0x6A4F3A).Loft(0.03f,
            [new(-0.3f, 0.78f, -1.75f), new(0.3f, 0.78f, -1.75f), new(0.5f, 0.62f, -2.45f), new(-0.5f, 0.62f, -2.45f)],
            [new(-0.3f, 0.9f, -1.75f), new(0.3f, 0.9f, -1.75f), new(0.5f, 0.72f, -2.45f), new(-0.5f, 0.72f, -2.45f)]);
        b.Plain(0x4F3A2A);
        // Each bar is 0.2 further back and 0.055 lower, which keeps it on the tail's top as that
        // drops 0.18 over a length of 0.7.
        for (var i = 0; i < 3; i++)
            b.Box(new(0, 0.865f - i * 0.055f, -1.95f - i * 0.2f), new(0.66f + i * 0.1f, 0.03f, 0.04f), 0.005f);
    }

    private static void Tower(MeshBuilder b, bool isWhole)
    {
        b.Plain(Rubber).Cylinder(new(0, -0.05f, 0), new(0, 0.07f, 0), 0.52f, sides: 12);
        // The block rises 0.54 from 0.04, so the roof is at 0.58. The patent sticker at 0.59 and
        // the hatch at 0.56 depend on that height.
        b.Painted().Block(new(0, 0.04f, -0.02f), new(1.2f, 1.2f), new(0.86f, 0.86f), 0.54f, 0.08f, new(0, -0.04f));
        b.Hatch(new(0.12f, 0.56f, -0.2f), 0.22f, isOpen: !isWhole);
        if (isWhole)
            b.Roll(new(-0.42f, 0.34f, -0.68f), new(0.42f, 0.34f, -0.68f), 0.13f);
    }

    /// <summary>
    /// The barrel starts at z 0.1 and its last distance is 1.02, so it ends at 1.12, where the dark
    /// disc from 1.115 to 1.13 closes the mouth.
    /// </summary>
    private static void Barrel(MeshBuilder b)
    {
        b.Painted(0xE2E2E2).Box(new(0, 0, 0.02f), new(0.5f, 0.4f, 0.3f), 0.07f);
        // A short, wide barrel.
        b.Plain(Steel).Turned(
            new(0, 0, 0.1f), new(0, 0, 2), 8, new(0, 0.17f), new(0.7f, 0.16f), new(0.72f, 0.21f), new(1, 0.21f),
            new(1.02f, 0.15f))
            .Plain(0x1D1D1E).Cylinder(new(0, 0, 1.115f), new(0, 0, 1.13f), 0.14f, sides: 8);
    }
}
