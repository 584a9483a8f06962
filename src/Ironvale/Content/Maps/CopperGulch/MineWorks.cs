/*
 * Models the mine's buildings and machines in code: each readonly field is filled once, when the
 * class is initialised, and then holds the finished mesh or prop. The builder carries a colour and
 * a placement from call to call, so Plain has to come before the shapes it colours, and a
 * placement set by Placed or At lasts until Home. BothSides takes shapes at positive x and adds
 * their mirror images. Single models end in Build, while methods that make variants hand the
 * builder back to Prop.Variants. Props stand on the ground at y = 0.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.CopperGulch;

/// <summary>The buildings and machines of the mine, and the machines of the town.</summary>
internal static class MineWorks
{
    /// <summary>
    /// Being constants, these have their values before the field initialisers below run. Those run
    /// from top to bottom, so a readonly field that a builder method reads would have to stand
    /// above the props.
    /// </summary>
    private const int Timber = 0x7B5536;
    private const int Rust = 0xA85A3A;
    private const int Iron = 0x5F6468;
    private const int Ore = 0x4FA39A;

    /// <summary>
    /// The width of 3.6 is twice the 1.6 of the leg feet plus the leg radius of 0.2. The long legs
    /// reach back to z = -5.2 and aren't counted.
    /// </summary>
    public static readonly Prop Headframe = new([BuildHeadframe()], new Vector3(3.6f, 6, 3.6f));

    /// <summary>The wheel on top of the headframe.</summary>
    public static readonly Mesh Wheel = BuildWheel();

    public static readonly Prop Shed = new([BuildShed()], new Vector3(6.4f, 4, 5));

    public static readonly Prop WaterTower = new([BuildWaterTower()], new Vector3(3.4f, 6, 3.4f));

    public static readonly Prop Pump = new([BuildPump()], new Vector3(2, 6, 2));

    public static readonly Mesh Sails = BuildSails();

    public static readonly Prop Cart = new(Prop.Variants(2, BuildCart), new Vector3(1.7f, 1.6f, 2.4f));

    public static readonly Prop OreHeap = new(Prop.Variants(3, BuildHeap), new Vector3(4.2f, 2.2f, 4.2f), IsRound: true);

    /// <summary>
    /// The depth of 5.4 goes with the tracks, which are 5 long. The shovel reaches out to z = 5.8.
    /// </summary>
    public static readonly Prop Excavator = new([BuildExcavator()], new Vector3(4.4f, 4, 5.4f));

    public static readonly Mesh Track = Bridge.Rails(new MeshBuilder().Vary(0.06f), 4.4f).Build("track");

    private static Mesh BuildHeadframe()
    {
        var b = new MeshBuilder().Vary(0.06f).Plain(Timber);
        b.BothSides(side =>
        {
            side.Cylinder(new(1.6f, 0, -1.6f), new(0.7f, 7.4f, -0.6f), 0.2f, sides: 6)
                .Cylinder(new(1.6f, 0, 1.6f), new(0.7f, 7.4f, 0.6f), 0.2f, sides: 6);
            for (var i = 0; i < 3; i++)
            {
                // The legs lean in by about 0.3 for each storey of 2.4, so the crossed braces
                // start at 1.6, 1.3 and 1.0 and end at 1.3, 1.0 and 0.7. Legs with another slope
                // need another step here and in the beams below.
                var low = 1.6f - i * 0.3f;
                var high = 1.3f - i * 0.3f;
                side.Cylinder(new(low, i * 2.4f + 0.1f, -low), new(high, i * 2.4f + 2.4f, high), 0.1f, sides: 5)
                    .Cylinder(new(low, i * 2.4f + 0.1f, low), new(high, i * 2.4f + 2.4f, -high), 0.1f, sides: 5);
            }
            // The long legs that hold the headframe against the pull of the winch.
            side.Cylinder(new(1.5f, 0, -5.2f), new(0.7f, 7.2f, -0.6f), 0.22f, sides: 6);
        });
        for (var i = 1; i <= 3; i++)
        {
            // Half the distance between the legs at this height: 1.3, 1.0 and 0.7. The extra 0.3
            // in the length lets each beam stick out 0.15 past the legs.
            var half = 1.6f - i * 0.3f;
            b.Box(new(0, i * 2.4f, half), new(half * 2 + 0.3f, 0.2f, 0.2f), 0.04f)
                .Box(new(0, i * 2.4f, -half), new(half * 2 + 0.3f, 0.2f, 0.2f), 0.04f);
        }
        b.Plain(0x9B7148).Box(new(0, 7.5f, 0), new(2.4f, 0.24f, 2.2f), 0.05f);
        // The rotation comes first in the product, so the roof tilts about its own centre and is
        // then lifted. The other way round it would swing about the ground.
        b.Plain(Rust).Placed(Matrix4x4.CreateRotationX(0.25f) * Matrix4x4.CreateTranslation(0, 9.9f, 0))
            .Box(default, new(2.6f, 0.14f, 2.8f), 0.04f);
        // Without Home the posts would be tilted and lifted along with the roof. They run from y =
        // 7.5, the platform, to 9.9, the middle of the roof.
        b.Home().Plain(Timber).BothSides(side => side.Box(new(1, 8.7f, 0), new(0.22f, 2.4f, 0.3f), 0.04f));
        return b.Plain(0x2F2A28).Box(new(0, 0.3f, 0), new(2.6f, 0.6f, 2.6f), 0.08f).Build("headframe");
    }

    /// <summary>
    /// The wheel is a mesh of its own, centred on the origin with its axle along z, so a turn about
    /// z spins it in place. Whoever draws it has to move it up to the headframe.
    /// </summary>
    private static Mesh BuildWheel()
    {
        var b = new MeshBuilder().Vary(0.04f).Plain(Iron);
        const int pieces = 14;
        for (var i = 0; i < pieces; i++)
        {
            // The float 360 keeps the division from being cut to whole degrees: a step is about
            // 25.7. At radius 1 a step covers 0.45 of the rim, so pieces 0.5 wide overlap and
            // leave no gaps. Even pieces also get a spoke, which makes seven.
            var angle = i * 360f / pieces;
            b.At(default, Rotations.FromEuler(0, 0, angle)).Box(new(0, 1, 0), new(0.5f, 0.18f, 0.22f), 0.04f);
            if (i % 2 == 0)
                b.Box(new(0, 0.5f, 0), new(0.1f, 1, 0.1f), 0.02f);
        }
        return b.Home().Plain(Rust).Cylinder(new(0, 0, -0.2f), new(0, 0, 0.2f), 0.2f, sides: 8, bevel: 0.03f).Build("wheel");
    }

    private static Mesh BuildShed()
    {
        var b = new MeshBuilder().Vary(0.06f);
        TownHouses.Boards(b, 0xA88058, default, 5.8f, 4.4f, 2.9f);
        // The ridge runs along x and the halves mirror in z, which BothSides can't do, so the side
        // is a factor here. It flips both the tilt and the offset, and each half passes the middle
        // by about 0.12, which closes the ridge.
        foreach (var side in (float[])[-1, 1])
        {
            // Corrugated iron, partly rusty.
            for (var i = 0; i < 6; i++)
                b.Plain(i % 3 == 1 ? Rust : 0x8C8F8E).Placed(
                    Matrix4x4.CreateRotationX(side * 0.42f)
                        * Matrix4x4.CreateTranslation(
                            -2.6f + i * 1.04f, 3.45f, side * 1.25f)).Box(default, new(1, 0.14f, 3), 0.04f);
            b.Home();
        }
        // The boards of the wall reach z = 2.25, so the door begins just where they end and isn't
        // hidden by them.
        b.Plain(0x4A3B30).Box(new(0.6f, 1.1f, 2.3f), new(2, 2.1f, 0.1f), 0.03f);
        b.Plain(Iron).Cylinder(new(-2, 3, -1), new(-2, 5, -1), 0.22f, sides: 8)
            .Cylinder(new(-2, 5, -1), new(-2, 5.2f, -1), 0.34f, sides: 8);
        return b.Build("shed");
    }

    private static Mesh BuildWaterTower()
    {
        var b = new MeshBuilder().Vary(0.05f).Plain(Timber);
        b.BothSides(side => side.Cylinder(new(1.4f, 0, -1.4f), new(1, 3.6f, -1), 0.17f, sides: 6)
            .Cylinder(new(1.4f, 0, 1.4f), new(1, 3.6f, 1), 0.17f, sides: 6)
            .Cylinder(new(1.35f, 0.4f, -1.35f), new(1.05f, 3.2f, 1.05f), 0.08f, sides: 5)
            .Cylinder(new(1.35f, 0.4f, 1.35f), new(1.05f, 3.2f, -1.05f), 0.08f, sides: 5));
        // The top of this platform, y = 3.8, is also the lower end of the tank's boards, which are
        // centred at 4.9 and 2.2 high.
        b.Plain(0x9B7148).Cylinder(new(0, 3.55f, 0), new(0, 3.8f, 0), 1.85f, sides: 12, bevel: 0.05f);
        for (var i = 0; i < 12; i++)
        {
            // The boards of the water tank.
            var (sine, cosine) = MathF.SinCos((i + 0.5f) * MathF.Tau / 12);
            // Atan2 gives back the angle of the board, so its flat side faces outwards. Twelve
            // boards at radius 1.5 need about 0.80 each, and 0.82 lets them overlap slightly.
            b.Plain(0xB98D5E).Placed(
                Matrix4x4.CreateRotationY(MathF.Atan2(sine, cosine))
                    * Matrix4x4.CreateTranslation(sine * 1.5f, 4.9f, cosine * 1.5f)).Box(default, new(0.82f, 2.2f, 0.2f), 0.04f);
        }
        b.Home().Plain(Iron).Cylinder(new(0, 4.2f, 0), new(0, 4.32f, 0), 1.64f, sides: 12)
            .Cylinder(new(0, 5.4f, 0), new(0, 5.52f, 0), 1.64f, sides: 12);
        // The roof starts at 5.95, just below the upper end of the boards at 6.0, so no gap shows.
        return b.Plain(Rust).Cylinder(new(0, 5.95f, 0), new(0, 7, 0), 1.95f, 0.08f, 12, 0.02f)
            .Plain(Iron).Cylinder(new(1.2f, 3.9f, 0), new(2.5f, 3, 0), 0.14f, sides: 6)
            .Build("water tower");
    }

    private static Mesh BuildPump()
    {
        var b = new MeshBuilder().Vary(0.05f).Plain(0xC9C2B4);
        b.BothSides(side => side.Cylinder(new(0.9f, 0, -0.9f), new(0.15f, 6, -0.15f), 0.09f, sides: 5)
            .Cylinder(new(0.9f, 0, 0.9f), new(0.15f, 6, 0.15f), 0.09f, sides: 5));
        for (var i = 1; i < 4; i++)
        {
            // Follows the lean of the legs, which come in by 0.75 over a height of 6, or about
            // 0.19 for each 1.5. The frames get 0.71, 0.52 and 0.33.
            var half = 0.9f - i * 0.19f;
            b.Box(new(0, i * 1.5f, half), new(half * 2, 0.09f, 0.09f), 0.01f)
                .Box(new(0, i * 1.5f, -half), new(half * 2, 0.09f, 0.09f), 0.01f)
                .Box(new(half, i * 1.5f, 0), new(0.09f, 0.09f, half * 2), 0.01f)
                .Box(new(-half, i * 1.5f, 0), new(0.09f, 0.09f, half * 2), 0.01f);
        }
        b.Plain(Iron).Cylinder(new(0, 6.1f, -0.5f), new(0, 6.1f, 0.6f), 0.16f, sides: 8);
        // The vane that turns the pump's sails into the wind, and the trough below.
        b.Plain(Rust).Box(new(0, 6.1f, -1.4f), new(0.06f, 0.8f, 1.1f), 0.02f)
            .Box(new(0, 6.1f, -0.7f), new(0.08f, 0.08f, 1), 0.01f);
        b.Plain(0x8F6B47).Box(new(1.7f, 0.3f, 0), new(1, 0.6f, 2.2f), 0.08f)
            .Plain(0x6FBFB2).Box(new(1.7f, 0.55f, 0), new(0.75f, 0.14f, 1.9f), 0.02f);
        return b.Build("pump");
    }

    /// <summary>
    /// Like the wheel, the sails are centred on the origin and turn about z. The pump's axle lies
    /// at y = 6.1. Twelve is even, so the two colours also alternate where the circle closes, and
    /// the odd sails sit 0.02 further forward to keep overlapping faces out of one plane, where
    /// they would flicker.
    /// </summary>
    private static Mesh BuildSails()
    {
        var b = new MeshBuilder().Vary(0.05f);
        for (var i = 0; i < 12; i++)
            b.At(default, Rotations.FromEuler(0, 0, i * 30)).Plain(i % 2 == 0 ? 0xE9DFCB : 0xC9694C)
                .Box(new(0, 1, 0.02f * (i % 2)), new(0.42f, 1.2f, 0.06f), 0.02f, 1.5f);
        return b.Home().Plain(Iron).Cylinder(new(0, 0, -0.1f), new(0, 0, 0.15f), 0.22f, sides: 8).Build("sails");
    }

    private static MeshBuilder BuildCart(MeshBuilder b, int index)
    {
        b.Plain(Rust).Block(new(0, 0.5f, 0), new(1.3f, 1.8f), new(1.7f, 2.3f), 0.95f, 0.06f);
        b.Plain(Iron).BothSides(side =>
        {
            foreach (var z in (float[])[-0.6f, 0.6f])
                side.Cylinder(new(0.68f, 0.42f, z), new(0.84f, 0.42f, z), 0.3f, sides: 9, bevel: 0.04f);
        });
        // Three rows across, with z growing by 0.22 for each rock: rock 5 lies at x = 0.5, z =
        // 0.4. The colour uses the same remainder as the row, so the brown rocks all lie at x =
        // -0.5.
        for (var i = 0; i < 7; i++)
            b.Plain(i % 3 == 0 ? 0x8A6A55 : Ore).Rock(new(-0.5f + i % 3 * 0.5f, 1.4f, -0.7f + i * 0.22f), 0.34f);
        // The first variant is the bare cart, and the other adds two rocks on the ground beside
        // it.
        return index == 0 ? b : b.Plain(0x8A6A55).Rock(new(1.2f, 0, 1.1f), 0.3f)
            .Plain(Ore).Rock(new(1, 0, 1.5f), 0.2f);
    }

    private static MeshBuilder BuildHeap(MeshBuilder b, int index)
    {
        b.Plain(0xA06A4C).Cylinder(new(0, -0.3f, 0), new(0.2f, 2.1f + 0.2f * index, 0), 2.5f, 0.25f, 11, 0.1f);
        // A fixed seed for each variant gives the same heap on every run. The draws come in the
        // order angle, height, size, so adding or moving one changes the rocks after it.
        var random = new RandomSource(index + 1);
        for (var i = 0; i < 16; i++)
        {
            var angle = random.Between(0, MathF.Tau);
            // Zero is the foot of the heap and one its top. The radius shrinks as the height
            // grows, which keeps rocks near the slope: 0.5 gives radius 1.2 and height 0.95.
            var up = random.Fraction();
            var (sine, cosine) = MathF.SinCos(angle);
            b.Plain(i % 3 == 0 ? Ore : i % 3 == 1 ? 0xB97B57 : 0x8A5A42)
                .Rock(new Vector3(sine * 2.4f * (1 - up), up * 1.9f, cosine * 2.4f * (1 - up)), random.Between(0.16f, 0.42f));
        }
        return b;
    }

    private static Mesh BuildExcavator()
    {
        var b = new MeshBuilder().Vary(0.05f);
        // The outline points are pairs of z and y, extruded along x to the width of a track.
        b.Plain(0x3F3B38).BothSides(side => side.Extrude(
            new(1.5f, 0, 0), 0.9f, 0.08f, new(-2, 0), new(-2.5f, 0.45f), new(-2.1f, 0.95f), new(2.1f, 0.95f),
            new(2.5f, 0.45f), new(2, 0)));
        b.Plain(0xD9A13C).Box(new(0, 1.9f, -0.5f), new(3.2f, 1.7f, 3.6f), 0.14f)
            .Plain(0xB5583C).Box(new(0, 2.85f, -0.5f), new(3.5f, 0.2f, 3.9f), 0.06f);
        b.Plain(0x4E6E78).Box(new(-1, 2, 1.33f), new(0.9f, 0.9f, 0.1f), 0.03f)
            .Box(new(1, 2, 1.33f), new(0.9f, 0.9f, 0.1f), 0.03f);
        b.Plain(Iron).Cylinder(new(0.9f, 2.8f, -1.4f), new(0.9f, 4.3f, -1.4f), 0.26f, 0.32f, 8);
        // The arm and the shovel.
        b.Plain(0xB5583C).BothSides(side => side.Cylinder(new(0.3f, 1.5f, 1.2f), new(0.3f, 5, 4.2f), 0.13f, sides: 6));
        // The stick passes between the two arms at x = 0.3 and -0.3. The radii 0.16 and 0.13 add
        // up to 0.29, so thicker parts would cut into each other.
        b.Plain(Timber).Cylinder(new(0, 3.4f, 1.6f), new(0, 1.5f, 5), 0.16f, sides: 6);
        return b.Plain(Iron).Box(new(0, 1.1f, 5.3f), new(1.5f, 1.1f, 1), 0.08f, 0.85f).Build("excavator");
    }
}
