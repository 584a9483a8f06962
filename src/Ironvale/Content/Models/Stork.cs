/*
 * Builds the model of a tracked artillery vehicle out of simple shapes. Model hands Hull, Cradle
 * and Barrel to VehicleParts as chassis, turret and gun, and each draws into the MeshBuilder it is
 * given, in the space of its own part. Hull and Cradle draw a damaged shape when isWhole is false,
 * while Barrel has a single shape. The places in Model are matched by hand to these shapes, so
 * moving one often means moving the other.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>Artillery: a small carriage with a long barrel that points high, like a beak.</summary>
public static class Stork
{
    private const int Beak = 0xD8553A;

    /// <summary>
    /// Body and Turret come before the stickers, because HullSticker and TurretSticker use the hull
    /// and turret known when they are called, or else the whole model. The side shields in Cradle
    /// end at x = 0.68 + 0.035 = 0.715, so their stickers at 0.72 lie just outside.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Stork", static parts => parts
        .Body(Hull, new(2.5f, 1.1f, 4.2f), softness: 1.3f)
        .Tracks(1, new Track(3.9f, 0.82f, 0.46f, 6, 0.23f))
        .Turret(new(0, 1.02f, -0.75f), Cradle, new(1.5f, 0.9f, 1.6f))
        .Gun(new(0, 0.72f, 0.1f), Barrel, 35, 3.9f, flash: 1.6f)
        .Sounds(EngineSounds.TankIdling, EngineSounds.TankDriving, GunSounds.Howitzer)
        .Smoke(new(0.5f, 1.1f, 0.7f))
        .Flag(new(-0.9f, 1, -1.7f))
        .Aerial(new(0.75f, 1.05f, 0.4f))
        .HullSticker(new(0.4f, 1.07f, 0.75f), Vector3.UnitY, 0.5f, DecalType.Patent)
        .TurretSticker(new(0.72f, 0.4f, 0.1f), Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit)
        .TurretSticker(new(-0.72f, 0.4f, 0.1f), -Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.4f, 1.07f, 0.75f), Vector3.UnitY, 0.5f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.Painted().Extrude(
            default, 1.5f, 0.07f, new(-1.75f, 0.4f), new(-1.85f, 0.9f), new(-1.7f, 1), new(0.2f, 1), new(0.3f, 1.05f),
            new(1.25f, 1.05f), new(1.95f, 0.72f), new(1.6f, 0.38f));
        b.BothSides(side =>
        {
            // The mudguard is 0.52 wide around x = 1, so it reaches in to 0.74 and closes against
            // the hull's side at 0.75.
            side.Painted(0xEDEDED).Extrude(
                new(1, 0, 0), 0.52f, 0.03f, new(-1.9f, 0.84f), new(-1.85f, 0.94f), new(1.35f, 0.94f), new(1.98f, 0.74f),
                new(1.92f, 0.68f), new(1.33f, 0.86f));
            side.Lamp(new(0.95f, 0.95f, 1.62f), 0.12f)
                .MudFlap(new(1, 0.86f, -1.92f), 0.46f, 0.3f);
            // One of the two bars that hold up the spade, a plate at the rear that can be dug into the ground. A badly hit
            // vehicle has lost them, so its spade hangs lower.
            if (isWhole)
                side.Plain(DarkSteel).Cylinder(new(0.62f, 0.62f, -1.8f), new(0.62f, 1.1f, -2.2f), 0.06f, sides: 5);
        });
        // The plate and its teeth both drop by 0.4 when damaged, so they stay together. The last
        // Plain sets the colour of the teeth, which the loop draws without naming one.
        b.Plain(Steel).Box(new(0, isWhole ? 1.02f : 0.62f, -2.2f), new(1.7f, 0.62f, 0.1f), 0.03f).Plain(DarkSteel);
        for (var i = 0; i < 4; i++)
            b.Box(new(-0.6f + i * 0.4f, isWhole ? 0.72f : 0.32f, -2.2f), new(0.14f, 0.18f, 0.08f), 0.02f);
        b.Hatch(new(0, 1.04f, 1), 0.22f, isOpen: !isWhole)
            .Grille(new(-0.5f, 1.06f, 0.35f), 0.4f, 3);
        // Shells stand ready beside the gun.
        for (var i = 0; i < (isWhole ? 3 : 1); i++)
        {
            // The feet stand on the mudguard's top at 0.94. Steps of 0.26 leave 0.06 between
            // shells of radius 0.1.
            var foot = new Vector3(0.98f, 0.94f, -0.2f - i * 0.26f);
            b.Plain(0xC79A4A).Cylinder(foot, foot + new Vector3(0, 0.3f, 0), 0.1f, sides: 7)
                .Plain(DarkSteel).Cylinder(foot + new Vector3(0, 0.3f, 0), foot + new Vector3(0, 0.5f, 0), 0.1f, 0.01f, 7);
        }
        b.Crate(new(-1, 0.93f, -0.7f), new(0.36f, 0.26f, 0.8f));
    }

    private static void Cradle(MeshBuilder b, bool isWhole)
    {
        b.Plain(DarkSteel).Cylinder(new(0, 0, 0), new(0, 0.12f, 0), 0.72f, sides: 12);
        b.BothSides(side =>
        {
            // The plates that carry the barrel, and shields at the sides and in front.
            side.Painted(0xE6E6E6).Extrude(
                new(0.32f, 0, 0), 0.12f, 0.02f, new(-0.55f, 0.1f), new(-0.2f, 0.85f), new(0.3f, 0.85f), new(0.6f, 0.1f));
            // Damage lowers only the rear upper corner, from 0.75 to 0.4, so the shield looks
            // bent.
            side.Painted().Extrude(
                new(0.68f, 0, 0), 0.07f, 0.02f, new(-0.7f, 0.1f), new(-0.5f, isWhole ? 0.75f : 0.4f), new(0.5f, 0.85f),
                new(0.75f, 0.1f));
            side.Painted(0xF2F2F2).Box(new(0.52f, 0.45f, 0.62f), new(0.34f, 0.7f, 0.07f), 0.02f);
        });
    }

    private static void Barrel(MeshBuilder b)
    {
        b.Painted(0xDFDFDF).Box(new(0, 0, -0.2f), new(0.42f, 0.42f, 0.9f), 0.06f)
            .Plain(DarkSteel).Box(new(0, 0, -0.72f), new(0.34f, 0.36f, 0.24f), 0.05f);
        b.Plain(Steel).Cylinder(new(0, 0.24f, -0.3f), new(0, 0.24f, 1.1f), 0.07f, sides: 6)
            .Cylinder(new(0, -0.24f, -0.3f), new(0, -0.24f, 0.9f), 0.07f, sides: 6);
        b.Plain(0xECE8DC)
            .Turned(new(0, 0, 0.2f), new(0, 0, 9), 8, new(0, 0.17f), new(1.1f, 0.15f), new(1.12f, 0.12f), new(2, 0.115f));
        // Begins where the piece before ends, at 0.2 + 2 = 2.2 and with the same radius of 0.115,
        // so no step shows. The tip is at 2.2 + 1.68 = 3.88, just short of the 3.9 given to Gun.
        b.Plain(Beak).Turned(
            new(0, 0, 2.2f), new(0, 0, 9), 8, new(0, 0.115f), new(1.3f, 0.1f), new(1.32f, 0.19f), new(1.6f, 0.19f),
            new(1.68f, 0.1f));
    }
}
