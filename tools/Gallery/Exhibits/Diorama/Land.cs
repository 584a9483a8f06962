/*
 * Shapes the ground of the diorama and the stand beneath it. RoadAt is the common reference: the
 * heights flatten along it, the road is drawn on it, and tanks and poles are placed by it, so a
 * change to its curve moves them together. Build returns the height field, which others need to
 * set their objects on the ground.
 */
namespace Ironvale.Gallery.Exhibits.Diorama;

/// <summary>A piece of countryside with a road, on a wooden stand.</summary>
internal static class Land
{
    public const float Width = 34;
    public const float Depth = 24;

    /// <summary>Returns the z of the middle of the road at an x.</summary>
    public static float RoadAt(float x) => -1.2f + 2.2f * MathF.Sin(x * 0.16f);

    public static HeightField Build()
    {
        var field = new HeightField(Width, Depth, 1, HeightOf);
        // The sides are cut down to -2.2, which is also the top of the stand: its upper box has
        // its centre at -2.45 and is 0.5 high.
        var ground = new MeshBuilder().Vary(0.05f).Ground(field, ColourOf)
            .Cut(field, -2.2f, 0x8A6540, 0x6B4A30, 0x54402F, 0x463830);
        new SceneObject("Ground").Add(new MeshRenderer { Mesh = ground.Build("ground"), Material = Material.Ground });

        // The pieces are stacked by their heights. The lower box overlaps the upper one by 0.05
        // and ends at -3.15, exactly where the top of the table lies, so moving one means moving
        // the others.
        var stand = new MeshBuilder()
            .Plain(0x6A4630)
            .Box(new(0, -2.45f, 0), new(Width + 1.2f, 0.5f, Depth + 1.2f), 0.12f)
            .Plain(0x54361F).Box(new(0, -2.9f, 0), new(Width + 2, 0.5f, Depth + 2), 0.14f);
        new SceneObject("Stand").Add(new MeshRenderer { Mesh = stand.Build("stand") });
        var table = new MeshBuilder().Vary(0).Plain(0xE9DFCB).Box(new(0, -3.65f, 0), new(200, 1, 200), 0);
        new SceneObject("Table").Add(new MeshRenderer { Mesh = table.Build("table") });
        BuildRoad(field);
        return field;
    }

    private static float HeightOf(float x, float z)
    {
        var waves = MathF.Sin(x * 0.31f + 1.3f) * MathF.Cos(z * 0.27f - 0.4f) + 0.5f * MathF.Sin(x * 0.63f - z * 0.41f + 2);
        // The ground climbs behind z = 5, to 2.1 at the back edge (7 / 8 * 2.4), and left of x =
        // -12, by 1.25 at the left edge.
        var hill = MathF.Max(0, (z - 5) / 8) * 2.4f + MathF.Max(0, -12 - x) * 0.25f;
        // Is 0 up to 1.5 units from the middle of the road, 0.5 at 4 units and 1 from 6.5 on. As
        // it scales waves and hill alike, the road itself stays flat at height 0.
        var besideRoad = Math.Clamp(MathF.Abs(z - RoadAt(x)) / 5 - 0.3f, 0, 1);
        return (waves * 0.35f + hill) * besideRoad;
    }

    private static Color ColourOf(Vector3 at, Vector3 normal)
    {
        // Runs from 0 to 1 in winding bands; the inner sine bends them so that they do not follow
        // the x axis.
        var dry = 0.5f + 0.5f * MathF.Sin(at.X * 0.4f + MathF.Sin(at.Z * 0.5f) * 1.5f);
        var grass = Color.Lerp(Color.FromRgb(0x86B256), Color.FromRgb(0xA3BC62), dry * 0.7f);
        // A normal with Y below 0.84 means a slope of more than about 33 degrees, which is shown
        // as bare rock.
        return normal.Y < 0.84f ? Color.FromRgb(0x9C9284) : grass;
    }

    private static void BuildRoad(HeightField field)
    {
        // The wide, darker line is drawn first and the narrow one after it, which leaves a border
        // of 0.25 on both sides.
        foreach (var (width, colour) in ((float, int)[])[(3.1f, 0xB79A68), (2.6f, 0xCDB07C)])
        {
            new SceneObject("Road").Add<Line>(line =>
            {
                line.IsOnGround = true;
                line.Width = width;
                line.Colour = Color.FromRgb(colour);
                // Starts and ends one unit beyond the land, so the road does not stop short of the
                // edge.
                for (var x = -Width / 2 - 1; x <= Width / 2 + 1; x += 0.5f)
                    line.Points.Add(field.On(x, RoadAt(x)));
            });
        }
    }
}
