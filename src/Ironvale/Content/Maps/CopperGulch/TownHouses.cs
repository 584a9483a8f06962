/*
 * Builds the houses of the town, five of them from one parameterised method and the church from
 * its own. House stacks the parts from the walls outwards: boards, sloping roof, false front,
 * stepped top, sign, openings and porch, with the positions derived from width, depth and height.
 * Boards makes the plank walls for both kinds and also for the mine's shed. The methods share one
 * builder whose colour and placement carry over, so each tilted part is followed by Home before
 * anything upright is added.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>The wooden houses of the town. All but the church have a high false front and a porch.</summary>
internal static class TownHouses
{
    private const int Wood = 0x8A6142;

    public static readonly Prop Saloon = House(9, 7, 4.2f, 0x3F9C97, 0xF0E3C8, 0xB5583C, steps: 2);
    public static readonly Prop Bank = House(6.5f, 6.5f, 3.8f, 0xE9DCC0, 0xB5583C, 0x9A5B44, steps: 1);
    public static readonly Prop Store = House(7.5f, 6, 3.4f, 0xD9A24E, 0xF3E8CF, 0x7E5A48, steps: 0);
    public static readonly Prop Hotel = House(8, 7, 4.8f, 0xC9694C, 0xF3E8CF, 0x5D7C80, steps: 1);
    public static readonly Prop Office = House(5.5f, 5.5f, 3.2f, 0x8FB3A0, 0xF3E8CF, 0xA66A4A, steps: 0);
    public static readonly Prop Church = new([BuildChurch()], new Vector3(5.5f, 5, 9.5f));

    /// <summary>Builds a house that faces towards positive z, where its porch is.</summary>
    private static Prop House(float width, float depth, float height, int walls, int trim, int roof, int steps)
    {
        var b = new MeshBuilder().Vary(0.05f);
        // The roof slopes down to the back.
        var fall = 0.07f * depth;
        // The boards stop at the low back edge of the roof, so they don't poke through it. The
        // extruded shape after them fills the wedge up to the high front edge.
        Boards(b, walls, new(0, 0, -0.3f), width, depth, height - fall);
        b.Plain(walls).Extrude(
            new(0, 0, -0.3f), width, 0.04f, new(-depth / 2, 1), new(-depth / 2, height - fall), new(depth / 2, height + fall),
            new(depth / 2, 1));
        // The walls rise by twice the fall over the depth, a slope of 0.14, and this angle matches
        // it. Change both together, or the roof lifts off the walls.
        b.Plain(roof).Placed(Matrix4x4.CreateRotationX(-0.14f) * Matrix4x4.CreateTranslation(0, height + 0.1f, -0.4f))
            .Box(default, new(width + 0.5f, 0.22f, depth + 0.5f), 0.05f);
        b.Home();
        // The centre of the false front, which is 0.3 thick, so its face is at front + 0.15. Sign,
        // door and windows are set a little beyond that, each layer further out than the one it
        // lies on.
        var front = depth / 2 - 0.25f;
        b.Plain(walls).Box(new(0, (height + 1.1f) / 2, front), new(width + 0.3f, height + 1.1f, 0.3f), 0.05f);
        b.Plain(trim).Box(new(0, height + 1.1f, front), new(width + 0.6f, 0.28f, 0.5f), 0.06f);
        for (var i = 1; i <= steps; i++)
        {
            // Each step is narrower by 0.27 of the width: the saloon's are 5.22 and 2.79 wide. A
            // third would be only 0.04 of the width, and a fourth would come out negative. Zero
            // steps leave the front flat.
            var stepWidth = width * (0.85f - 0.27f * i);
            b.Plain(walls).Box(new(0, height + 0.8f + i * 0.7f, front), new(stepWidth, 0.9f, 0.3f), 0.05f);
            b.Plain(trim).Box(new(0, height + 1.2f + i * 0.7f, front), new(stepWidth + 0.3f, 0.2f, 0.44f), 0.05f);
        }
        // The sign, the door and two windows.
        b.Plain(trim).Box(new(0, height + 0.35f, front + 0.2f), new(width * 0.62f, 0.75f, 0.12f), 0.04f);
        b.Plain(roof).Box(new(0, height + 0.35f, front + 0.27f), new(width * 0.5f, 0.34f, 0.06f), 0.03f);
        b.Plain(Wood).Box(new(0, 1.15f, front + 0.17f), new(1.3f, 2.1f, 0.1f), 0.03f);
        b.BothSides(side =>
        {
            side.Plain(trim).Box(new(width * 0.31f, 1.55f, front + 0.17f), new(1.3f, 1.4f, 0.1f), 0.03f);
            side.Plain(0x4E6E78).Box(new(width * 0.31f, 1.55f, front + 0.22f), new(0.95f, 1.05f, 0.06f), 0.02f);
            // The side windows.
            side.Plain(trim).Box(new(width / 2 + 0.05f, height * 0.55f, -0.3f), new(0.12f, 1.2f, 1.2f), 0.03f);
            side.Plain(0x4E6E78).Box(new(width / 2 + 0.1f, height * 0.55f, -0.3f), new(0.08f, 0.9f, 0.9f), 0.02f);
        });
        Porch(b, width, front, roof);
        b.Plain(0x7A5C50).Box(new(width * 0.28f, height + 0.8f, -depth * 0.25f), new(0.6f, 1.4f, 0.6f), 0.06f);
        b.Plain(0x4A3B36).Box(new(width * 0.28f, height + 1.55f, -depth * 0.25f), new(0.75f, 0.18f, 0.75f), 0.04f);
        return new Prop([b.Build("house")], new Vector3(width, height + 1, depth + 1.6f));
    }

    private static void Porch(MeshBuilder b, float width, float front, int roof)
    {
        b.Plain(0xB48A5E).Box(new(0, 0.15f, front + 1), new(width + 0.2f, 0.3f, 1.8f), 0.05f);
        // The positive angle makes the roof fall towards the street, against the slope of the
        // house. Its underside is at about 2.4 above the posts, whose tops at 2.5 end inside it.
        b.Plain(roof).Placed(Matrix4x4.CreateRotationX(0.2f) * Matrix4x4.CreateTranslation(0, 2.6f, front + 1.05f))
            .Box(default, new(width + 0.5f, 0.14f, 2), 0.04f);
        b.Home().Plain(0xF0E3C8).BothSides(side =>
        {
            side.Box(new(width / 2 - 0.1f, 1.35f, front + 1.75f), new(0.2f, 2.3f, 0.2f), 0.03f);
            side.Box(new(width * 0.17f, 1.35f, front + 1.75f), new(0.2f, 2.3f, 0.2f), 0.03f);
            // The rail fills the space between the inner and the outer post. Between the inner
            // posts 0.34 of the width stays open for the door: 1.87 in the office, where the door
            // is 1.3 wide.
            side.Box(new(width * 0.33f, 0.85f, front + 1.75f), new(width * 0.33f, 0.12f, 0.12f), 0.02f);
        });
    }

    /// <summary>Adds a box of horizontal boards.</summary>
    public static void Boards(MeshBuilder b, int colour, Vector3 foot, float width, float depth, float height)
    {
        // The foot is the middle of the bottom face, and the box is placed with the builder's
        // current placement, so callers go Home first. The colour stays set afterwards.
        b.Plain(colour).Box(foot + new Vector3(0, height / 2, 0), new(width, height, depth), 0.06f);
        // Strips 0.34 high at steps of 0.62 leave grooves of 0.28 that show the box behind. A
        // height of 2.9 gives strips at 0.45, 1.07, 1.69 and 2.31. The limit keeps the last one
        // below the top.
        for (var y = 0.45f; y < height - 0.2f; y += 0.62f)
            b.Box(foot + new Vector3(0, y, 0), new(width + 0.1f, 0.34f, depth + 0.1f), 0.05f);
    }

    /// <summary>
    /// The gables list their points in opposite orders, so that each faces outwards. The church is
    /// built with its nave on the origin and moved as a finished mesh, because the Home calls on
    /// the way would undo a placement set earlier. The back wall is at z = -3.75 and the tower's
    /// front at 5.35, so the middle is 0.8, and after the move both are 4.55 from the origin.
    /// </summary>
    private static Mesh BuildChurch()
    {
        const int white = 0xF4ECDC, roof = 0x4F7F86;
        var b = new MeshBuilder().Vary(0.04f);
        Boards(b, white, default, 5, 7.5f, 3.4f);
        foreach (var side in (float[])[-1, 1])
        {
            // The tilt and the offset change sign together. The halves meet at x = 0 at a height
            // of about 5.6, which is also the tip of the gables.
            b.Plain(roof).Placed(Matrix4x4.CreateRotationZ(side * -0.72f) * Matrix4x4.CreateTranslation(side * 1.45f, 4.35f, 0))
                .Box(default, new(3.9f, 0.2f, 8.1f), 0.05f);
            b.Home().Plain(0x5E8FA6);
            for (var i = -1; i <= 1; i++)
                b.Box(new(side * 2.56f, 1.9f, i * 2.2f), new(0.14f, 1.5f, 0.8f), 0.04f);
        }
        // The gables, and the tower with its bell and spire.
        foreach (var end in (float[])[-1, 1])
            b.Plain(white).Facet(end < 0
                ? [new(-2.5f, 3.4f, -3.75f), new(0, 5.6f, -3.75f), new(2.5f, 3.4f, -3.75f)]
                : [new(2.5f, 3.4f, 3.75f), new(0, 5.6f, 3.75f), new(-2.5f, 3.4f, 3.75f)]);
        Boards(b, white, new(0, 0, 4.2f), 2.3f, 2.3f, 5.6f);
        b.Plain(roof).Box(new(0, 5.7f, 4.2f), new(2.7f, 0.22f, 2.7f), 0.05f);
        b.Plain(white).BothSides(side => side.Box(new(0.8f, 6.4f, 5), new(0.24f, 1.3f, 0.24f), 0.03f)
            .Box(new(0.8f, 6.4f, 3.4f), new(0.24f, 1.3f, 0.24f), 0.03f));
        // The axis points down from y = 6.8, so the distances count downwards and the wide mouth
        // of the bell ends up at the bottom.
        b.Plain(0xD9A441)
            .Turned(new(0, 6.8f, 4.2f), new(0, 0, 4.2f), 8, new(0, 0.16f), new(0.2f, 0.32f), new(0.6f, 0.5f), new(0.62f, 0.3f));
        b.Plain(roof).Block(new(0, 7, 4.2f), new(2.5f, 2.5f), new(0.1f, 0.1f), 2.6f, 0.03f);
        b.Plain(0xD9A441).Box(new(0, 10, 4.2f), new(0.12f, 1, 0.12f), 0.02f)
            .Box(new(0, 10.15f, 4.2f), new(0.6f, 0.12f, 0.12f), 0.02f);
        b.Plain(0x8A6142).Box(new(0, 1.2f, 5.4f), new(1.1f, 2.2f, 0.12f), 0.04f);
        // Moves the church so that its origin is halfway between the front of the tower and the back wall.
        return new MeshBuilder().At(new(0, 0, -0.8f)).Add(b.Build("church")).Build("church");
    }
}
