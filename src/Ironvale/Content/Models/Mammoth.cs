/*
 * Assembles a heavy tank on two pairs of tracks, 1.4 in front of and behind the middle. Model
 * names the mounts and passes on Hull, Tower and Barrel; the first two leave out loose gear when
 * isWhole is false. Hull alone draws at a reduced scale, while Model, Tower and Barrel use true
 * metres, so a point read off Hull must be multiplied by 0.93 before it goes into Model.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A very heavy tank on four tracks, with tusks, a gun like a trunk and a shaggy back.</summary>
public static class Mammoth
{
    private const int Ivory = 0xF1E9D4;
    private const int Wool = 0x7A5A3E;

    /// <summary>
    /// The flag sticker shows how Hull's numbers convert. The front slope runs there from z 1.5, y
    /// 1.78 to z 2.4, y 1.3, which scales to 1.395, 1.655 and 2.232, 1.209. At z 1.8 that gives y
    /// 1.44, and the slope's normal is 0.88 up and 0.47 forwards.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Mammoth", static parts => parts
        .Body(Hull, new(3.6f, 1.65f, 5), softness: 0.4f)
        .Tracks(1.42f, new Track(2.2f, 1.12f, 0.76f, 3, 0.3f), 1.4f)
        .Tracks(1.42f, new Track(2.2f, 1.12f, 0.76f, 3, 0.3f), -1.4f)
        .Turret(new(0, 1.66f, -0.1f), Tower, new(2.3f, 1.05f, 2.6f))
        .Gun(new(0, 0.5f, 1.1f), Barrel, 9, 2.3f, flash: 1.5f)
        .Sounds(EngineSounds.GiantIdling, EngineSounds.GiantDriving, GunSounds.HeavyCannon)
        .Smoke(new(0.4f, 1.8f, -1.9f))
        .Flag(new(-1.2f, 1.4f, -1.6f))
        .TurretAerial(new(0.85f, 0.9f, -1)).TurretAerial(new(-0.85f, 0.9f, -1))
        .TurretSticker(new(0.5f, 1.03f, 0.35f), Vector3.UnitY, 0.6f, DecalType.Patent)
        .TurretSticker(new(1.08f, 0.5f, 0.1f), new(0.94f, 0.35f, 0), 0.7f, DecalType.Grafit | DecalType.ColorGrafit)
        .TurretSticker(new(-1.08f, 0.5f, 0.1f), new(-0.94f, 0.35f, 0), 0.7f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(0, 1.44f, 1.8f), new(0, 0.88f, 0.47f), 0.62f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // The coordinates below are drawn a little too large, so the whole hull is scaled down.
        b.Placed(Matrix4x4.CreateScale(0.93f));
        // The scale acts on what is added after it, so it has to stay ahead of this first shape.
        // It brings the deck from 1.78 to 1.66, the height of the turret's mount.
        b.Painted().Extrude(
            default, 2.3f, 0.12f, new(-2.3f, 0.6f), new(-2.5f, 1.2f), new(-2.3f, 1.78f), new(1.5f, 1.78f), new(2.4f, 1.3f),
            new(2.1f, 0.55f));
        // Of the four net strips on a side, a torn hull keeps the rear two, as i starts at 2. Odd
        // strips are 0.12 longer and sit 0.06 lower, half of that, so the tops stay level: 1.25 +
        // 0.425 and 1.19 + 0.485 are both 1.675.
        b.BothSides(side =>
        {
            // Scaled, the fenders lie at x 1.41 and z 1.395, over the tracks at 1.42 and 1.4. If
            // the tracks move, these must too.
            foreach (var z in (float[])[1.5f, -1.5f])
                side.Painted(0xF0F0F0).Extrude(
                    new(1.52f, 0, z), 0.88f, 0.06f, new(-1.15f, 1.2f), new(-0.95f, 1.46f), new(0.95f, 1.46f), new(1.15f, 1.2f));
            // A tusk in three pieces, curved up and in.
            side.Plain(DarkSteel).Cylinder(new(0.72f, 0.95f, 2), new(0.78f, 0.92f, 2.35f), 0.24f, sides: 8);
            // The pieces overlap by 0.03 along z and share a radius at each joint, 0.15 and then
            // 0.1, so no gap opens at the bends.
            side.Plain(Ivory).Cylinder(new(0.78f, 0.92f, 2.3f), new(0.92f, 0.82f, 2.8f), 0.18f, 0.15f, 7)
                .Cylinder(new(0.92f, 0.82f, 2.77f), new(0.88f, 1.05f, 3.2f), 0.15f, 0.1f, 7)
                .Cylinder(new(0.88f, 1.03f, 3.17f), new(0.66f, 1.45f, 3.4f), 0.1f, 0.01f, 7);
            side.Lamp(new(0.5f, 1.58f, 2), 0.17f)
                .TailLight(new(0.8f, 1.1f, -2.48f));
            side.Exhaust(new(0.7f, 1.6f, -2.3f), new(0.7f, 2.25f, -2.4f), 0.15f);
            // Camouflage nets hang in strips between the front and the rear tracks, like wool.
            for (var i = isWhole ? 0 : 2; i < 4; i++)
                side.Plain(i % 2 == 0 ? Wool : 0x8C6A48)
                    .Box(new(1.2f, 1.25f - i % 2 * 0.06f, 0.33f - i * 0.22f), new(0.1f, 0.85f + i % 2 * 0.12f, 0.2f), 0.03f);
        });
        b.Grille(new(0, 1.79f, -2.05f), 1.5f, 2);
        // These stand outside BothSides because the sides differ: the left crate is short enough
        // to leave room for the two fuel cans behind it.
        b.Crate(new(1.5f, 1.45f, -1.5f), new(0.6f, 0.36f, 1))
            .Crate(new(-1.5f, 1.45f, -1.15f), new(0.6f, 0.3f, 0.6f), 0x7D8A56);
        if (isWhole)
            b.FuelCan(new(-1.35f, 1.45f, -1.95f))
                .FuelCan(new(-1.65f, 1.45f, -1.95f))
                .Roll(new(-1, 1.25f, -2.62f), new(1, 1.25f, -2.62f), 0.2f, Wool);
        b.Hatch(new(0.65f, 1.7f, 1.35f), 0.26f, isOpen: !isWhole);
    }

    private static void Tower(MeshBuilder b, bool isWhole)
    {
        b.Plain(Rubber).Cylinder(new(0, -0.08f, 0), new(0, 0.1f, 0), 1.05f, sides: 14);
        b.Painted().Loft(0.1f,
            [
                new(-0.8f, 0.05f, -1.4f), new(0.8f, 0.05f, -1.4f), new(1.2f, 0.05f, -0.9f), new(1.2f, 0.05f, 0.6f),
                new(0.7f, 0.05f, 1.2f), new(-0.7f, 0.05f, 1.2f), new(-1.2f, 0.05f, 0.6f), new(-1.2f, 0.05f, -0.9f),
            ],
            [
                new(-0.6f, 1, -1.15f), new(0.6f, 1, -1.15f), new(0.92f, 1, -0.75f), new(0.92f, 1, 0.4f), new(0.5f, 1, 0.8f),
                new(-0.5f, 1, 0.8f), new(-0.92f, 1, 0.4f), new(-0.92f, 1, -0.75f),
            ]);
        // A lookout on the roof, and a rolled net behind it.
        b.Painted(0xEAEAEA).Cylinder(new(-0.3f, 0.96f, -0.3f), new(-0.3f, 1.34f, -0.3f), 0.46f, 0.4f, 8, 0.05f)
            .Plain(Glass).Cylinder(new(-0.3f, 1.14f, -0.3f), new(-0.3f, 1.22f, -0.3f), 0.45f, sides: 8);
        // The hatch sits on the lookout, not on the roof at 1, so its height follows the lookout's
        // top at 1.34.
        b.Hatch(new(-0.3f, 1.32f, -0.3f), 0.28f, isOpen: !isWhole);
        b.Roll(new(-0.7f, 1.02f, -0.98f), new(0.7f, 1.02f, -0.98f), 0.2f, Wool);
        if (isWhole)
            b.RoofGun(new(0.45f, 1, -0.2f));
        b.BothSides(static side => side.SmokeTubes(new(0.95f, 0.6f, 0.75f)));
    }

    private static void Barrel(MeshBuilder b)
    {
        b.Painted(0xDCDCDC).Box(new(0, 0, 0), new(1.1f, 0.78f, 0.5f), 0.14f);
        // The barrel, ringed like a trunk.
        b.Plain(0x85878A).Turned(
            new(0, 0, 0.2f), new(0, 0, 3), 10, new(0, 0.34f), new(0.3f, 0.32f), new(0.33f, 0.27f), new(0.62f, 0.3f),
            new(0.65f, 0.25f), new(0.94f, 0.28f), new(0.97f, 0.23f), new(1.26f, 0.26f), new(1.3f, 0.2f), new(1.75f, 0.2f),
            new(1.78f, 0.3f), new(2.05f, 0.3f), new(2.07f, 0.2f));
        // The dark mouth ends at 2.285, slightly in front of the barrel's end at 0.2 + 2.07 =
        // 2.27, so that it shows, and still behind the 2.3 given to Gun.
        b.Plain(0x1D1D1E).Cylinder(new(0, 0, 2.26f), new(0, 0, 2.285f), 0.19f, sides: 8);
    }
}
