/*
 * Defines a vehicle whose gun sits straight on the hull, as a shared template that hands over Hull
 * and Barrel to build the meshes. Hull's shapes use the vehicle's own axes, with Z forwards and Y
 * up, while Barrel's are placed around the gun's position. When isWhole is false, Hull opens the
 * hatch and leaves out the front skirts, the roll and the fuel can; the gun keeps its shape.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>An assault gun without a turret: a broad head, two tusks, and a gun that looks like a snout.</summary>
public static class Boar
{
    private const int Ivory = 0xEFE6CF;

    /// <summary>
    /// With no turret, the gun's position and the stickers are measured on the hull. The patent at
    /// 1.78 lies just above the compartment's roof, and the flag at 1.1 lies flat on the left track
    /// guard, so both depend on heights set in Hull.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Boar", static parts => parts
        .Body(Hull, new(3, 1.75f, 4.1f), softness: 0.8f)
        .Tracks(1.22f, new Track(3.3f, 0.95f, 0.56f, 5, 0.26f), -0.45f)
        .Gun(new(0, 1.16f, 1.15f), Barrel, 9, 1.62f, flash: 1.2f)
        .Sounds(EngineSounds.TankIdling, EngineSounds.TankDriving, GunSounds.Mortar)
        .Smoke(new(0, 1.45f, -1.6f))
        .Flag(new(-0.9f, 1.3f, -1.6f))
        .Aerial(new(-0.75f, 1.7f, -0.8f))
        .HullSticker(new(0, 1.78f, 0.35f), Vector3.UnitY, 0.6f, DecalType.Patent)
        .HullSticker(new(1.04f, 1.4f, -0.2f), new(0.92f, 0.4f, 0), 0.55f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-1.04f, 1.4f, -0.2f), new(-0.92f, 0.4f, 0), 0.55f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-1.17f, 1.1f, -1.35f), Vector3.UnitY, 0.42f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.Painted().Extrude(
            default, 1.85f, 0.08f, new(-1.85f, 0.4f), new(-1.98f, 0.95f), new(-1.8f, 1.3f), new(1.1f, 1.3f), new(1.4f, 0.72f),
            new(1.2f, 0.38f));
        // The head is narrower than the shoulders.
        b.Painted(0xF0F0F0).Extrude(
            new(0, 0, 0), 1.3f, 0.12f, new(0.9f, 0.42f), new(0.9f, 1.28f), new(1.5f, 1.18f), new(2.02f, 0.72f),
            new(1.8f, 0.42f));
        // The fighting compartment. Its walls lean inwards, the front one most of all.
        b.Painted().Block(new(0, 1.02f, -0.02f), new(2.5f, 2.75f), new(1.55f, 1.5f), 0.74f, 0.1f, new(0, -0.18f));
        // Shapes are given for the side with positive X, and BothSides repeats them on the other.
        // Skirts count from the front: plates 0, 1 and 2 have their middles at z 0.4, -0.45 and
        // -1.3 and are 0.8 long, which leaves gaps of 0.05. Starting at 1 drops the plate at 0.4.
        b.BothSides(side =>
        {
            side.Painted(0xEDEDED).Extrude(
                new(1.22f, 0, 0), 0.62f, 0.03f, new(-2.1f, 0.98f), new(-2, 1.1f), new(0.7f, 1.1f), new(1.24f, 0.8f),
                new(1.16f, 0.74f), new(0.68f, 1));
            // Armour skirts. A badly hit vehicle has lost the front ones.
            for (var i = isWhole ? 0 : 1; i < 3; i++)
                side.Painted(i % 2 == 0 ? 0xDADADA : 0xF2F2F2)
                    .Box(new(1.53f, 0.76f, 0.4f - i * 0.85f), new(0.06f, 0.5f, 0.8f), 0.02f);
            side.MudFlap(new(1.22f, 1, -2), 0.56f, 0.36f)
                .Lamp(new(0.5f, 1.2f, 1.52f), 0.12f)
                .Exhaust(new(0.6f, 1, -1.85f), new(0.6f, 1.1f, -2.2f), 0.12f);
            // One of the two tusks.
            side.Plain(Ivory).Cylinder(new(0.5f, 0.6f, 1.75f), new(0.72f, 0.68f, 2.12f), 0.12f, 0.1f, 6)
                .Cylinder(new(0.72f, 0.66f, 2.08f), new(0.78f, 1.12f, 2.32f), 0.1f, 0.015f, 6);
        });
        // The hatch sits on the compartment's roof, which is at 1.02 + 0.74 = 1.76.
        b.Grille(new(0, 1.31f, -1.55f), 1.2f, 3)
            .Hatch(new(0.42f, 1.74f, -0.42f), 0.25f, isOpen: !isWhole);
        // The glass is centred on the box's front face at z 0.2, so half of its thickness stands
        // out and stays visible.
        b.Plain(DarkSteel).Box(new(-0.4f, 1.8f, 0.1f), new(0.24f, 0.14f, 0.2f), 0.03f)
            .Plain(Glass).Box(new(-0.4f, 1.81f, 0.2f), new(0.18f, 0.07f, 0.03f), 0.01f);
        if (isWhole)
            b.Roll(new(-0.6f, 1.42f, -1.98f), new(0.6f, 1.42f, -1.98f), 0.15f, 0x7D8A56)
                .FuelCan(new(1.2f, 1.1f, -1.5f));
        // The rope lies 0.04 above the left guard's flat top and ends at z 0.7, where the guard
        // starts to slope down.
        b.TowRope(new(-1.4f, 1.14f, -1.5f), new(-1.4f, 1.14f, 0.2f), new(-1.05f, 1.14f, 0.7f));
    }

    private static void Barrel(MeshBuilder b)
    {
        // The gun's mount, shaped like a snout.
        b.Painted(0xE4E4E4)
            .Turned(new(0, 0, -0.25f), new(0, 0, 1), 10, new(0, 0.52f), new(0.35f, 0.5f), new(0.62f, 0.3f), new(0.7f, 0.24f));
        // Each pair is a distance from the start and a radius; two distances 0.02 apart make a
        // step, as from 0.18 to 0.27 at the first ring. The barrel starts at z 0.35, inside the
        // mount that ends at 0.45, and runs to 0.35 + 1.22 = 1.57.
        b.Plain(Steel).Turned(
            new(0, 0, 0.35f), new(0, 0, 2), 10, new(0, 0.2f), new(0.62f, 0.18f), new(0.64f, 0.27f), new(0.86f, 0.27f),
            new(0.88f, 0.2f), new(0.96f, 0.2f), new(0.98f, 0.27f), new(1.2f, 0.27f), new(1.22f, 0.15f));
        // The disc spans the barrel's end at 1.57 and is a little narrower than its radius of
        // 0.15, so a steel rim stays visible.
        b.Plain(0x1D1D1E).Cylinder(new(0, 0, 1.56f), new(0, 0, 1.585f), 0.14f, sides: 8);
    }
}
