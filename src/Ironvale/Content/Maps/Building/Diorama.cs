using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>Shows a map's land as a cut-out model that stands on a wooden base on a table.</summary>
public static class Diorama
{
    // The height at which the cut earth ends. The base is below it.
    private const float Bottom = -6;

    private const float TableSize = 420;

    // What the darkest shade leaves of a colour. Shade is bluish, like the light of the sky.
    private static readonly Color Shadow = new(0.3f, 0.4f, 0.58f);

    /// <summary>Places the land: its collider and, where there is a window, the visible model.</summary>
    /// <param name="land">The shape of the land.</param>
    /// <param name="colourAt">Returns the colour of a facet from its middle and its normal.</param>
    /// <param name="layers">The colours of the cut earth, from the top down.</param>
    /// <param name="table">The colour of the table, which must match the camera's background.</param>
    /// <param name="unrest">How much the brightness of neighbouring facets differs.</param>
    /// <param name="borders">The lines between colours, as in <see cref="MeshBuilder.Ground"/>.</param>
    public static void Place(
        HeightField land, Func<Vector3, Vector3, Color> colourAt, int[] layers, int table, float unrest = 0.04f,
        params ReadOnlySpan<Func<Vector3, float>> borders)
    {
        var ground = new SceneObject("Ground") { Layer = GameLayers.Ground };
        var (vertices, indices) = land.ToTriangles();
        ground.Add(new MeshCollider { Vertices = vertices, Indices = indices });
        if (!Window.IsOpen)
            return;
        Show(ground, new MeshBuilder().Vary(unrest).Ground(land, colourAt, borders), Material.Ground);
        Show(new SceneObject("Cut"), new MeshBuilder().Vary(0.03f).Cut(land, Bottom, layers), Material.Plain);
        var width = land.Width;
        var depth = land.Depth;
        Show(new SceneObject("Stand"), new MeshBuilder()
            .Plain(0x6A4630)
            .Box(new(0, Bottom - 0.6f, 0), new(width + 3, 1.2f, depth + 3), 0.3f)
            .Plain(0x54361F).Box(new(0, Bottom - 1.7f, 0), new(width + 5, 1.2f, depth + 5), 0.3f), Material.Plain);
        Show(new SceneObject("Table"), BuildTable(Color.FromRgb(table)), Material.Plain);
    }

    /// <summary>
    /// Darkens the visible land, which must have been placed. The function returns how much, from 0 to 1, for each corner of a
    /// facet.
    /// </summary>
    public static void Shade(Func<Vector3, float> shadeAt)
    {
        if (Engine.Objects.Scenes.Find("/Ground")?.Get<MeshRenderer>()?.Mesh is not { } land)
            return;
        for (var i = 0; i < land.Colours.Length; i++)
        {
            Color lit = land.Colours[i];
            land.Colours[i] = Color.Lerp(lit, lit * Shadow, shadeAt(land.Positions[i]));
        }
        land.Change();
    }

    /// <summary>Builds a table of boards in slightly different colours, with dark joints.</summary>
    private static MeshBuilder BuildTable(Color colour)
    {
        const float board = 11;
        const float top = Bottom - 2.3f;
        var b = new MeshBuilder().Vary(0);
        b.In(Color.Lerp(colour, Color.Black, 0.08f), false).Box(new(0, top - 1.5f, 0), new(TableSize, 2, TableSize), 0);
        for (var i = -18; i <= 18; i++)
        {
            var shade = 0.028f * (1 + MathF.Sin(i * 2.4f));
            b.In(Color.Lerp(colour, Color.Black, shade), false)
                .Box(new(i * board, top - 0.25f, 0), new(board - 0.22f, 0.5f, TableSize), 0);
        }
        return b;
    }

    /// <summary>Places invisible walls around an area. They stop vehicles and let shots through.</summary>
    public static void Fence(Rect area)
    {
        const float thickness = 6, height = 24;
        var centre = new Vector3(area.Centre.X, height / 2 + Bottom, area.Centre.Y);
        for (var side = 0; side < 4; side++)
        {
            var turned = Rotations.FromEuler(0, side * 90, 0);
            var (length, away) = side % 2 == 0 ? (area.Width, area.Height / 2) : (area.Height, area.Width / 2);
            var wall = new SceneObject("Edge") { Layer = GameLayers.IgnoreRaycast };
            wall.SetPose(centre + Vector3.Transform(new Vector3(0, 0, away + thickness / 2), turned), turned);
            wall.Add(new BoxCollider { Size = new Vector3(length + 2 * thickness, height, thickness) });
        }
    }

    private static void Show(SceneObject part, MeshBuilder shape, Material material) =>
        part.Add(new MeshRenderer { Mesh = shape.Build(part.Name), Material = material });
}
