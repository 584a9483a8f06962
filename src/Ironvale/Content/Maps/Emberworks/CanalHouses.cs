/*
 * Builds the meshes of the town's houses and of its hall once, when the class is first used, and
 * offers them as shared props. House and BuildHall each fill two builders side by side: b takes
 * walls, frames and dark panes, while glow takes what shines and becomes a mesh of its own.
 * AddWindow writes to both and decides by a number whether a pane is lit. EmberScenery sets the
 * houses in rows and along the northern edge, and the hall among them.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Emberworks;

/// <summary>
/// Narrow town houses with stepped gables, built wall to wall. Each has its door on the side of positive z, and a third of
/// the windows is lit, so that they don't outshine the tanks.
/// </summary>
internal static class CanalHouses
{
    private const int Trim = 0xB9A8A0;

    // Roofs of slate, tile and copper, so that a street has different colours.
    private static readonly int[] Roofs = [0x44406A, 0x4A5C84, 0x66465A, 0x446474, 0x524C74, 0x74504E];

    /// <summary>
    /// Must stay below Roofs, because static fields are set from top to bottom and House reads
    /// Roofs while this list is made. The last number of each house is its seed, which also picks
    /// the roof as seed % 6: seeds 1 to 5 take roofs 1 to 5, and seed 6 takes roof 0.
    /// </summary>
    public static readonly Prop[] All =
    [
        House(5, 7.5f, 3, 0x8A4A3E, 1), House(5.6f, 7, 3, 0x3F5578, 2), House(5, 7.5f, 2, 0xA57A4A, 3),
        House(5.4f, 8, 3, 0x6E2F3A, 4),
        House(5, 7, 3, 0x56687A, 5), House(6, 7.5f, 2, 0x95573F, 6),
    ];

    /// <summary>The town hall, with a large clock.</summary>
    public static readonly Prop Hall = BuildHall();

    private static Prop House(float width, float depth, int floors, int walls, int seed)
    {
        var b = new MeshBuilder().Vary(0.04f);
        var glow = new MeshBuilder().Vary(0);
        // Each window takes one number in the order of the loops below, so adding a window changes
        // which of the later ones are lit.
        var random = new RandomSource(seed);
        // The top of the walls: three floors give 0.4 + 6.3 = 6.7. The windows use the same 2.1
        // for a floor, so both must change together.
        var height = 0.4f + floors * 2.1f;
        var front = depth / 2;
        b.Plain(0x55556A).Box(new(0, 0.2f, 0), new(width + 0.1f, 0.6f, depth + 0.1f), 0.04f);
        b.Plain(walls).Box(new(0, height / 2, 0), new(width, height, depth), 0.04f);
        const float roof = 2.6f;
        b.Gable(new(0, height, -0.2f), new(width, depth - 0.5f), roof, Roofs[seed % Roofs.Length], walls);
        // The front and the back, each with a stepped gable and windows.
        foreach (var end in (float[])[-1, 1])
        {
            // Each step is 0.78 higher than the last and its block is 0.8 high, so the blocks
            // overlap by 0.02 and leave no slit. A width of 5 gives steps of 5, 3.8, 2.6 and 1.4.
            for (var step = 0; step < 4; step++)
            {
                var wide = width * (1 - step * 0.24f);
                var y = height + step * 0.78f;
                b.Plain(walls).Box(new(0, y + 0.35f, end * (front - 0.15f)), new(wide, 0.8f, 0.4f), 0.03f);
                b.Plain(Trim).BothSides(side =>
                    side.Box(new(wide / 2 - 0.22f, y + 0.8f, end * (front - 0.15f)), new(0.56f, 0.14f, 0.52f), 0.03f));
            }
            b.Plain(Trim).Box(new(0, height + 3.2f, end * (front - 0.15f)), new(0.8f, 0.16f, 0.52f), 0.03f);
            for (var floor = 0; floor < floors; floor++)
            {
                for (var column = -1; column <= 1; column++)
                {
                    // On the front, the door takes the place of this window.
                    if (floor == 0 && column == 0 && end > 0)
                        continue;
                    AddWindow(
                        b, glow, new(column * width * 0.3f, 1.55f + floor * 2.1f, end * (front + 0.02f)), alongX: true,
                        random.Fraction());
                }
            }
            // The gable's wall stands 0.05 in front of the house's, so this window has to lie
            // farther out than the others.
            AddWindow(b, glow, new(0, height + 0.95f, end * (front + 0.08f)), alongX: true, random.Fraction());
        }
        for (var floor = 0; floor < floors; floor++)
        {
            foreach (var z in (float[])[-depth * 0.26f, depth * 0.22f])
            {
                foreach (var side in (float[])[-1, 1])
                    AddWindow(
                        b, glow, new(side * (width / 2 + 0.02f), 1.55f + floor * 2.1f, z), alongX: false, random.Fraction());
            }
        }
        b.Plain(Trim)
            .Box(new(0, 1.25f, front + 0.04f), new(1.2f, 2.2f, 0.1f), 0.03f)
            .Plain(0x3C2C33)
            .Box(new(0, 1.2f, front + 0.08f), new(0.9f, 1.95f, 0.1f), 0.02f);
        b.Plain(0x7A3B33).Box(new(width * 0.25f, height + roof, -depth * 0.15f), new(0.7f, 1.9f, 0.7f), 0.04f);
        return new Prop([b.Build("canal house")], new Vector3(width, height + 1, depth), Glow: glow.Build("windows at dusk"));
    }

    private static void AddWindow(MeshBuilder b, MeshBuilder glow, Vector3 at, bool alongX, float chance)
    {
        var size = alongX ? new Vector3(0.72f, 1.05f, 0.08f) : new Vector3(0.08f, 1.05f, 0.72f);
        // The frame is 0.2 larger than the pane but 0.02 thinner, so the pane covers its middle
        // and leaves a border of 0.1.
        b.Plain(Trim).Box(at, size + (alongX ? new Vector3(0.2f, 0.2f, -0.02f) : new Vector3(-0.02f, 0.2f, 0.2f)), 0.01f);
        // BuildHall passes fixed numbers instead of random ones: 0.5 and 0.6 give dark panes, 0.7
        // a lit one.
        if (chance < 0.67f)
        {
            b.Plain(0x2C3350).Box(at, size, 0.01f);
            return;
        }
        glow.Plain(chance < 0.83f ? 0xE08C2C : 0xD9A03E).Box(at, size, 0);
        // The window's bars.
        b.Plain(Trim)
            .Box(at, new(alongX ? 0.06f : 0.12f, 1.05f, alongX ? 0.12f : 0.06f), 0)
            .Box(at + new Vector3(0, 0.1f, 0), new(alongX ? 0.72f : 0.12f, 0.06f, alongX ? 0.12f : 0.72f), 0);
    }

    private static Prop BuildHall()
    {
        var b = new MeshBuilder().Vary(0.04f);
        var glow = new MeshBuilder().Vary(0);
        b.Plain(0x55556A).Box(new(0, 0.3f, 0), new(11.4f, 0.8f, 8.4f), 0.06f);
        b.Plain(0x8A4A3E).Box(new(0, 3, 0), new(11, 5.4f, 8), 0.05f);
        b.Plain(Trim).Box(new(0, 5.7f, 0), new(11.4f, 0.3f, 8.4f), 0.05f);
        // Made 8 wide and 11 deep, then turned by a quarter to fit the body, which is 11 along x.
        b.Placed(Matrix4x4.CreateRotationY(MathF.PI / 2)).Gable(new(0, 5.8f, 0), new(8, 11), 2.8f, 0x35506A, 0x8A4A3E);
        b.Home().Plain(0x95573F).Box(new(0, 5.5f, 3), new(3.2f, 11, 3.2f), 0.05f);
        b.Plain(Trim).Box(new(0, 9, 3), new(3.5f, 0.3f, 3.5f), 0.05f).Box(new(0, 11, 3), new(3.6f, 0.3f, 3.6f), 0.05f);
        b.Plain(0x35506A).Turned(new(0, 11.1f, 3), new(0, 20, 3), 4, new(0, 2.3f), new(1.2f, 1.3f), new(4.2f, 0.05f));
        for (var i = -2; i <= 2; i++)
        {
            if (i != 0)
                AddWindow(b, glow, new(i * 2.1f, 2.4f, 4.02f), alongX: true, 0.5f);
            // The tower's front is at z = 4.6 and the body's at 4, so the middle window moves out
            // with the tower.
            AddWindow(b, glow, new(i * 2.1f, 4.4f, i == 0 ? 4.62f : 4.02f), alongX: true, 0.7f);
            AddWindow(b, glow, new(-5.52f, 3.2f, i * 1.5f), alongX: false, 0.6f);
            AddWindow(b, glow, new(5.52f, 3.2f, i * 1.5f), alongX: false, 0.6f);
        }
        foreach (var (x, z, turn) in (ReadOnlySpan<(float, float, float)>)[(0, 4.62f, 0), (-1.62f, 3, 90), (1.62f, 3, 90)])
        {
            // Turning comes before moving, so that each clock turns about its own centre. The
            // hands are deeper than the disc, 0.16 against 0.1, and so stand out on both of its
            // sides.
            var turned = Matrix4x4.CreateRotationY(turn * Rotations.ToRadians) * Matrix4x4.CreateTranslation(x, 10, z);
            glow.Placed(turned).Plain(0xE6C98A).Cylinder(new(0, 0, -0.05f), new(0, 0, 0.05f), 0.95f, sides: 14);
            b.Placed(turned)
                .Plain(0x2B2B33)
                .Box(new(0, 0.3f, 0), new(0.1f, 0.65f, 0.16f), 0)
                .Box(new(0.2f, 0, 0), new(0.45f, 0.1f, 0.16f), 0);
        }
        b.Home().Plain(0x3C2C33).Box(new(0, 1.6f, 4.64f), new(1.6f, 2.5f, 0.14f), 0.03f);
        return new Prop([b.Build("town hall")], new Vector3(11.4f, 6, 9), Glow: glow.Home().Build("lit hall"));
    }
}
