/*
 * Defines an open buggy as a shared template that hands over Hull, Ring and Barrel to build body,
 * gun mount and gun. Ring's shapes are placed around the turret's pivot and Barrel's around the
 * gun's position on it. When isWhole is false, Hull leaves out the front mudguards, the fuel can
 * and the roll, and Ring cuts down the gun shield. The gun itself looks the same in both states.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A buggy without a roof: four large wheels, two seats, a machine gun, and a striped tail.</summary>
public static class Hornet
{
    /// <summary>
    /// The hull has one sticker place at the front, so patent and flag share it as combined flags.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Hornet", static parts => parts
        .Body(Hull, new(2.3f, 1.35f, 3.5f), softness: 1.7f)
        .Wheels(0.93f, new Tyres(0.52f, 0.46f, -1.1f))
        .FrontWheels(0.93f, 1.2f, 0.46f, 0.38f)
        .Turret(new(0, 1.02f, -0.05f), Ring, new(0.8f, 0.5f, 0.9f))
        .Gun(new(0, 0.24f, 0.3f), Barrel, 3, 1.15f, flash: 2)
        .Sounds(EngineSounds.BuggyIdling, EngineSounds.BuggyDriving)
        .Smoke(new(0, 1, -1.2f))
        .Flag(new(-0.4f, 1, -1.1f))
        .Aerial(new(-0.42f, 0.95f, -1.25f))
        .HullSticker(new(0, 0.86f, 1.02f), new(0, 0.95f, 0.3f), 0.5f, DecalType.Patent | DecalType.Flag)
        .HullSticker(new(0.5f, 0.62f, 0.35f), Vector3.UnitX, 0.42f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-0.5f, 0.62f, 0.35f), -Vector3.UnitX, 0.42f, DecalType.Grafit | DecalType.ColorGrafit));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        // A tub with a pointed nose, and the axles.
        b.Painted().Extrude(
            default, 0.98f, 0.07f, new(-0.75f, 0.36f), new(-0.8f, 0.86f), new(0.45f, 0.9f), new(1.45f, 0.7f),
            new(1.62f, 0.45f), new(1.3f, 0.34f));
        // The axles repeat the wheels' places from Model, 1.2 at the front and -1.1 at the back,
        // and have to move with them.
        b.Plain(DarkSteel).Box(new(0, 0.42f, 1.2f), new(1.5f, 0.1f, 0.12f), 0.02f)
            .Box(new(0, 0.5f, -1.1f), new(1.5f, 0.12f, 0.14f), 0.02f);
        // The tail: rings that are black and painted in turn, each smaller than the one in front of it.
        for (var i = 0; i < 4; i++)
        {
            // Rings start 0.24 apart but are 0.25 long, so each reaches 0.01 into the next and no
            // gap shows.
            var from = -0.72f - i * 0.24f;
            // A ring loses 0.05 over its length and the next starts 0.055 smaller than it did:
            // ring 0 narrows from 0.44 to 0.39, and ring 1 starts at 0.385. That leaves a small
            // step at each joint.
            var radius = 0.44f - i * 0.055f;
            // The second argument is true for the same odd rings that get 0xFFFFFF, so both tests
            // have to change together.
            b.In(Color.FromRgb(i % 2 == 0 ? 0x2C2B2A : 0xFFFFFF), i % 2 == 1)
                .Cylinder(new(0, 0.74f, from), new(0, 0.74f + 0.01f * i, from - 0.25f), radius, radius - 0.05f, 10);
        }
        // The pipe starts at z -1.6, inside the last ring, which ends at -1.69.
        b.Exhaust(new(0, 0.78f, -1.6f), new(0, 0.86f, -2), 0.09f);
        // Seats and a cage of pipes.
        b.BothSides(side =>
        {
            side.Plain(0x7A4A36).Box(new(0.24f, 0.98f, 0.22f), new(0.36f, 0.1f, 0.36f), 0.03f)
                .Box(new(0.24f, 1.12f, 0.04f), new(0.36f, 0.34f, 0.1f), 0.03f);
            side.Plain(0x46484B).Cylinder(new(0.46f, 0.85f, -0.55f), new(0.44f, 1.12f, -0.42f), 0.045f, sides: 5);
            // No colour is set here, because the builder keeps the one chosen for the pipe above.
            // Each pipe starts at or close to the end of the last, so the three read as one bent
            // bar.
            side.Cylinder(new(0.44f, 1.1f, -0.45f), new(0.44f, 1.06f, 0.55f), 0.045f, sides: 5)
                .Cylinder(new(0.44f, 1.06f, 0.55f), new(0.46f, 0.8f, 0.85f), 0.045f, sides: 5);
            side.Lamp(new(0.3f, 0.72f, 1.55f), 0.12f);
            // Mudguards over the front wheels.
            if (isWhole)
                side.Painted(0xF0F0F0).Extrude(
                    new(0.93f, 0, 1.2f), 0.42f, 0.02f, new(-0.5f, 0.78f), new(-0.3f, 1), new(0.3f, 1), new(0.5f, 0.8f),
                    new(0.28f, 0.94f), new(-0.28f, 0.94f));
        });
        // Can and roll stand outside BothSides because they differ: the can is on the right and
        // the roll on the left.
        if (isWhole)
            b.FuelCan(new(0.62f, 0.5f, -0.32f))
                .Roll(new(-0.62f, 0.62f, -0.55f), new(-0.62f, 0.62f, 0.3f), 0.12f, 0x7D8A56);
    }

    private static void Ring(MeshBuilder b, bool isWhole)
    {
        // The post carries the gun up to y 0.24, the height given to Gun in Model. On a badly hit
        // vehicle the shield's outer upper corners drop from 0.55 to 0.3, while the inner ones
        // stay, so each plate looks broken off at a slant.
        b.Plain(DarkSteel).Cylinder(new(0, 0, 0), new(0, 0.08f, 0), 0.4f, sides: 10)
            .Cylinder(new(0, 0.06f, 0.1f), new(0, 0.24f, 0.2f), 0.08f, sides: 6);
        // A gun shield of two plates, bent back.
        b.BothSides(side => side.Painted().Loft(0.01f,
            [
                new(0.06f, 0.1f, 0.42f),
                new(0.42f, 0.1f, 0.26f),
                new(0.38f, isWhole ? 0.55f : 0.3f, 0.2f),
                new(0.06f, 0.55f, 0.34f),
            ],
            [
                new(0.06f, 0.1f, 0.37f),
                new(0.4f, 0.1f, 0.21f),
                new(0.36f, isWhole ? 0.55f : 0.3f, 0.15f),
                new(0.06f, 0.55f, 0.29f),
            ]));
    }

    private static void Barrel(MeshBuilder b)
    {
        b.Plain(DarkSteel).Box(new(0, 0, -0.05f), new(0.16f, 0.18f, 0.6f), 0.03f);
        // The thick part runs to 0.5, then a thin barrel and a wider muzzle follow. The end is at
        // 0.24 + 0.92 = 1.16, close to the 1.15 given to Gun.
        b.Plain(Steel).Turned(
            new(0, 0.01f, 0.24f), new(0, 0.01f, 2), 8, new(0, 0.075f), new(0.5f, 0.075f), new(0.51f, 0.04f), new(0.8f, 0.04f),
            new(0.81f, 0.065f), new(0.92f, 0.065f));
        // The box reaches from x 0.08 to 0.26, so it touches the gun's body, which is 0.08 wide on
        // each side of the middle.
        b.Plain(0x6F7A4C).Box(new(0.17f, -0.03f, -0.02f), new(0.18f, 0.2f, 0.26f), 0.03f);
    }
}
