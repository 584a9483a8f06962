/*
 * Builds the scenery from simple solids and sets it on the land. Build makes the house, the
 * crates, the sandbags and the bales, and calls BuildFence and BuildPoles for the rest. Meshes are
 * built around their own origin at ground level, and Place then turns them about the upright axis
 * and puts them at a point of the height field. Repeated things such as bags, bales, posts and
 * poles share one mesh.
 */
namespace Ironvale.Gallery.Exhibits.Diorama;

/// <summary>Man-made scenery: a house that was hit, sandbags, fences, crates.</summary>
internal static class Props
{
    public static void Build(HeightField land)
    {
        Place("House", land.On(8.6f, 5.2f), 20, BuildHouse());
        Place("Crate", land.On(6.4f, 3.1f), 12, BuildCrate());
        Place("Crate", land.On(7.2f, 2.6f), 50, BuildCrate());
        var bag = new MeshBuilder().Plain(0xCBB98F).Box(default, new(0.8f, 0.28f, 0.42f), 0.11f).Build("sandbag");
        // Rows of 9, 8 and 7 bags. A row starts half a step further along than the one below, so
        // its bags lie over the joints.
        for (var row = 0; row < 3; row++)
        {
            for (var i = 0; i < 9 - row; i++)
            {
                var angle = -0.95f + (i + row * 0.5f) * 0.22f;
                // An arc of an ellipse around (-6.5, 5.2). The minus sign makes it bulge towards
                // smaller z, the side of the road: angle 0 gives (-6.5, 1.6).
                var at = new Vector2(-6.5f + 4.2f * MathF.Sin(angle), 5.2f - 3.6f * MathF.Cos(angle));
                // Rows rise by 0.25 although a bag is 0.28 high, so they sink into each other a
                // little. The remainder skews the bags by 0 to 6 degrees, (0, 2, 4, 6, 1 and so
                // on), the same in each run.
                Place(
                    "Sandbag",
                    land.On(at.X, at.Y) + new Vector3(0, 0.13f + row * 0.25f, 0),
                    angle * Rotations.ToDegrees + i * 37 % 7,
                    bag);
            }
        }
        BuildFence(land);
        BuildPoles(land);
        var bale = new MeshBuilder().Plain(0xD9B65C)
            .Cylinder(new(-0.5f, 0.42f, 0), new(0.5f, 0.42f, 0), 0.44f, sides: 12, bevel: 0.06f)
            .Build("bale");
        foreach (var (x, z, turn) in ((float, float, float)[])[(-12.6f, 7.2f, 20), (-11.2f, 8.4f, 70), (-13.4f, 9, 130)])
            Place("Bale", land.On(x, z), turn, bale);
    }

    /// <summary>
    /// Turns about the upright axis only, so things stand straight on a slope too.
    /// </summary>
    private static void Place(string name, Vector3 at, float turn, Mesh mesh)
    {
        var placed = new SceneObject(name) { LocalPosition = at, LocalRotation = Rotations.FromEuler(0, turn, 0) };
        placed.Add(new MeshRenderer { Mesh = mesh });
    }

