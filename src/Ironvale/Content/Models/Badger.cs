/*
 * Assembles a tank template from three mesh builders and the positions of its fittings. Model
 * hands Hull, Tower and Barrel over as callbacks, beside sizes and anchor points that have to
 * match what those methods draw. When isWhole is false, Hull and Tower open their hatches and
 * leave out the fuel cans and the roof gun.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>
/// An all-round tank. All players drive it in the training, and those who own no vehicle drive it in matches too.
/// </summary>
public static class Badger
{
    /// <summary>
    /// The flag sticker lies on the nose that Hull draws. The nose falls 0.45 over a length of
    /// 1.15, so its normal is about 0.93 up and 0.37 forwards. Reshaping the nose means moving the
    /// sticker too.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Badger", static parts => parts
        .Body(Hull, new(2.9f, 1.3f, 4.1f))
        .Tracks(1.18f, new Track(4.1f, 1.02f, 0.56f, 5))
        .Turret(new(0, 1.3f, -0.15f), Tower, new(1.5f, 0.65f, 1.8f))
        .Gun(new(0, 0.36f, 0.75f), Barrel, 9, 2.35f)
        .Sounds(EngineSounds.TankIdling, EngineSounds.TankDriving)
        .Smoke(new(0.3f, 1.4f, -1.3f))
        .Flag(new(-0.9f, 1.3f, -1.5f))
        .TurretAerial(new(-0.45f, 0.6f, -0.75f))
        .TurretSticker(new(-0.3f, 0.65f, 0.12f), Vector3.UnitY, 0.5f, DecalType.Patent)
        .TurretSticker(new(0.66f, 0.34f, -0.15f), Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit)
        .TurretSticker(new(-0.66f, 0.34f, -0.15f), -Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.45f, 1.1f, 1.35f), new(0, 0.93f, 0.37f), 0.7f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // From the side: rear plate, deck, sloping nose.
        b.Painted().Extrude(
            default, 1.7f, 0.08f, new(-1.8f, 0.45f), new(-1.95f, 1.08f), new(-1.65f, 1.32f), new(0.8f, 1.32f),
            new(1.95f, 0.87f), new(1.7f, 0.42f));
        b.BothSides(side =>
        {
            // At x = 1.17 the guard stays above the tracks, which Model places at 1.18.
            side.Painted().Extrude(
                new(1.17f, 0, 0), 0.74f, 0.04f, new(-2.01f, 1.04f), new(-1.92f, 1.19f), new(1.35f, 1.19f), new(2.04f, 0.92f),
                new(1.98f, 0.84f), new(1.35f, 1.08f));
            side.MudFlap(new(1.18f, 1.08f, -2.02f), 0.6f)
                .Lamp(new(1.12f, 1.16f, 1.75f))
                .TailLight(new(0.72f, 0.95f, -1.93f));
            side.Exhaust(new(0.45f, 0.95f, -1.8f), new(0.45f, 1.08f, -2.18f));
        });
        b.Grille(new(0, 1.33f, -1.22f), 1.05f, 4);
        b.Roll(new(-0.63f, 1.36f, -1.74f), new(0.63f, 1.36f, -1.74f), 0.17f);
        b.TowRope(new(0.95f, 1.24f, -1.2f), new(1.2f, 1.24f, -0.6f), new(1.2f, 1.24f, 0.5f), new(0.95f, 1.24f, 1));
        b.Hatch(new(0.42f, 1.31f, 0.72f), 0.22f, isOpen: !isWhole);
        // The cans stand on one side only, opposite the tow rope, so they are added outside
        // BothSides.
        if (isWhole)
            b.FuelCan(new(-1.3f, 1.18f, -1.45f))
                .FuelCan(new(-1.3f, 1.18f, -1.08f), 0x6F7A4C);
        b.Crate(new(-1.2f, 1.17f, 0.1f), new(0.3f, 0.2f, 0.8f), 0x7D8A56);
    }

    private static void Tower(MeshBuilder b, bool isWhole)
    {
        // Heights count from the turret's pivot at 1.3: the ring spans 1.24 to 1.38 and so crosses
        // the deck at 1.32 without a gap.
        b.Plain(Rubber).Cylinder(new(0, -0.06f, 0), new(0, 0.08f, 0), 0.72f, sides: 12);
        b.Painted().Block(new(0, 0.04f, -0.08f), new(1.55f, 1.85f), new(1.05f, 1.2f), 0.62f, 0.09f, new(0, -0.09f));
        b.Painted().Block(new(0, 0.12f, -1.08f), new(1.05f, 0.5f), new(0.9f, 0.4f), 0.38f, 0.06f);
        b.Hatch(new(0.22f, 0.62f, -0.24f), 0.27f, isOpen: !isWhole);
        if (isWhole)
            b.RoofGun(new(0.3f, 0.62f, 0.12f));
        b.BothSides(static side => side.SmokeTubes(new(0.66f, 0.32f, 0.52f)));
    }

    private static void Barrel(MeshBuilder b)
    {
        b.Painted(0xE8E8E8).Box(new(0, 0, 0.02f), new(0.62f, 0.44f, 0.42f), 0.09f);
        // Each pair is a distance along the barrel and a radius: the tube thins to 0.095, then
        // widens to 0.16 at the muzzle. It ends at 0.15 + 2.18 = 2.33, close to the 2.35 that
        // Model passes to Gun, so change both together.
        b.Plain(Steel).Turned(
            new(0, 0, 0.15f), new(0, 0, 2), 8, new(0, 0.15f), new(0.7f, 0.13f), new(0.73f, 0.1f), new(1.7f, 0.095f),
            new(1.73f, 0.16f), new(2.15f, 0.16f), new(2.18f, 0.08f));
    }
}
