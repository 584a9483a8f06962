/*
 * Defines a six-wheeled vehicle as a shared template, with Hull, Wings and Pods as the builders
 * for body, turret and gun. Both pods belong to the one gun mesh, which is placed around the gun's
 * position on the turret. WingSpan keeps the pods and the gun's Alternating setting in step. When
 * isWhole is false, the front mudguards and the roll are missing and the wings are shorter, but
 * the pods stay as they are.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A slender car on six wheels, with missile pods under two swept wings.</summary>
public static class Falcon
{
    /// <summary>
    /// The distance from the centre line to the middle of one pod, not the width across both wings,
    /// whose tips reach 1.5.
    /// </summary>
    private const float WingSpan = 0.95f;

    /// <summary>
    /// The wheels' places along Z, 1.25, -0.45 and -1.45, are written again in Hull for the
    /// mudguards. The patent at 0.78 lies just above the turret block's roof, at 0.04 + 0.72 =
    /// 0.76.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Falcon", static parts => parts
        .Body(Hull, new(2.2f, 1.25f, 4.4f), softness: 1.3f)
        .Wheels(0.88f, new Tyres(0.42f, 0.38f, -0.45f, -1.45f))
        .FrontWheels(0.88f, 1.25f, 0.42f, 0.36f)
        .Turret(new(0, 1.18f, -0.45f), Wings, new(1.4f, 0.85f, 1.5f))
        .Gun(new(0, 0.48f, 0), Pods, 9, 0.95f).Alternating(WingSpan, 1.8f)
        .Sounds(EngineSounds.LorryIdling, EngineSounds.LorryDriving)
        .Smoke(new(0, 1.2f, -1.6f))
        .Flag(new(-0.6f, 1.1f, -1.8f))
        .Aerial(new(0.5f, 1.15f, -1.8f))
        .TurretSticker(new(0, 0.78f, -0.1f), Vector3.UnitY, 0.45f, DecalType.Patent)
        .HullSticker(new(0, 0.95f, 1.5f), new(0, 0.96f, 0.27f), 0.36f, DecalType.Flag)
        .HullSticker(new(0.71f, 0.92f, -0.1f), Vector3.UnitX, 0.42f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.71f, 0.92f, -0.1f), -Vector3.UnitX, 0.42f, DecalType.Grafit | DecalType.ColorGrafit));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // The keel, and a body that narrows to a beak.
        b.Painted(0xE2E2E2)
            .Extrude(default, 1.1f, 0.06f, new(-1.95f, 0.42f), new(-2.05f, 0.75f), new(1.7f, 0.75f), new(1.4f, 0.4f));
        // Both rings list their corners in the same order, starting at the back left, so each
        // upper point belongs to the lower point with the same index. A new corner has to go into
        // both rings at the same place.
        b.Painted().Loft(0.06f,
            [
                new(-0.72f, 0.7f, -2.05f), new(0.72f, 0.7f, -2.05f), new(0.72f, 0.7f, 0.9f), new(0.2f, 0.62f, 2.05f),
                new(-0.2f, 0.62f, 2.05f), new(-0.72f, 0.7f, 0.9f),
            ],
            [
                new(-0.55f, 1.2f, -1.85f), new(0.55f, 1.2f, -1.85f), new(0.52f, 1.2f, 0.55f), new(0.14f, 0.82f, 1.95f),
                new(-0.14f, 0.82f, 1.95f), new(-0.52f, 1.2f, 0.55f),
            ]);
        // The beak starts at z 1.98, inside the body that ends at 2.05, so the two overlap without
        // a gap.
        b.Plain(0xE8B23A).Loft(0.02f,
            [new(-0.19f, 0.62f, 1.98f), new(0.19f, 0.62f, 1.98f), new(0, 0.42f, 2.4f)],
            [new(-0.14f, 0.84f, 1.92f), new(0.14f, 0.84f, 1.92f), new(0, 0.56f, 2.42f)]);
        b.BothSides(side =>
        {
            side.Plain(Glass).Loft(0.01f,
                [new(0.16f, 1.2f, 0.6f), new(0.5f, 1.19f, 0.6f), new(0.36f, 1, 1.18f), new(0.1f, 1.02f, 1.24f)],
                [new(0.16f, 1.24f, 0.62f), new(0.48f, 1.23f, 0.62f), new(0.36f, 1.05f, 1.19f), new(0.1f, 1.06f, 1.25f)]);
            // These are the wheels' places from Model. Only 1.25 fails the test z < 1, so a badly
            // hit car loses its front mudguards and keeps the other four. The profile is measured
            // from each wheel's middle, because z is already in the offset.
            foreach (var z in (float[])[1.25f, -0.45f, -1.45f])
            {
                if (isWhole || z < 1)
                    side.Painted(0xEEEEEE).Extrude(
                        new(0.88f, 0, z), 0.42f, 0.02f, new(-0.46f, 0.82f), new(-0.3f, 0.96f), new(0.3f, 0.96f),
                        new(0.46f, 0.82f), new(0.28f, 0.9f), new(-0.28f, 0.9f));
            }
            side.Lamp(new(0.42f, 0.86f, 1.72f), 0.1f)
                .TailLight(new(0.45f, 0.85f, -2.05f))
                .Exhaust(new(0.25f, 0.7f, -1.95f), new(0.25f, 0.78f, -2.25f), 0.08f);
        });
        b.Grille(new(0, 1.2f, -1.5f), 0.7f, 3);
        if (isWhole)
            b.Roll(new(-0.4f, 1.02f, -2.1f), new(0.4f, 1.02f, -2.1f), 0.13f, 0x7D8A56);
    }

    private static void Wings(MeshBuilder b, bool isWhole)
    {
        b.Plain(Rubber).Cylinder(new(0, -0.05f, 0), new(0, 0.08f, 0), 0.46f, sides: 12);
        b.Painted().Block(new(0, 0.04f, 0), new(0.85f, 1.1f), new(0.55f, 0.7f), 0.72f, 0.07f, new(0, -0.05f));
        // The missiles' seeker, shaped like an eye.
        b.Plain(DarkSteel).Ball(new(0, 0.5f, 0.45f), 0.2f, isFine: false)
            .Plain(0x7AD0E8).Cylinder(new(0, 0.5f, 0.58f), new(0, 0.5f, 0.66f), 0.11f, sides: 8);
        // A badly hit vehicle has wings that end at 1.1 instead of 1.5. The pods' tops are at 0.48
        // + 0.21 = 0.69, and a whole wing's underside is about 0.7 high above their middle, so the
        // pods hang right below it.
        b.BothSides(side => side.Painted(0xF4F4F4).Loft(0.02f,
            [
                new(0.25f, 0.62f, -0.4f),
                new(0.25f, 0.62f, 0.42f),
                new(isWhole ? 1.5f : 1.1f, 0.76f, -0.55f),
                new(isWhole ? 1.5f : 1.1f, 0.76f, -0.95f),
            ],
            [
                new(0.25f, 0.72f, -0.4f),
                new(0.25f, 0.72f, 0.42f),
                new(isWhole ? 1.5f : 1.1f, 0.82f, -0.55f),
                new(isWhole ? 1.5f : 1.1f, 0.82f, -0.95f),
            ]));
    }

    private static void Pods(MeshBuilder b) => b.BothSides(static side =>
    {
        side.Painted(0xE4E4E4).Box(new(WingSpan, 0, -0.05f), new(0.46f, 0.42f, 1.6f), 0.05f);
        for (var i = 0; i < 4; i++)
        {
            // Four tubes in two columns and two rows: tube 0 is at x 0.85, y -0.095 and tube 3 at
            // x 1.05, y 0.095. The whole-number division has to come before the 0.5 is taken away.
            // The pod's front is at z 0.75, so the dark disc stands out by 0.02 and the missile's
            // tip reaches 0.89.
            var at = new Vector3(WingSpan + (i % 2 - 0.5f) * 0.2f, (i / 2 - 0.5f) * 0.19f, 0.73f);
            side.Plain(0x232425).Cylinder(at, at + new Vector3(0, 0, 0.04f), 0.085f, sides: 8)
                .Plain(0xD2483A).Cylinder(at + new Vector3(0, 0, 0.03f), at + new Vector3(0, 0, 0.16f), 0.06f, 0.01f, 6);
        }
    });
}