    private static Mesh BuildHouse()
    {
        var b = new MeshBuilder();
        const int wall = 0xE0D0B2, plinth = 0x9A8F84, tile = 0xC05F45, beam = 0x6E4E36;
        // Half of the plinth is below the ground and its top is at 0.25. The walls start at about
        // 0.2, inside it, so no gap shows.
        b.Plain(plinth).Box(new(0, 0, 0), new(4.4f, 0.5f, 3.4f), 0.05f);
        // The left gable is whole. The long walls are broken towards the right, and the right gable is a ruin.
        b.Plain(wall).Extrude(
            new(-1.95f, 0, 0), 0.3f, 0.03f, new(-1.5f, 0.2f), new(-1.5f, 1.9f), new(0, 3.1f), new(1.5f, 1.9f), new(1.5f, 0.2f));
        // The wall at z = 1.4 steps down to the right in three pieces: 1.9 high here, then a
        // slanting piece of 1.5 to 1.35, then 0.925.
        b.Box(new(-0.9f, 1.05f, 1.4f), new(1.9f, 1.7f, 0.28f), 0.03f);
        b.Extrude(new(0.45f, 0, 1.4f), 0.8f, 0.03f, new(-0.14f, 0.2f), new(-0.14f, 1.5f), new(0.14f, 1.35f), new(0.14f, 0.2f));
        b.Box(new(1.4f, 0.55f, 1.4f), new(1.2f, 0.75f, 0.28f), 0.05f);
        // The wall at z = -1.4 has two pieces, 1.7 and 0.8 high, with an opening between x = -0.55
        // and 0.2.
        b.Box(new(-1.2f, 0.95f, -1.4f), new(1.3f, 1.5f, 0.28f), 0.03f);
        b.Box(new(0.9f, 0.5f, -1.4f), new(1.4f, 0.6f, 0.28f), 0.05f);
        b.Extrude(
            new(1.95f, 0, 0), 0.3f, 0.03f, new(-1.5f, 0.2f), new(-1.5f, 0.8f), new(-0.7f, 1.1f), new(-0.2f, 0.6f),
            new(0.5f, 1.5f), new(1.5f, 1.1f), new(1.5f, 0.2f));
        // What is left of the roof, with bare rafters towards the hole.
        for (var side = -1; side <= 1; side += 2)
        {
            // Moves the builder to the middle of one roof slope. The gable rises 1.2 over 1.5,
            // which is about 38.7 degrees, so the 38.5 here lays the roof along it; a new gable
            // height needs a new angle.
            b.At(new(-1.15f, 2.5f, side * 0.82f), Rotations.FromEuler(side * 38.5f, 0, 0));
            // Five rows of tiles lie 0.42 apart and are 0.44 deep, so they overlap. Each second
            // row is 0.16 shorter, which frays the edge.
            b.Plain(tile);
            for (var row = 0; row < 5; row++)
                b.Box(
                    new(side * 0.06f, 0.02f * row * side * 0 + 0.03f, -0.84f + row * 0.42f),
                    new(1.9f - row % 2 * 0.16f, 0.1f, 0.44f),
                    0.025f);
            // In the moved frame, x 1.2 and 1.75 are 0.05 and 0.6 of the house, to the right of
            // the tiles, so the rafters lie bare. The second is shorter, as if broken.
            b.Plain(beam).Box(new(1.2f, -0.05f, 0), new(0.12f, 0.12f, 2.1f), 0.02f)
                .Box(new(1.75f, -0.05f, side * 0.4f), new(0.12f, 0.12f, 1.3f), 0.02f);
        }
        // Home ends the frame of the roof slope. Without it, the ridge beam would be built tilted
        // and off to one side.
        b.Home().Plain(beam).Box(new(-0.5f, 3.02f, 0), new(3.1f, 0.14f, 0.14f), 0.02f);
        // The panel's front stands 0.04 out of the wall behind it, so the two faces do not
        // coincide and flicker.
        b.Plain(0x4A3B30).Box(new(-1.2f, 0.85f, -1.55f), new(0.55f, 1.1f, 0.06f), 0.02f);
        b.Plain(wall).Vary(0.1f).At(new(0.9f, 0.3f, 0.1f), 25).Box(default, new(0.6f, 0.4f, 0.4f), 0.06f);
        b.At(new(1.3f, 0.25f, -0.6f), 70).Box(default, new(0.4f, 0.3f, 0.35f), 0.06f)
            .At(new(2.7f, 0.1f, 0.3f), 40).Box(default, new(0.5f, 0.3f, 0.4f), 0.07f);
        return b.Home().Build("house");
    }

