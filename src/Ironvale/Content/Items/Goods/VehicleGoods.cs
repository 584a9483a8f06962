/*
 * Draws engine, armour, turret, sight and ammunition parts into a builder supplied by the caller.
 * GoodsPictures picks a method by name, builds its mesh and renders it as a picture. The methods
 * don't call one another, but within each the order counts, since colour and placement stay set
 * for later shapes. Tilted groups are drawn in a placement of their own, and Home leads back to
 * the model's axes.
 */
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Items.Goods;

/// <summary>Models of vehicle upgrades.</summary>
internal static class VehicleGoods
{
    private const int Steel = 0x7C8AA6;
    private const int DarkSteel = 0x454F66;
    private const int PaleSteel = 0xB4BFD3;
    private const int Red = 0xDD4A38;
    private const int Gold = 0xE0A83C;
    private const int Brass = 0xD08F34;
    private const int Cream = 0xEDE3CC;

    public static void Engine(MeshBuilder b)
    {
        b.Plain(Steel).Box(new(0, 0.32f, 0), new(0.6f, 0.5f, 1.1f), 0.06f, 0.8f);
        foreach (var side in (float[])[-1, 1])
        {
            // The sign of the roll leans each bank outwards, which gives the V shape. The head,
            // cover and caps are then drawn as if upright.
            b.At(new(side * 0.3f, 0.64f, 0), Rotations.FromEuler(0, 0, -side * 38));
            b.Plain(PaleSteel).Box(default, new(0.34f, 0.3f, 1.06f), 0.04f)
                .Plain(Red).Box(new(0, 0.18f, 0), new(0.36f, 0.14f, 1.1f), 0.05f);
            for (var i = -1; i <= 1; i++)
                b.Plain(Cream).Cylinder(new(0, 0.24f, i * 0.34f), new(0, 0.32f, i * 0.34f), 0.07f, sides: 8);
            // The pipes are laid in the engine's own axes, so the bank's tilt has to end first.
            // The gold also serves the collector after the loop.
            b.Home().Plain(Gold);
            for (var i = -1; i <= 1; i++)
                b.Cylinder(new(side * 0.44f, 0.42f, i * 0.32f), new(side * 0.72f, 0.26f, i * 0.32f), 0.055f, sides: 7);
            // The collector runs through the outer ends of the three pipes, at x 0.72 and height
            // 0.26.
            b.Cylinder(new(side * 0.72f, 0.26f, -0.6f), new(side * 0.72f, 0.26f, 0.5f), 0.075f, sides: 8);
        }
        b.Plain(DarkSteel).Cylinder(new(0, 0.36f, 0.55f), new(0, 0.36f, 0.68f), 0.34f, sides: 14, bevel: 0.03f);
        // Six blades, 60 degrees apart, turn about the fan's centre and not about the model's
        // origin.
        for (var i = 0; i < 6; i++)
            b.At(new(0, 0.36f, 0.7f), Rotations.FromEuler(0, 0, i * 60))
                .Plain(Cream).Box(new(0, 0.17f, 0), new(0.1f, 0.24f, 0.03f), 0.01f);
        b.Home().Plain(Gold).Cylinder(new(0, 0.36f, 0.66f), new(0, 0.36f, 0.76f), 0.07f, sides: 8);
    }

