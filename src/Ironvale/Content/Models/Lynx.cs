/*
 * Builds a light tank out of code: Model joins tracks, sounds and fixing points with three shapes,
 * Hull, Tower and Barrel, which fill a MeshBuilder. ArmourPart runs a shape with isWhole true for
 * the intact mesh, and with false when the torn one is first needed; BattleScars shows the torn
 * one below 55% health. Hull and Tower must therefore draw a complete part for either value.
 * Lengths are metres from the part's own mount, with Z forwards.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A fast, low and pointed tank, with tufted ears and a stripe along its back.</summary>
public static class Lynx
{
    /// <summary>
    /// The gun's mount is measured from the turret and the turret's from the hull, so raising the
    /// turret carries the gun along. The 2.75 has to follow Barrel, whose profile starts at 0.1 and
    /// runs for 2.62, ending at 2.72, just behind it.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Lynx", static parts => parts
        .Body(Hull, new(2.6f, 1.05f, 4.4f), softness: 1.3f)
        .Tracks(1.06f, new Track(3.6f, 0.8f, 0.48f, 4, 0.32f), -0.3f)
        .Turret(new(0, 1, -0.45f), Tower, new(1.4f, 0.6f, 1.7f))
        .Gun(new(0, 0.28f, 0.75f), Barrel, 9, 2.75f, flash: 0.8f)
        .Sounds(EngineSounds.TurbineIdling, EngineSounds.TurbineDriving, GunSounds.LightCannon)
        .Smoke(new(0.3f, 1, -1.4f))
        .Flag(new(-0.8f, 1, -1.6f))
        .Aerial(new(-0.95f, 0.95f, -1.5f))
        .TurretSticker(new(-0.38f, 0.55f, 0.02f), new(-0.12f, 0.99f, 0), 0.36f, DecalType.Patent)
        .TurretSticker(new(0.68f, 0.26f, 0), new(0.85f, 0.52f, 0), 0.42f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.5f, 0.8f, 1.1f), new(0, 0.96f, 0.28f), 0.5f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // Seen from above, the hull has broad shoulders and a narrow nose.
        b.Painted().Loft(0.05f,
            [
                new(-0.82f, 0.36f, -1.85f), new(0.82f, 0.36f, -1.85f), new(0.82f, 0.36f, 1.1f), new(0.35f, 0.36f, 2.05f),
                new(-0.35f, 0.36f, 2.05f), new(-0.82f, 0.36f, 1.1f),
            ],
            [
                new(-0.82f, 0.98f, -1.7f), new(0.82f, 0.98f, -1.7f), new(0.82f, 0.95f, 0.45f), new(0.3f, 0.6f, 2.2f),
                new(-0.3f, 0.6f, 2.2f), new(-0.82f, 0.95f, 0.45f),
            ]);
        // The stripe's top stays about 0.04 above the nose, so that the two surfaces don't flicker
        // through each other. At z 2.13 the nose is down to 0.95 - 0.35 * 1.68 / 1.75 = 0.61, and
        // the stripe's top is at 0.65.
        b.Plain(0xF2F0EA).Loft(0.005f,
            [new(-0.16f, 0.95f, 0.5f), new(0.16f, 0.95f, 0.5f), new(0.12f, 0.6f, 2.12f), new(-0.12f, 0.6f, 2.12f)],
            [new(-0.16f, 0.99f, 0.44f), new(0.16f, 0.99f, 0.44f), new(0.12f, 0.65f, 2.13f), new(-0.12f, 0.65f, 2.13f)]);
        b.BothSides(side =>
        {
            // Fenders over the tracks, swept at both ends.
            side.Painted(0xF2F2F2).Loft(0.03f,
                [new(0.78f, 0.8f, -2.1f), new(1.32f, 0.8f, -1.9f), new(1.32f, 0.8f, 0.8f), new(0.78f, 0.7f, 1.55f)],
                [new(0.78f, 0.94f, -2.05f), new(1.28f, 0.9f, -1.86f), new(1.28f, 0.88f, 0.78f), new(0.78f, 0.78f, 1.55f)]);
            // The same colour as LampLight, which is private to Fittings, so a new lamp colour has
            // to be set in both places.
            side.Plain(0xF6E9BC).Box(new(0.5f, 0.68f, 1.78f), new(0.34f, 0.08f, 0.12f), 0.02f)
                .TailLight(new(0.62f, 0.78f, -1.82f));
            side.Exhaust(new(0.32f, 0.62f, -1.75f), new(0.32f, 0.66f, -2.15f), 0.13f);
            // One of the spoiler's two posts.
            if (isWhole)
                side.Plain(DarkSteel).Box(new(0.6f, 1.08f, -1.8f), new(0.06f, 0.3f, 0.14f), 0.01f);
        });
        // The blade goes together with its posts: both tests must agree, or the torn hull shows
        // one without the other.
        if (isWhole)
            b.Painted(0xE6E6E6)
                .Extrude(default, 1.9f, 0.02f, new(-2.05f, 1.3f), new(-2.05f, 1.35f), new(-1.62f, 1.24f), new(-1.62f, 1.19f));
        b.Grille(new(0, 0.99f, -1.48f), 0.9f, 2, 0.14f)
            .Hatch(new(0.5f, 0.9f, 0.72f), 0.16f, isOpen: !isWhole);
    }

    private static void Tower(MeshBuilder b, bool isWhole)
    {
        // The ring reaches from just below the deck, 1 - 0.05 = 0.95 against 0.98, up into the
        // tower's floor at 0.04, which closes the gap between them at any angle of the turret.
        b.Plain(Rubber).Cylinder(new(0, -0.05f, 0), new(0, 0.06f, 0), 0.6f, sides: 12);
        b.Painted().Loft(0.06f,
            [
                new(-0.62f, 0.04f, -0.85f), new(0.62f, 0.04f, -0.85f), new(0.75f, 0.04f, 0.1f), new(0.28f, 0.04f, 0.9f),
                new(-0.28f, 0.04f, 0.9f), new(-0.75f, 0.04f, 0.1f),
            ],
            [
                new(-0.45f, 0.56f, -0.75f), new(0.45f, 0.56f, -0.75f), new(0.48f, 0.54f, 0.05f), new(0.2f, 0.4f, 0.7f),
                new(-0.2f, 0.4f, 0.7f), new(-0.48f, 0.54f, 0.05f),
            ]);
        b.Plain(0xF2F0EA).Box(new(0, 0.56f, -0.35f), new(0.26f, 0.03f, 0.76f), 0.005f);
        b.BothSides(side =>
        {
            // One of the two ears. Damage bends it down.
            var tip = isWhole ? new Vector3(0.56f, 1, -0.62f) : new Vector3(0.85f, 0.72f, -0.7f);
            // The dark tuft is computed from the tip, so it follows the ear when that is bent. It
            // starts at 82% of the ear, where the ear's radius is 0.2 - 0.17 * 0.82 = 0.061, so
            // its own 0.055 begins hidden inside.
            side.Painted(0xE4E4E4).Cylinder(new(0.36f, 0.5f, -0.5f), tip, 0.2f, 0.03f, 4)
                .Plain(0x232323).Cylinder(
                    Vector3.Lerp(new(0.36f, 0.5f, -0.5f), tip, 0.82f), tip + (tip - new Vector3(0.36f, 0.5f, -0.5f)) * 0.3f,
                    0.055f, 0.005f, 4);
        });
        b.Hatch(new(0, 0.54f, -0.5f), 0.2f, isOpen: !isWhole);
    }

    private static void Barrel(MeshBuilder b)
    {
        b.Painted(0xE4E4E4).Box(new(0, 0, 0), new(0.44f, 0.32f, 0.36f), 0.08f);
        // Each pair is a distance from the first point and the radius there.
        b.Plain(Steel).Turned(
            new(0, 0, 0.1f), new(0, 0, 3), 8, new(0, 0.11f), new(0.9f, 0.1f), new(0.92f, 0.14f), new(1.25f, 0.14f),
            new(1.27f, 0.08f), new(2.3f, 0.075f), new(2.32f, 0.12f), new(2.6f, 0.12f), new(2.62f, 0.07f));
    }
}