    private static Mesh BuildCrate()
    {
        var b = new MeshBuilder().Plain(0x8F6B43).Box(new(0, 0.35f, 0), new(0.66f, 0.66f, 0.66f), 0.02f).Plain(0x74532F);
        // The corner posts reach 0.36 from the middle and the box 0.33, so they stand out by 0.03.
        foreach (var (x, z) in ((int, int)[])[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            b.Box(new(x * 0.31f, 0.35f, z * 0.31f), new(0.1f, 0.72f, 0.1f), 0.015f);
        return b.Box(new(0, 0.68f, 0), new(0.72f, 0.05f, 0.1f), 0.01f).Build("crate");
    }

    // Telegraph poles along the road, with sagging wires.
    private static void BuildPoles(HeightField land)
    {
        // The foot goes 0.2 into the ground, which hides gaps on uneven land. The insulators end
        // at height 2.82 and 0.4 to each side; the wires start from the same numbers, so change
        // them together.
        var pole = new MeshBuilder().Plain(0x7B5C41).Cylinder(new(0, -0.2f, 0), new(0, 2.9f, 0), 0.07f, 0.05f, 6)
            .Box(new(0, 2.65f, 0), new(0.07f, 0.08f, 1), 0.015f)
            .Plain(0xE8E4DA)
            .BothSides(b => b.At(default, 90).Cylinder(new(0.4f, 2.7f, 0), new(0.4f, 2.82f, 0), 0.035f, sides: 5))
            .Home().Build("pole");
        const float distance = 6.6f;
        // Gives three poles, at x = -15.6, -9 and -2.4.
        for (var x = -15.6f; x < -1; x += distance)
        {
            var here = land.On(x, Land.RoadAt(x) + 2.4f);
            // Worked out just as the next pass will do it, so a wire ends exactly at the next
            // pole. The last pole has no successor, and its wires use a point on the ground
            // instead.
            var next = land.On(x + distance, Land.RoadAt(x + distance) + 2.4f);
            Place("Pole", here, 0, pole);
            // The last pole's wires were cut by a shot and hang to the ground.
            var isLast = x + distance > -1;
            for (var side = -1; side <= 1; side += 2)
            {
                var from = here + new Vector3(0, 2.82f, side * 0.4f);
                var to = next + new Vector3(0, 2.82f, side * 0.4f);
                new SceneObject("Wire")
                    .Add<Line>(wire =>
                        AddWire(wire, from, isLast ? here + new Vector3(1.6f + side * 0.4f, 0.03f, side * 0.7f) : to));
            }
        }
    }

    private static void AddWire(Line wire, Vector3 from, Vector3 to)
    {
        wire.Width = 0.035f;
        wire.Colour = Color.FromRgb(0x3A3530);
        // Nine points from 0 to 1; the limit lies slightly above 1 so that the end point is
        // included. The subtracted term is 0 at both ends and 0.4 in the middle, which makes the
        // sag.
        for (var share = 0f; share <= 1.001f; share += 0.125f)
            wire.Points.Add(Vector3.Lerp(from, to, share) - new Vector3(0, 1.6f * share * (1 - share), 0));
    }

    private static void BuildFence(HeightField land)
    {
        var post = new MeshBuilder().Plain(0x9A7A55).Box(new(0, 0.3f, 0), new(0.1f, 0.8f, 0.1f), 0.02f).Build("post");
        // The rail starts at its origin and runs along z. It is 1.24 long for a gap of 1.2, so it
        // reaches a little into both posts.
        var rail = new MeshBuilder().Plain(0xA98862).Box(new(0, 0, 0.6f), new(0.05f, 0.09f, 1.24f), 0.015f).Build("rail");
        for (var i = 0; i < 9; i++)
        {
            var from = land.On(-15 + i * 1.2f, 1.6f);
            // This is the place of the next post, so the rail below follows the slope between the
            // two.
            var to = land.On(-13.8f + i * 1.2f, 1.6f);
            Place("Post", from, i * 11 % 7, post);
            // Two rails, at heights 0.28 and 0.53. Post 8 is the last and has none to lead to;
            // leaving them out at 5 makes a gap in the fence.
            for (var height = 0.28f; height < 0.6f && i is not (8 or 5); height += 0.25f)
            {
                var placed = new SceneObject("Rail")
                {
                    LocalPosition = from + new Vector3(0, height, 0),
                    LocalRotation = Rotations.Look(to - from),
                };
                placed.Add(new MeshRenderer { Mesh = rail });
            }
        }
    }
}
