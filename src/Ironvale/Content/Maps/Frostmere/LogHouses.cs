/*
 * Builds the Frostmere log houses as shared props, held in static fields. House works from four
 * measurements and a door colour, with the ground at height 0 and the door on the +z end. Solid
 * parts go into one builder, while AddWindow puts its panes into a second one that becomes the
 * prop's glow mesh. BuildFishingHut stands apart and uses fixed measurements.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>The log houses of the village, with thick snow on their roofs and light in their windows.</summary>
internal static class LogHouses
{
    private const int Snow = 0xEEF4FB;
    private const int Light = 0xE08A2A;

    public static readonly Prop Large = House(6.4f, 8.4f, 2.7f, 2.9f, 0xB8432F);
    public static readonly Prop Cabin = House(5.2f, 6.2f, 2.4f, 2.5f, 0x3F6FA0);
    public static readonly Prop Hut = House(4.4f, 4.8f, 2.2f, 2.1f, 0xC98A2E);

    /// <summary>A fishing hut that stands on the ice.</summary>
    public static readonly Prop FishingHut = new([BuildFishingHut()], new Vector3(2, 2.4f, 2));

    private static Prop House(float width, float depth, float height, float roof, int door)
    {
        var b = new MeshBuilder().Vary(0.05f);
        var glow = new MeshBuilder().Vary(0);
        b.Plain(0x7C8498).Box(new(0, 0.1f, 0), new(width + 0.3f, 0.5f, depth + 0.3f), 0.06f);
        // The cast drops the fraction: a height of 2.7 gives 7 logs, the highest centred at 0.45 +
        // 6 * 0.34 = 2.49. The box inside the logs closes the rest up to just below the eaves.
        var logs = (int)(height / 0.34f);
        for (var i = 0; i < logs; i++)
        {
            var y = 0.45f + i * 0.34f;
            b.Plain(i % 2 == 0 ? 0x84532F : 0x744729).BothSides(side => side
                .Cylinder(new(width / 2, y, -depth / 2 - 0.35f), new(width / 2, y, depth / 2 + 0.35f), 0.19f, sides: 6));
            // The logs of the end walls lie 0.12 higher than those of the long walls and take the
            // other shade, so the crossing ends can be told apart.
            foreach (var end in (float[])[-1, 1])
                b.Plain(i % 2 == 0 ? 0x744729 : 0x84532F).Cylinder(
                    new(-width / 2 - 0.35f, y + 0.12f, end * depth / 2), new(width / 2 + 0.35f, y + 0.12f, end * depth / 2),
                    0.19f, sides: 6);
        }
        b.Plain(0x5F3A22).Box(new(0, height / 2 + 0.3f, 0), new(width - 0.1f, height, depth - 0.1f), 0.02f);
        var eaves = height + 0.35f;
        b.Gable(new(0, eaves - 0.1f, 0), new(width + 0.2f, depth), roof, 0x5A3A28, 0x84532F);
        // The snow is a second gable, 0.22 above the wooden one and 0.1 smaller each way, so a rim
        // of wood stays visible.
        b.Gable(new(0, eaves + 0.12f, 0), new(width + 0.1f, depth - 0.1f), roof, Snow, 0x84532F);
        foreach (var end in (float[])[-1, 1])
        {
            var z = end * (depth / 2 + 0.2f);
            AddWindow(b, glow, new(width * 0.24f, 1.55f, z), new(0.95f, 0.95f, 0.12f));
            AddWindow(b, glow, new(0, eaves + roof * 0.28f, z), new(0.75f, 0.75f, 0.12f));
        }
        // A depth of 4.8 gives windows at -0.9 and 1.2; a depth of 8.4 gives three, at -2.7, -0.6
        // and 1.5.
        for (var z = -depth / 2 + 1.5f; z < depth / 2 - 0.8f; z += 2.1f)
        {
            AddWindow(b, glow, new(width / 2 + 0.2f, 1.55f, z), new(0.12f, 0.95f, 1));
            AddWindow(b, glow, new(-width / 2 - 0.2f, 1.55f, z), new(0.12f, 0.95f, 1));
        }
        b.Plain(0xE9DFCC).Box(new(-width * 0.2f, 1.3f, depth / 2 + 0.17f), new(1.3f, 2.1f, 0.1f), 0.03f);
        b.Plain(door).Box(new(-width * 0.2f, 1.25f, depth / 2 + 0.22f), new(1.05f, 1.9f, 0.1f), 0.03f);
        b.Plain(Snow).Box(new(-width * 0.2f, 0.16f, depth / 2 + 0.75f), new(1.6f, 0.3f, 1), 0.06f);
        // The top lies 1.35 roof heights above the eaves, where the snow cap centred at 1.38 meets
        // it. Change these factors together.
        b.Plain(0x7C8498).Box(new(-width * 0.22f, eaves + roof * 0.75f, -depth * 0.2f), new(0.8f, roof * 1.2f, 0.8f), 0.05f);
        b.Plain(Snow).Box(new(-width * 0.22f, eaves + roof * 1.38f, -depth * 0.2f), new(0.95f, 0.2f, 0.95f), 0.06f);
        return new Prop(
            [b.Build("log house")], new Vector3(width + 0.6f, height + 1.5f, depth + 0.7f), Glow: glow.Build("lit windows"));
    }

    private static void AddWindow(MeshBuilder b, MeshBuilder glow, Vector3 at, Vector3 size)
    {
        // The axis below 0.2 runs through the wall. There the frame shrinks to 0.10 and the panes
        // grow to 0.16, so the panes stand out 0.03 on each face.
        var frame = size + new Vector3(size.X > 0.2f ? 0.24f : -0.02f, 0.24f, size.Z > 0.2f ? 0.24f : -0.02f);
        b.Plain(0xE9DFCC).Box(at, frame, 0.02f);
        // The four panes.
        foreach (var x in (float[])[-0.24f, 0.24f])
        {
            foreach (var y in (float[])[-0.24f, 0.24f])
            {
                // A pane is 0.42 of the window and sits 0.24 off its middle, so it spans 0.03 to
                // 0.45 and leaves a bar between the panes.
                var aside = size.X > 0.2f ? new Vector3(x * size.X, y * size.Y, 0) : new Vector3(0, y * size.Y, x * size.Z);
                var pane = size.X > 0.2f
                    ? new Vector3(size.X * 0.42f, size.Y * 0.42f, size.Z + 0.04f)
                    : new Vector3(size.X + 0.04f, size.Y * 0.42f, size.Z * 0.42f);
                glow.Plain(Light).Box(at + aside, pane, 0.01f);
            }
        }
    }

    private static Mesh BuildFishingHut()
    {
        var b = new MeshBuilder().Vary(0.06f);
        for (var i = 0; i < 5; i++)
            b.Plain(i % 2 == 0 ? 0xC4523A : 0xB04632).Box(new(-0.72f + i * 0.36f, 1.05f, 0), new(0.34f, 2.1f, 1.8f), 0.02f);
        // The roof is tilted about its own middle and then lifted; the other order would swing it
        // around the hut's origin. Home must come before the door, whose coordinates are the hut's
        // own.
        b.Plain(Snow)
            .Placed(Matrix4x4.CreateRotationX(0.16f) * Matrix4x4.CreateTranslation(0, 2.25f, 0))
            .Box(default, new(2.2f, 0.24f, 2.2f), 0.08f);
        b.Home().Plain(0x3A2A20).Box(new(0, 0.9f, 0.92f), new(0.8f, 1.6f, 0.06f), 0.02f);
        b.Plain(0x5F6A78).Cylinder(new(0.6f, 2.2f, -0.5f), new(0.6f, 3, -0.5f), 0.1f, sides: 6);
        return b.Build("fishing hut");
    }
}
