/*
 * Builds the template of a heavy tank from three shape methods that VehicleParts turns into
 * meshes. Hull is drawn in the vehicle's space, Tower in the turret's, and Barrel along z from the
 * gun's hinge, so each follows the part that carries it. Hull and Tower leave out or change
 * fittings when isWhole is false. Sizes in the chain, such as the collision boxes, the muzzle and
 * the stickers, are plain numbers that have to be kept in step with the shapes.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A heavy tank: broad tracks, a round cast turret far forward, and a horn on its nose.</summary>
public static class Rhino
{
    /// <summary>
    /// Turret comes before Gun, which hangs its cradle on the turret only if that exists. At rest
    /// the hinge is at y = 1.42 + 0.42 = 1.84, and the muzzle 2.5 * sin 9° higher, at about 2.23.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Rhino", static parts => parts
        .Body(Hull, new(3.4f, 1.45f, 4.8f), softness: 0.6f)
        .Tracks(1.34f, new Track(4.9f, 1.16f, 0.76f, 6, 0.34f))
        .Turret(new(0, 1.42f, 0.2f), Tower, new(2, 0.85f, 2.3f))
        .Gun(new(0, 0.42f, 0.95f), Barrel, 9, 2.5f, flash: 1.4f)
        .Sounds(EngineSounds.GiantIdling, EngineSounds.GiantDriving, GunSounds.HeavyCannon)
        .Smoke(new(0.4f, 1.5f, -1.8f))
        .Flag(new(-1, 1.4f, -1.9f))
        .TurretAerial(new(0.6f, 0.7f, -0.85f))
        .TurretSticker(new(-0.32f, 0.87f, 0.15f), Vector3.UnitY, 0.55f, DecalType.Patent)
        .TurretSticker(new(0.98f, 0.4f, -0.1f), new(0.94f, 0.35f, 0), 0.6f, DecalType.Grafit | DecalType.ColorGrafit)
        .TurretSticker(new(-0.98f, 0.4f, -0.1f), new(-0.94f, 0.35f, 0), 0.6f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-1.36f, 1.35f, 0.4f), Vector3.UnitY, 0.7f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // The outline's points are pairs of z and y. The deck at 1.45 is also the height of the
        // collision box, and it hides the foot of the turret's ring, which begins at 1.42 - 0.06 =
        // 1.36.
        b.Painted().Extrude(
            default, 2, 0.1f, new(-1.9f, 0.45f), new(-2.05f, 1), new(-1.9f, 1.45f), new(0.95f, 1.45f), new(1.95f, 0.95f),
            new(1.7f, 0.4f));
        b.BothSides(side =>
        {
            side.Painted(0xF0F0F0).Extrude(
                new(1.36f, 0, 0), 0.84f, 0.05f, new(-1.9f, 1.14f), new(-1.8f, 1.34f), new(1.1f, 1.34f), new(1.7f, 1.24f),
                new(1.7f, 1.16f), new(1.1f, 1.18f));
            side.Lamp(new(0.75f, 1.34f, 1.5f), 0.15f)
                .TailLight(new(0.82f, 0.9f, -2.04f));
            // One of the two thick exhausts, which rises out of an armoured box.
            side.Painted(0xDADADA).Box(new(0.5f, 1.2f, -2.08f), new(0.36f, 0.5f, 0.2f), 0.05f)
                .Exhaust(new(0.5f, 1.3f, -2.1f), new(0.5f, 1.72f, -2.2f), 0.12f);
            // Thick extra plates, like folds of hide. A badly hit tank has lost the front one.
            if (isWhole)
                side.Painted(0xD4D4D4).Box(new(1.8f, 0.92f, 0.85f), new(0.08f, 0.46f, 1.05f), 0.03f);
            // Plates 1.05 long stand 1.15 apart, which leaves gaps of 0.1. Without the front one,
            // the side is bare ahead of z = 0.225.
            side.Painted(0xE2E2E2).Box(new(1.8f, 0.92f, -0.3f), new(0.08f, 0.46f, 1.05f), 0.03f)
                .Painted(0xD4D4D4).Box(new(1.8f, 0.92f, -1.45f), new(0.08f, 0.46f, 1.05f), 0.03f);
        });
        // The horn, and a smaller one behind it.
        b.Plain(0xE9E0CB).Cylinder(new(0, 0.95f, 1.65f), new(0, 1.2f, 2.15f), 0.26f, 0.19f, 7)
            .Cylinder(new(0, 1.17f, 2.11f), new(0, 1.8f, 2.4f), 0.19f, 0.015f, 7);
        // Names no colour, so it keeps that of the big horn; a colour set in between would change
        // it.
        b.Cylinder(new(0, 1.25f, 1.35f), new(0, 1.62f, 1.5f), 0.13f, 0.01f, 6);
        b.Grille(new(0, 1.46f, -1.62f), 1.3f, 3);
        // Kept out of BothSides because the crate is on one side and the cans are on the other.
        // All three are lost when the tank is badly hit.
        if (isWhole)
            b.Crate(new(-1.36f, 1.33f, -1.2f), new(0.5f, 0.3f, 0.9f))
                .FuelCan(new(1.45f, 1.33f, -1.6f))
                .FuelCan(new(1.45f, 1.33f, -1.22f));
        // Lies 0.04 above the track guards, whose top is at 1.34, and stays on a badly hit tank.
        b.TowRope(new(1.1f, 1.38f, -0.9f), new(1.5f, 1.38f, -0.5f), new(1.5f, 1.38f, 0.9f), new(1.15f, 1.36f, 1.4f));
    }

    private static void Tower(MeshBuilder b, bool isWhole)
    {
        b.Plain(Rubber).Cylinder(new(0, -0.06f, 0), new(0, 0.1f, 0), 0.95f, sides: 12);
        // A turret cast in one piece, round like an upturned bowl.
        b.Painted().Turned(
            new(0, 0.02f, -0.05f), new(0, 1, -0.05f), 10, new(0, 1), new(0.16f, 1.14f), new(0.5f, 1.02f), new(0.76f, 0.72f),
            new(0.84f, 0.5f));
        b.Painted(0xEFEFEF).Block(new(0, 0.12f, -1.05f), new(1.3f, 0.75f), new(1.1f, 0.6f), 0.48f, 0.08f);
        // Stays in both looks, but stands open once the tank is badly hit.
        b.Hatch(new(0.38f, 0.8f, -0.2f), 0.3f, isOpen: !isWhole);
        if (isWhole)
            b.RoofGun(new(0.38f, 0.9f, 0.16f))
                .Roll(new(-0.6f, 0.72f, -1.1f), new(0.6f, 0.72f, -1.1f), 0.17f, 0x7D8A56);
    }

    /// <summary>
    /// Has no isWhole, since Gun drops that value: the barrel looks the same in both states. The
    /// tilt comes from the cradle, so nothing is tilted here. The whole shape is the recoil item,
    /// so the block at the hinge moves back with the tube.
    /// </summary>
    private static void Barrel(MeshBuilder b)
    {
        b.Painted(0xE0E0E0).Box(new(0, 0, 0.05f), new(0.95f, 0.62f, 0.5f), 0.12f);
        // Each pair is a distance in metres from the first point and a radius. The tube ends at z
        // = 0.2 + 2.26 = 2.46, just short of the muzzle at 2.5 in Model; a longer tube needs a
        // longer length there.
        b.Plain(Steel).Turned(
            new(0, 0, 0.2f), new(0, 0, 2), 10, new(0, 0.23f), new(0.75f, 0.2f), new(0.78f, 0.15f), new(1.7f, 0.14f),
            new(1.73f, 0.25f), new(1.9f, 0.25f), new(1.92f, 0.17f), new(1.98f, 0.17f), new(2, 0.25f), new(2.24f, 0.22f),
            new(2.26f, 0.12f));
    }
}
