/*
 * Builds the template of a rocket lorry by handing the shape methods Hull and Rack to the
 * VehicleParts chain, which has them build a whole look and a badly hit one, told apart by
 * isWhole. Hull works in the vehicle's space, Rack in the turret's. No gun is added, so missiles
 * leave from the mounts that the loop in Model places. Those places have to agree with the rails
 * that Rack draws.
 */
using Ironvale.Content.Sounds;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A lorry that carries eight small rockets on rails, like quills.</summary>
public static class Porcupine
{
    /// <summary>
    /// In degrees, for the mounts and for the frame in Rack, so that missiles lie parallel to their
    /// rails. Mount negates the angle itself, while Rack does so by hand: a negative turn about x
    /// lifts the front.
    /// </summary>
    private const float Elevation = 9;

    public static readonly Template Model = VehicleParts.Template("Porcupine", static parts =>
    {
        parts.Body(Hull, new(2.3f, 1.35f, 4.9f), softness: 1.5f)
            .Wheels(0.9f, new Tyres(0.44f, 0.42f, -0.75f, -1.75f))
            .FrontWheels(0.9f, 1.45f, 0.44f, 0.38f)
            .Turret(new(0, 1.18f, -1.1f), Rack, new(1.6f, 0.9f, 1.9f))
            .Sounds(EngineSounds.LorryIdling, EngineSounds.LorryDriving)
            .Smoke(new(0, 1.2f, 0.9f))
            .Flag(new(-0.8f, 1.1f, 0.1f))
            .Aerial(new(0.85f, 1.75f, 0.75f))
            .HullSticker(new(0, 1.87f, 1.2f), Vector3.UnitY, 0.6f, DecalType.Patent)
            .HullSticker(new(0, 1.25f, 2.1f), new(0, 0.98f, 0.2f), 0.4f, DecalType.Flag)
            .TurretSticker(new(0.86f, 0.62f, 0), Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit)
            .TurretSticker(new(-0.86f, 0.62f, 0), -Vector3.UnitX, 0.5f, DecalType.Grafit | DecalType.ColorGrafit);
        // Runs after Turret, because Mount takes the vehicle itself as parent while there is no
        // turret, and these places count from the turret. The first mount, in the lower row at x =
        // -0.57, also becomes m_FireTransform.
        for (var row = 0; row < 2; row++)
        {
            // The columns at x = -0.57, -0.19, 0.19 and 0.57 repeat those of the rails. The height
            // 0.48 is the pivot of the tilted frame. Seen in that frame, a lower mount has y =
            // 0.06 * cos 9° - 0.7 * sin 9°, about -0.05, which is just above the rail's centre at
            // -0.08.
            for (var i = 0; i < 4; i++)
                parts.Mount(new(-0.57f + i * 0.38f, 0.48f + row * 0.36f + 0.06f, 0.7f), Elevation, Projectiles.SmallMissile);
        }
    });

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.Plain(DarkSteel).Box(new(0, 0.62f, -0.2f), new(1.2f, 0.22f, 4.2f), 0.04f);
        // The cab, behind a short nose.
        b.Painted().Extrude(
            default, 1.94f, 0.1f, new(0.45f, 0.55f), new(0.45f, 1.85f), new(1.55f, 1.85f), new(1.85f, 1.3f), new(2.35f, 1.2f),
            new(2.42f, 0.55f));
        // The pane follows the slope of the cab's outline. At y = 1.34 the cab's front is at z =
        // 1.83, between the pane's faces at 1.87 and 1.8, so the glass stands out without a gap
        // behind it.
        b.Plain(Glass).Loft(0.01f,
            [new(-0.8f, 1.34f, 1.87f), new(0.8f, 1.34f, 1.87f), new(0.74f, 1.72f, 1.66f), new(-0.74f, 1.72f, 1.66f)],
            [new(-0.8f, 1.34f, 1.8f), new(0.8f, 1.34f, 1.8f), new(0.74f, 1.72f, 1.6f), new(-0.74f, 1.72f, 1.6f)]);
        b.Painted(0xE0E0E0).Box(new(0, 1.52f, 1.77f), new(0.08f, 0.46f, 0.1f), 0.02f);
        b.Plain(0x38393B).Box(new(0, 0.88f, 2.42f), new(0.9f, 0.34f, 0.05f), 0.02f)
            .Plain(Steel).Box(new(0, 0.55f, 2.45f), new(2.1f, 0.2f, 0.16f), 0.04f);
        b.BothSides(side =>
        {
            side.Plain(Glass).Box(new(0.96f, 1.5f, 1.02f), new(0.05f, 0.36f, 0.66f), 0.02f)
                .Lamp(new(0.72f, 0.88f, 2.45f), 0.14f);
            side.Plain(DarkSteel).Cylinder(new(0.98f, 1.5f, 1.5f), new(1.2f, 1.55f, 1.55f), 0.03f, sides: 4)
                .Box(new(1.2f, 1.52f, 1.55f), new(0.16f, 0.26f, 0.06f), 0.02f);
            side.Painted(0xE6E6E6).Extrude(
                new(0.92f, 0, 1.45f), 0.46f, 0.03f, new(-0.6f, 0.72f), new(-0.42f, 1), new(0.42f, 1), new(0.6f, 0.72f),
                new(0.42f, 0.92f), new(-0.42f, 0.92f));
            // The rear mudguards.
            if (isWhole)
                side.Painted(0xECECEC).Box(new(0.92f, 1.02f, -1.25f), new(0.5f, 0.07f, 2.1f), 0.02f);
            side.MudFlap(new(0.9f, 0.98f, -2.36f), 0.44f, 0.5f)
                .TailLight(new(0.6f, 0.75f, -2.34f));
            side.Plain(0x6B5A50).Cylinder(new(0.72f, 0.8f, 0.3f), new(0.72f, 2.05f, 0.3f), 0.08f, sides: 7);
        });
        // The bed's top is at 1.02 + 0.1 = 1.12, where the rack's turntable begins: 1.18 for the
        // turret less 0.06.
        b.Painted().Box(new(0, 1.02f, -1), new(1.5f, 0.2f, 2.7f), 0.04f)
            .Crate(new(-0.35f, 1.1f, 0.12f), new(0.6f, 0.32f, 0.34f));
        if (isWhole)
            b.FuelCan(new(0.42f, 1.1f, 0.12f), isTurned: true)
                .Roll(new(-0.6f, 1.93f, 0.65f), new(0.6f, 1.93f, 0.65f), 0.13f, 0x7D8A56);
    }

    private static void Rack(MeshBuilder b, bool isWhole)
    {
        b.Plain(DarkSteel).Cylinder(new(0, -0.06f, 0), new(0, 0.12f, 0), 0.62f, sides: 12);
        b.BothSides(static side => side.Painted(0xE6E6E6)
            .Extrude(new(0.42f, 0, 0), 0.12f, 0.02f, new(-0.5f, 0.08f), new(-0.35f, 0.5f), new(0.4f, 0.6f), new(0.5f, 0.08f)));
        // Tilts what follows, while the turntable and brackets above stay upright. The turn comes
        // before the shift, so the frame pivots about its own origin; the other order would also
        // move it back by 0.48 * sin 9°, about 0.08.
        b.Placed(Matrix4x4.CreateRotationX(-Elevation * Rotations.ToRadians) * Matrix4x4.CreateTranslation(0, 0.48f, 0));
        // Two rows of rails in a frame.
        for (var row = 0; row < 2; row++)
        {
            // Steel is set last because the rails below name no colour and take the current one.
            b.Painted(row == 0 ? 0xFFFFFF : 0xEDEDED).Box(new(0, row * 0.36f - 0.12f, 0), new(1.64f, 0.06f, 1.7f), 0.02f)
                .Plain(Steel);
            for (var i = 0; i < 4; i++)
                b.Box(new(-0.57f + i * 0.38f, row * 0.36f - 0.08f, 0.05f), new(0.07f, 0.05f, 1.6f), 0.01f);
        }
        // The outer faces are at x = 0.82 + 0.035, and the middle is at y = 0.48 + 0.14 = 0.62.
        // The turret stickers in Model use these numbers, so they have to move with the panels.
        b.BothSides(side => side.Painted().Box(new(0.82f, 0.14f, 0), new(0.07f, isWhole ? 0.62f : 0.4f, 1.7f), 0.02f));
        b.Painted(0xE2E2E2).Box(new(0, 0.14f, -0.84f), new(1.64f, 0.62f, 0.08f), 0.02f);
    }
}
