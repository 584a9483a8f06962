/*
 * Builds the cottages and the barn of Lantern Bay as shared props, held in static fields. House
 * derives every part from width, depth, wall height and roof height, with the ground at height 0
 * and the door on the +z side, and calls Window for each opening. The barn has fixed measurements.
 * A colour set with Plain holds for the shapes after it until the next Plain, so the order of
 * calls decides what is painted how. BayScenery sets chimney smoke by the proportions used here.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.LanternBay;

/// <summary>The village's barn, and its houses with timber frames, steep red roofs, and flowers below the windows.</summary>
internal static class Cottages
{
    private const int Beams = 0x7A5138;
    private const int Glass = 0x5E8FA6;

    public static readonly Prop Large = House(6, 8, 3.3f, 2.8f, 0xF3E8D0, 0xC4523A, 0x4F7F9A);
    public static readonly Prop Yellow = House(5.2f, 6.4f, 2.9f, 2.5f, 0xE9BC62, 0xB84A36, 0x5B8A5A);
    public static readonly Prop Blue = House(5, 6, 2.8f, 2.5f, 0x86ABC4, 0xC95F42, 0xF3E8D0);
    public static readonly Prop White = House(5.4f, 7, 3, 2.6f, 0xF5EFE0, 0xA9503C, 0xB84A36);
    public static readonly Prop Pink = House(4.8f, 5.6f, 2.8f, 2.4f, 0xE3A58C, 0x8F4A3C, 0x4F7F9A);

    public static readonly Prop Barn = new([BuildBarn()], new Vector3(7, 5, 9.6f));

    private static Prop House(float width, float depth, float height, float roof, int walls, int tiles, int shutters)
    {
        var b = new MeshBuilder().Vary(0.04f);
        b.Plain(0x9C978D).Box(new(0, 0.2f, 0), new(width + 0.2f, 0.5f, depth + 0.2f), 0.06f);
        b.Plain(walls).Box(new(0, height / 2, 0), new(width, height, depth), 0.05f);
        b.Gable(new(0, height, 0), new(width, depth), roof, tiles, walls);
        // Beams at all corners, between the floors and along the gables.
        b.Plain(Beams).BothSides(side =>
        {
            foreach (var end in (float[])[-1, 1])
            {
                side.Box(new(width / 2, height / 2, end * depth / 2), new(0.24f, height, 0.24f), 0.03f);
                // A slanting brace on each gable wall, from near the corner at the bottom to 0.16
                // of the width from the middle at the top.
                side.Cylinder(
                    new(width * 0.47f, 0.5f, end * (depth / 2 + 0.03f)),
                    new(width * 0.16f, height - 0.1f, end * (depth / 2 + 0.03f)),
                    0.08f,
                    sides: 4);
            }
            side.Box(new(width / 2 + 0.02f, height - 0.08f, 0), new(0.16f, 0.2f, depth), 0.03f)
                .Box(new(width / 2 + 0.02f, height * 0.5f, 0), new(0.1f, 0.14f, depth), 0.02f);
        });
        foreach (var end in (float[])[-1, 1])
            b.Plain(Beams).Box(new(0, height, end * (depth / 2 + 0.02f)), new(width, 0.2f, 0.16f), 0.03f)
                .Box(new(0, height + roof * 0.4f, end * (depth / 2 + 0.02f)), new(0.16f, roof * 0.8f, 0.14f), 0.02f);
        b.BothSides(side =>
        {
            // A depth of 6 gives windows at -1.6 and 0.3; a depth of 7 gives three, at -2.1, -0.2
            // and 1.7. With its shutters a window is 1.54 wide, so the step of 1.9 leaves 0.36
            // between neighbours.
            for (var z = -depth / 2 + 1.4f; z < depth / 2 - 0.9f; z += 1.9f)
                Window(side, new(width / 2 + 0.05f, height * 0.58f, z), alongX: false, shutters);
        });
        // The window goes to the right of the middle because the door takes the left, at -0.2 of
        // the width. The next one sits in the gable, so its height follows the roof.
        Window(b, new(width * 0.26f, height * 0.58f, depth / 2 + 0.05f), alongX: true, shutters);
        Window(b, new(0, height + roof * 0.32f, depth / 2 + 0.05f), alongX: true, shutters);
        b.Plain(shutters).Box(new(-width * 0.2f, 1.05f, depth / 2 + 0.06f), new(1, 2, 0.14f), 0.04f)
            .Plain(0xE0B04A).Box(new(-width * 0.2f + 0.32f, 1, depth / 2 + 0.15f), new(0.1f, 0.1f, 0.08f), 0.02f);
        b.Plain(0xB5AEA2).Box(new(-width * 0.2f, 0.14f, depth / 2 + 0.5f), new(1.4f, 0.28f, 0.8f), 0.05f);
        // The chimney runs from 0.2 to 1.3 roof heights above the walls, so it starts inside the
        // roof and ends above the ridge at 1.0. The smoke offsets in BayScenery.BuildVillage
        // depend on these factors.
        b.Plain(0xA8644C).Box(new(-width * 0.24f, height + roof * 0.75f, -depth * 0.22f), new(0.7f, roof * 1.1f, 0.7f), 0.05f)
            .Plain(0x6B4A40).Box(new(-width * 0.24f, height + roof * 1.33f, -depth * 0.22f), new(0.86f, 0.18f, 0.86f), 0.04f);
        // The prop's height stops below the ridge: for Large it is 4.8, while the ridge is at 3.3
        // + 2.8 = 6.1.
        return new Prop([b.Build("cottage")], new Vector3(width + 0.2f, height + 1.5f, depth + 0.4f));
    }

    private static void Window(MeshBuilder b, Vector3 at, bool alongX, int shutters)
    {
        // Lets one set of measurements serve both wall directions: the first runs along the wall,
        // the last through it.
        Vector3 Size(float along, float up, float out1) => alongX ? new(along, up, out1) : new(out1, up, along);
        // The frame's edge is at 0.43 and a shutter is 0.34 wide, so at 0.6 the shutter spans 0.43
        // to 0.77 and just touches the frame.
        var aside = alongX ? new Vector3(0.6f, 0, 0) : new Vector3(0, 0, 0.6f);
        var below = new Vector3(0, -0.6f, 0);
        // The glass is deeper than the frame, 0.16 against 0.1, so it shows instead of vanishing
        // inside the solid frame box.
        b.Plain(0xF7F0E0).Box(at, Size(0.86f, 1, 0.1f), 0.02f)
            .Plain(Glass).Box(at, Size(0.66f, 0.8f, 0.16f), 0.02f);
        b.Plain(shutters).Box(at + aside, Size(0.34f, 1, 0.12f), 0.03f)
            .Box(at - aside, Size(0.34f, 1, 0.12f), 0.03f);
        b.Plain(0x7A9A4E).Box(at + below, Size(0.9f, 0.22f, 0.34f), 0.05f)
            .Plain(0xE8607A).Box(at + below + new Vector3(0, 0.14f, 0), Size(0.7f, 0.12f, 0.26f), 0.04f);
    }

    private static Mesh BuildBarn()
    {
        const int red = 0xB5432F, white = 0xF3E8D0;
        var b = new MeshBuilder().Vary(0.05f).Plain(red).Box(new(0, 1.8f, 0), new(6.6f, 3.6f, 9), 0.06f);
        // Lays 15 planks from -4.2 to 4.2, with gaps of 0.16. The limit of 4.4 lies between the
        // last plank and the next step, so rounding in the sum can't change the count. The
        // callback captures the loop variable, so it has to run before z moves on.
        for (var z = -4.2f; z < 4.4f; z += 0.6f)
            b.BothSides(side => side.Box(new(3.32f, 1.8f, z), new(0.08f, 3.5f, 0.44f), 0.02f));
        b.Gable(new(0, 3.6f, 0), new(6.6f, 9), 2.6f, 0x6E6A66, red);
        foreach (var end in (float[])[-1, 1])
        {
            // The factors 1.012 and 1.02 below push a part outwards at either end, whatever the
            // sign of z: the door's red panel to 4.615 and its crossed beams to 4.651. Adding a
            // fixed amount would push them into the barn at the far end.
            var z = end * 4.56f;
            b.Plain(white).Box(new(0, 1.4f, z), new(3, 2.8f, 0.1f), 0.03f)
                .Plain(red).Box(new(0, 1.4f, z * 1.012f), new(2.6f, 2.4f, 0.08f), 0.03f)
                .Plain(white);
            b.Cylinder(new(-1.2f, 0.3f, z * 1.02f), new(1.2f, 2.5f, z * 1.02f), 0.09f, sides: 4)
                .Cylinder(new(1.2f, 0.3f, z * 1.02f), new(-1.2f, 2.5f, z * 1.02f), 0.09f, sides: 4);
            // Still white from the Plain above, which makes this box the frame around the dark
            // hatch.
            b.Box(new(0, 4.4f, z), new(1, 1, 0.12f), 0.03f)
                .Plain(0x3A3230).Box(new(0, 4.4f, z * 1.012f), new(0.7f, 0.7f, 0.1f), 0.02f);
        }
        return b.Build("barn");
    }
}
