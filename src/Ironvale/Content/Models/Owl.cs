/*
 * Describes a wheeled car with a small armed turret and a separately turning dish. Model mounts
 * Face and Barrel at the front and Dish on the roof, each drawn around its own mount. Hull lofts
 * its upper body between outlines from Rounded; Loft joins two outlines corner by corner, which
 * works because Rounded returns eight corners in a fixed order. With isWhole false, Hull loses its
 * load, Face its pupils and Dish part of its rim.
 */
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Models;

/// <summary>A command car on eight wheels, with two large round eyes, feathery ears, and a turning radar dish.</summary>
public static class Owl
{
    /// <summary>
    /// The side stickers at z -0.8 fall between Hull's shutters, which are centred at -0.15 and
    /// -1.3. The gun's 1.1 lies just beyond Barrel's end at 0.15 + 0.94 = 1.09.
    /// </summary>
    public static readonly Template Model = VehicleParts.Template("Owl", static parts => parts
        .Body(Hull, new(2.4f, 1.6f, 4.3f), softness: 1.3f)
        .Wheels(0.98f, new Tyres(0.42f, 0.4f, 0.4f, -0.5f, -1.4f))
        .FrontWheels(0.98f, 1.35f, 0.42f, 0.38f)
        .Turret(new(0, 1.02f, 1.15f), Face, new(1.1f, 0.8f, 1))
        .Gun(new(0, 0.2f, 0.4f), Barrel, 3, 1.1f, flash: 2)
        .Turning(new(0, 1.72f, -0.9f), Dish, 80)
        .Sounds(EngineSounds.LorryIdling, EngineSounds.LorryDriving)
        .Smoke(new(0.3f, 1.6f, -1.6f))
        .Flag(new(-0.8f, 1.6f, 0))
        .Aerial(new(0.85f, 1.55f, -1.75f)).Aerial(new(-0.85f, 1.55f, -1.75f))
        .TurretSticker(new(0, 0.79f, -0.05f), Vector3.UnitY, 0.4f, DecalType.Patent)
        .HullSticker(new(1.12f, 1.25f, -0.8f), new(0.98f, 0.18f, 0), 0.55f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(-1.12f, 1.25f, -0.8f), new(-0.98f, 0.18f, 0), 0.55f, DecalType.Grafit | DecalType.ColorGrafit)
        .HullSticker(new(0, 1.61f, 0.05f), Vector3.UnitY, 0.55f, DecalType.Flag));

    private static void Hull(MeshBuilder b, bool isWhole)
    {
        b.Painted(0xE2E2E2).Extrude(
            default, 1.4f, 0.08f, new(-1.9f, 0.4f), new(-2.1f, 0.9f), new(1.9f, 0.9f), new(2.15f, 0.75f), new(1.8f, 0.4f));
        // The plate spans 0.87 to 0.99, so it hides both the chassis' top at 0.9 and the foot of
        // the body at 0.95.
        b.Painted(0xF0F0F0).Box(new(0, 0.93f, 0), new(2.3f, 0.12f, 4.1f), 0.04f);
        // The rounded body behind the driver, in two steps.
        b.Painted().Loft(0.06f, Rounded(1.12f, -2, 0.45f, 0.95f), Rounded(1.03f, -1.93f, 0.38f, 1.45f));
        // Starts at 1.35, inside the lower step that ends at 1.45, which leaves no gap between
        // them.
        b.Painted(0xF4F4F4).Loft(0.06f, Rounded(0.96f, -1.85f, 0.3f, 1.35f), Rounded(0.85f, -1.75f, 0.2f, 1.63f));
        b.BothSides(side =>
        {
            side.Lamp(new(0.85f, 0.88f, 1.98f), 0.12f)
                .TailLight(new(0.8f, 0.85f, -2.08f))
                .MudFlap(new(0.98f, 0.88f, -1.95f), 0.4f, 0.4f);
            // On each side: two shutters of the radio room, and a hatch on its roof.
            for (var i = 0; i < 2; i++)
                side.Plain(0x38393B).Box(new(1.11f, 1.22f, -0.15f - i * 1.15f), new(0.05f, 0.22f, 0.5f), 0.01f);
            side.Painted(0xDADADA).Box(new(0.55f, 1.64f, -0.35f), new(0.36f, 0.1f, 0.36f), 0.02f);
        });
        b.Exhaust(new(0.95f, 1, 0.62f), new(0.95f, 1.75f, 0.55f), 0.07f)
            .Hatch(new(-0.5f, 1.6f, -0.3f), 0.22f, isOpen: !isWhole);
        if (isWhole)
            b.Roll(new(-0.7f, 1.15f, -2.12f), new(0.7f, 1.15f, -2.12f), 0.16f, 0x7D8A56)
                .FuelCan(new(-0.98f, 0.98f, 0.72f))
                .FuelCan(new(-0.98f, 0.98f, 1.06f), 0x6F7A4C);
    }

