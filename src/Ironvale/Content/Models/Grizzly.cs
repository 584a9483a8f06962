/*
 * Defines a turreted tank as a shared template that hands over Hull, Tower and Barrel to build its
 * meshes. Tower's shapes are placed around the turret's pivot and Barrel's around the gun's
 * position on it, with Z forwards and Y up. When isWhole is false, Hull loses the shoulders with
 * their claws and opens its hatch, while Tower loses its stowage and roof gun and opens one of its
 * two hatches. The barrel has a single shape for both states.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A heavy battle tank: broad shoulders with claws, round ears, and a very long gun.</summary>
public static class Grizzly
{
    private const int Claw = 0xF1E9D4;

    /// <summary>
    /// Sticker normals are worked out from the shapes below. The patent lies where the turret's
    /// roof drops from 0.66 to 0.56 over 0.9, which gives a normal of about (0, 0.99, 0.11); the
    /// roof there is 0.61 high and the sticker is at 0.62. The flag follows the hull's front plate
    /// in the same way.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Grizzly", static parts => parts
        .Body(Hull, new(3.6f, 1.3f, 5), softness: 0.7f)
        .Tracks(1.3f, new Track(4.7f, 1, 0.6f, 7, 0.28f))
        .Turret(new(0, 1.26f, -0.25f), Tower, new(2.3f, 0.7f, 2.9f))
        .Gun(new(0, 0.36f, 1.2f), Barrel, 9, 3.1f, flash: 1.3f)
        .Sounds(EngineSounds.TurbineIdling, EngineSounds.TurbineDriving, GunSounds.HeavyCannon)
        .Smoke(new(0.4f, 1.3f, -2))
        .Flag(new(-1.1f, 1.2f, -2.2f))
        .TurretAerial(new(0.8f, 0.6f, -1.5f)).TurretAerial(new(-0.8f, 0.6f, -1.5f))
        .TurretSticker(new(-0.3f, 0.62f, 0.56f), new(0, 0.99f, 0.11f), 0.44f, DecalType.Patent)
        .TurretSticker(new(1.19f, 0.36f, -0.5f), new(0.97f, 0.25f, 0), 0.6f, DecalType.Grafit | DecalType.ColorGrafit)
        .TurretSticker(new(-1.19f, 0.36f, -0.5f), new(-0.97f, 0.25f, 0), 0.6f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(0.6f, 1.05f, 1.75f), new(0, 0.94f, 0.34f), 0.6f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.Painted().Extrude(
            default, 2.05f, 0.08f, new(-2.2f, 0.42f), new(-2.4f, 0.95f), new(-2.3f, 1.26f), new(1.2f, 1.26f),
            new(2.45f, 0.82f), new(2.1f, 0.4f));
        // The skirt loop starts at 1 because the shoulder takes the front place. The plates have
        // their middles at z -0.03 and -1.41 and are 1.3 long, so a gap of 0.08 stays between
        // them.
        b.BothSides(side =>
        {
            side.Painted(0xF0F0F0).Extrude(
                new(1.31f, 0, 0), 0.68f, 0.04f, new(-2.45f, 1), new(-2.4f, 1.16f), new(1.55f, 1.16f), new(2.4f, 0.86f),
                new(2.35f, 0.78f), new(1.53f, 1.05f));
            // Armour skirts behind the shoulders. The shoulders carry the claws.
            for (var i = 1; i < 3; i++)
                side.Painted(i == 1 ? 0xE2E2E2 : 0xF4F4F4)
                    .Box(new(1.65f, 0.78f, 1.35f - i * 1.38f), new(0.08f, 0.56f, 1.3f), 0.02f);
            // Shoulder and claws go together, since the claws start inside the shoulder and would
            // hang in the air without it.
            if (isWhole)
            {
                side.Painted().Loft(0.05f,
                    [new(1.5f, 0.46f, 0.55f), new(1.5f, 0.46f, 2.35f), new(2, 0.46f, 2), new(2, 0.46f, 0.85f)],
                    [new(1.4f, 1.3f, 0.65f), new(1.4f, 1.2f, 2.2f), new(1.82f, 1.14f, 1.85f), new(1.82f, 1.2f, 0.9f)]);
                // Each claw is 0.16 further out and 0.1 further back, which follows the shoulder's
                // slanted front edge. It leans 0.35 forwards while it drops from 0.6 to 0.3, and
                // ends in a point.
                for (var i = 0; i < 3; i++)
                    side.Plain(Claw).Cylinder(
                        new(1.6f + i * 0.16f, 0.6f, 2.2f - i * 0.1f), new(1.64f + i * 0.17f, 0.3f, 2.55f - i * 0.1f), 0.09f,
                        0.005f, 5);
            }
            side.Lamp(new(1.1f, 1.1f, 2), 0.12f)
                .TailLight(new(0.85f, 1, -2.42f))
                .MudFlap(new(1.31f, 1.05f, -2.46f), 0.6f, 0.4f);
        });
        b.Plain(0x2E2F31).Box(new(0, 1.05f, -2.41f), new(1.2f, 0.24f, 0.05f), 0.01f)
            .Grille(new(0, 1.27f, -2.02f), 1.5f, 3, 0.15f);
        // The rope's heights follow the sloping front plate: the plate is about 1.08 high at z 1.7
        // and 0.87 at 2.3, so the rope stays just above it.
        b.TowRope(new(-0.9f, 1.14f, 1.7f), new(-0.3f, 0.9f, 2.3f), new(0.3f, 0.9f, 2.3f))
            .Hatch(new(0, 1.17f, 1.3f), 0.2f, isOpen: !isWhole);
    }

    private static void Tower(MeshBuilder b, bool isWhole)
    {
        b.Plain(Rubber).Cylinder(new(0, -0.05f, 0), new(0, 0.07f, 0), 0.95f, sides: 14);
        // An arrow-shaped turret with a long stowage box behind it.
        b.Painted().Loft(0.07f,
            [
                new(-1.05f, 0.05f, -1.1f), new(1.05f, 0.05f, -1.1f), new(1.25f, 0.05f, 0.2f), new(0.45f, 0.05f, 1.4f),
                new(-0.45f, 0.05f, 1.4f), new(-1.25f, 0.05f, 0.2f),
            ],
            [
                new(-0.9f, 0.66f, -1.05f), new(0.9f, 0.66f, -1.05f), new(1, 0.66f, 0.1f), new(0.36f, 0.56f, 1),
                new(-0.36f, 0.56f, 1), new(-1, 0.66f, 0.1f),
            ]);
        // The box starts at z -1.07, inside the turret's back wall, and ends at -1.69; the fuel
        // cans at -1.78 hang behind it.
        b.Painted(0xE6E6E6).Box(new(0, 0.36f, -1.38f), new(1.75f, 0.5f, 0.62f), 0.06f);
        if (isWhole)
            b.Roll(new(-0.75f, 0.7f, -1.4f), new(0.75f, 0.7f, -1.4f), 0.16f, 0x7D8A56)
                .FuelCan(new(0.55f, 0.1f, -1.78f), isTurned: true)
                .FuelCan(new(0.2f, 0.1f, -1.78f), 0x6F7A4C, isTurned: true);
        b.BothSides(side =>
        {
            // The ears: round sights with a darker middle.
            side.Painted(0xDADADA).Cylinder(new(0.62f, 0.84f, -0.02f), new(0.62f, 0.84f, 0.14f), 0.26f, sides: 10, bevel: 0.04f)
                .Plain(0x4A3B30).Cylinder(new(0.62f, 0.84f, 0.13f), new(0.62f, 0.84f, 0.17f), 0.16f, sides: 10);
            side.SmokeTubes(new(1, 0.45f, 0.42f));
        });
        // Only the first hatch depends on damage. The second leaves isOpen at its default, so it
        // looks the same in both states.
        b.Hatch(new(0.35f, 0.65f, -0.55f), 0.28f, isOpen: !isWhole)
            .Hatch(new(-0.4f, 0.65f, -0.6f), 0.22f);
        if (isWhole)
            b.RoofGun(new(0, 0.66f, -0.2f));
    }

    private static void Barrel(MeshBuilder b)
    {
        b.Painted(0xE0E0E0).Box(new(0, 0, 0), new(0.7f, 0.44f, 0.5f), 0.1f);
        // The sleeve ends at 0.2 + 0.97 = 1.17 with a radius of 0.13. The steel part starts at
        // 1.15 with the same radius, so the joint is covered.
        b.Painted(0xCFCFCF).Turned(new(0, 0, 0.2f), new(0, 0, 4), 8, new(0, 0.19f), new(0.95f, 0.17f), new(0.97f, 0.13f));
        // Distances count from z 1.15, so the muzzle is at 1.15 + 1.92 = 3.07, just short of the
        // 3.1 given to Gun in Model. A longer barrel needs a larger number there too.
        b.Plain(Steel).Turned(
            new(0, 0, 1.15f), new(0, 0, 4), 8, new(0, 0.13f), new(0.6f, 0.125f), new(0.62f, 0.19f), new(1, 0.19f),
            new(1.02f, 0.12f), new(1.65f, 0.11f), new(1.67f, 0.2f), new(1.9f, 0.2f), new(1.92f, 0.1f));
    }
}