    public static void Plate(MeshBuilder b)
    {
        b.At(new(0, 0.6f, 0), Rotations.FromEuler(-14, 0, 6)).Plain(Steel).Box(default, new(1.06f, 1.16f, 0.14f), 0.07f);
        // The inner panel and the bolts are still drawn in the plate's placement, so they tilt
        // with it.
        b.Plain(0x5B7296).Box(new(0, 0, 0.06f), new(0.84f, 0.94f, 0.08f), 0.05f);
        foreach (var (x, y) in ((float, float)[])[(-0.44f, -0.49f), (0.44f, -0.49f), (-0.44f, 0.49f), (0.44f, 0.49f)])
            b.Plain(PaleSteel).Cylinder(new(x, y, 0.06f), new(x, y, 0.12f), 0.055f, sides: 6);
        // Repeats the plate's rotation and height as a matrix, because the chevron arms need a
        // further transform inside it. Change both together, or the arms leave the surface.
        var plate = Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(-14, 0, 6)) * Matrix4x4.CreateTranslation(0, 0.6f, 0);
        foreach (var height in (float[])[-0.2f, 0.04f, 0.28f])
        {
            foreach (var side in (float[])[-1, 1])
            {
                // Arms on the left and right roll in opposite directions. Their inner ends meet
                // near the middle and their outer ends rise, so each pair forms a V.
                var arm = Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(0, 0, side * 28))
                    * Matrix4x4.CreateTranslation(side * 0.13f, height, 0.12f);
                // The arm's own transform comes first and the plate's second. The other order
                // would roll the arm about the wrong point.
                b.Placed(arm * plate).Plain(Gold).Box(default, new(0.32f, 0.1f, 0.05f), 0.015f);
            }
        }
        b.Home();
    }

    public static void TurretRing(MeshBuilder b)
    {
        const int teeth = 18;
        b.Plain(Steel)
            .Turned(
                default, Vector3.UnitY, 24, new(0, 0.62f), new(0, 0.7f), new(0.16f, 0.7f), new(0.16f, 0.5f), new(0.08f, 0.48f));
        // With 18 teeth the step is 20 degrees. A tooth starts at 0.67, inside the ring's outer
        // radius of 0.7, and so stays attached.
        for (var i = 0; i < teeth; i++)
            b.At(default, i * 360f / teeth).Plain(PaleSteel).Box(new(0, 0.08f, 0.73f), new(0.12f, 0.15f, 0.12f), 0.02f);
        b.Home().Plain(DarkSteel).Cylinder(new(0, 0.08f, 0), new(0, 0.12f, 0), 0.5f, sides: 20);
        b.Plain(Gold).Cylinder(new(0, 0.1f, 0), new(0, 0.3f, 0), 0.16f, 0.12f, 10, 0.03f);
        // The drive stands beside the ring. Its side comes within about 0.72 of the ring's axis,
        // while the teeth reach 0.79, so it looks engaged.
        b.Plain(Red).Cylinder(new(-0.86f, 0, 0.3f), new(-0.86f, 0.62f, 0.3f), 0.19f, sides: 12, bevel: 0.05f);
        b.Plain(PaleSteel).Cylinder(new(-0.86f, 0.6f, 0.3f), new(-0.86f, 0.7f, 0.3f), 0.1f, sides: 8);
    }

    public static void Sight(MeshBuilder b)
    {
        // The tube widens at the front and ends at -0.75 + 1.45 = 0.7. The lens covers that end,
        // and the red cross lies just in front of the lens.
        b.Plain(Steel)
            .Turned(
                new(0, 0.55f, -0.75f), new(0, 0.55f, 1), 14, new(0, 0.16f), new(0.9f, 0.16f), new(1.12f, 0.3f), new(1.45f, 0.3f));
        b.Plain(DarkSteel).Cylinder(new(0, 0.55f, -0.85f), new(0, 0.55f, -0.6f), 0.2f, sides: 12, bevel: 0.03f);
        b.Plain(0x2FA6A0).Cylinder(new(0, 0.55f, 0.68f), new(0, 0.55f, 0.715f), 0.25f, sides: 16);
        b.Plain(Red).Box(new(0, 0.55f, 0.72f), new(0.46f, 0.035f, 0.02f), 0)
            .Box(new(0, 0.55f, 0.72f), new(0.035f, 0.46f, 0.02f), 0);
        b.Plain(Gold).Cylinder(new(0, 0.7f, -0.05f), new(0, 0.88f, -0.05f), 0.11f, sides: 9, bevel: 0.02f);
        b.Plain(DarkSteel).Box(new(0, 0.24f, -0.1f), new(0.2f, 0.32f, 0.5f), 0.03f)
            .Box(new(0, 0.06f, -0.1f), new(0.44f, 0.12f, 0.8f), 0.03f);
    }

    public static void Shells(MeshBuilder b)
    {
        foreach (var (x, z, size) in ((float, float, float)[])[(-0.34f, 0, 1), (0.06f, -0.26f, 1.12f), (0.4f, 0.1f, 0.94f)])
        {
            // The scale applies from the shell's foot, so shells of different sizes all stand on
            // the ground.
            b.At(new(x, 0, z), scale: size).Plain(Brass).Cylinder(default, new(0, 0.08f, 0), 0.2f, sides: 12);
            b.Cylinder(new(0, 0.08f, 0), new(0, 0.62f, 0), 0.18f, 0.17f, 12)
                .Plain(Gold).Cylinder(new(0, 0.6f, 0), new(0, 0.68f, 0), 0.185f, sides: 12);
            // The tip starts inside the gold ring, at radius 0.165 against 0.185. It narrows to a
            // point at 0.68 + 0.46 = 1.14 before scaling.
            b.Plain(Steel)
                .Turned(
                    new(0, 0.68f, 0), Vector3.UnitY * 2, 12, new(0, 0.165f), new(0.2f, 0.14f), new(0.38f, 0.07f), new(0.46f, 0));
        }
        b.Home();
    }

    public static void Barrel(MeshBuilder b)
    {
        // Thick breech, thin tube and wide muzzle come from one profile, which ends at -0.9 + 1.78
        // = 0.88.
        b.Plain(Steel).Turned(
            new(
                0, 0.4f, -0.9f), new(0, 0.4f, 1), 14, new(0, 0.26f), new(0.5f, 0.26f), new(0.58f, 0.17f), new(1.35f,
                0.15f), new(1.38f, 0.24f),
            new(1.78f, 0.24f));
        // The dark disc passes that end by 0.02 and so looks like the bore without a hole in the
        // mesh.
        b.Plain(0x1B2130).Cylinder(new(0, 0.4f, 0.86f), new(0, 0.4f, 0.9f), 0.14f, sides: 14);
        b.Plain(Gold).Cylinder(new(0, 0.4f, -0.36f), new(0, 0.4f, -0.28f), 0.275f, sides: 14);
        // The bars are 0.54 wide and the muzzle 0.48, so they show on both sides as slots.
        foreach (var z in (float[])[0.6f, 0.74f])
            b.Plain(DarkSteel).Box(new(0, 0.4f, z), new(0.54f, 0.1f, 0.06f), 0.01f);
    }
}