    private static void Face(MeshBuilder b, bool isWhole)
    {
        b.Plain(Rubber).Cylinder(new(0, -0.05f, 0), new(0, 0.08f, 0), 0.46f, sides: 12);
        b.Painted().Block(new(0, 0.04f, -0.05f), new(1.05f, 0.9f), new(0.9f, 0.6f), 0.74f, 0.12f, new(0, -0.05f));
        b.BothSides(side =>
        {
            // Each disc of the eye begins 0.01 behind the front of the one before and ends beyond
            // it, at 0.4, 0.44 and 0.47, so the larger ones show as rings.
            side.Plain(0xF4EEDC).Cylinder(new(0.27f, 0.5f, 0.2f), new(0.29f, 0.52f, 0.4f), 0.25f, sides: 10);
            side.Plain(0xF0B432).Cylinder(new(0.29f, 0.52f, 0.39f), new(0.29f, 0.52f, 0.44f), 0.17f, sides: 10);
            if (isWhole)
                side.Plain(0x1F2022).Cylinder(new(0.29f, 0.52f, 0.43f), new(0.29f, 0.52f, 0.47f), 0.09f, sides: 8);
            side.Painted(0xDADADA)
                .Cylinder(new(0.38f, 0.7f, -0.05f), new(0.58f, isWhole ? 1.12f : 0.85f, -0.2f), 0.13f, 0.01f, 4);
        });
    }

    private static void Barrel(MeshBuilder b)
    {
        b.Plain(0xE0A83A).Box(new(0, 0, 0.05f), new(0.24f, 0.2f, 0.3f), 0.05f);
        b.Plain(DarkSteel).Turned(
            new(0, 0, 0.15f), new(0, 0, 2), 7, new(0, 0.08f), new(0.45f, 0.07f), new(0.47f, 0.04f), new(0.8f, 0.04f),
            new(0.81f, 0.06f), new(0.94f, 0.06f));
    }

    private static void Dish(MeshBuilder b, bool isWhole)
    {
        // The post comes before Placed, which would otherwise tilt and raise it too. In that
        // product the rotation is applied first, so the dish tilts about its own middle; in the
        // other order its middle would swing from y 0.5 to y 0.47, z -0.17.
        b.Plain(DarkSteel).Cylinder(new(0, -0.1f, 0), new(0, 0.3f, 0), 0.09f, sides: 6);
        // The dish, tilted up a little.
        b.Placed(Matrix4x4.CreateRotationX(-0.35f) * Matrix4x4.CreateTranslation(0, 0.5f, 0));
        // The profile runs out to the rim at 0.28 and back inside to the axis, which gives the
        // bowl a wall. A torn dish draws both rim radii in by 0.18, so the wall keeps its 0.04
        // there.
        b.Plain(0xEDEAE0).Turned(
            new(0, 0, -0.1f), new(0, 0, 1), 10, new(0, 0.12f), new(0.08f, 0.42f), new(0.26f, isWhole ? 0.68f : 0.5f),
            new(0.28f, isWhole ? 0.64f : 0.46f), new(0.12f, 0.3f), new(0.1f, 0));
        b.Plain(0xD2483A).Cylinder(new(0, 0, 0), new(0, 0, 0.42f), 0.03f, sides: 4)
            .Ball(new(0, 0, 0.44f), 0.07f, isFine: false);
    }

    /// <summary>
    /// Cuts the corners off a rectangle, going from the left along the back to the right and then
    /// forwards. For x 1.12 and back -2 the first two corners are x -1.12, z -1.65 and x -0.77, z
    /// -2. Width and length must exceed twice the cut, 0.7, or corners would meet or cross; Hull's
    /// smallest outline is 1.7 by 1.95.
    /// </summary>
    private static Vector3[] Rounded(float x, float back, float front, float height)
    {
        const float cut = 0.35f;
        return
        [
            new(-x, height, back + cut), new(-x + cut, height, back), new(x - cut, height, back), new(x, height, back + cut),
            new(x, height, front - cut), new(x - cut, height, front), new(-x + cut, height, front), new(-x, height, front - cut),
        ];
    }
}
