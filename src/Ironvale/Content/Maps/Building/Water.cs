using Ironvale.Combat.Damage;
using Ironvale.Combat.Scenery;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>Shallow water over all land below one height. Vehicles can drive through it, and shots splash into it.</summary>
public static class Water
{
    private static readonly Material Surface = new("water", Engine.Graphics.Surface.Water) { Colour = new Color(1, 1, 1, 0.82f) };

    /// <param name="land">The land with its river beds and bays.</param>
    /// <param name="area">
    /// The rectangle in which this water lies. Within it, all land below the water's height is covered.
    /// </param>
    /// <param name="level">The height of the water.</param>
    /// <param name="shallow">The colour of the water at the shore.</param>
    /// <param name="deep">The colour of the water where it is a metre deep.</param>
    public static void Place(HeightField land, Rect area, float level, int shallow, int deep)
    {
        var water = new SceneObject("Water") { Layer = GameLayers.Environment };
        water.Add(new RegMaterialEfect { material = MaterialEfect.Water });
        water.Add(new BoxCollider
        {
            Centre = new Vector3(area.Centre.X, level - 0.1f, area.Centre.Y),
            Size = new Vector3(area.Width, 0.2f, area.Height),
            IsTrigger = true,
        });
        water.Add(new Shallows { Area = area, Level = level });
        if (Window.IsOpen)
            water.Add(new MeshRenderer
            {
                Mesh = Cover(land, area, level, shallow, deep),
                Material = Surface,
                CastsShadow = false,
            });
    }

    private static Mesh Cover(HeightField land, Rect area, float level, int shallow, int deep)
    {
        var b = new MeshBuilder().Vary(0.04f);
        for (var column = 0; column < land.Columns; column++)
        {
            for (var row = 0; row < land.Rows; row++)
            {
                Vector3[] corners = [land[column, row], land[column, row + 1], land[column + 1, row + 1], land[column + 1, row]];
                if (!area.Contains(new Vector2(corners[0].X, corners[0].Z)) || corners.All(corner => corner.Y > level))
                    continue;
                var a = corners[0] with { Y = level };
                var c = corners[1] with { Y = level };
                var d = corners[2] with { Y = level };
                var e = corners[3] with { Y = level };
                var depth = level - corners.Average(static corner => corner.Y);
                b.In(ColourAt(depth, shallow, deep), false);
                // The squares are divided differently from those of the ground, so that the edges of the facets don't coincide.
                if ((column + row) % 2 == 0)
                    b.Facet(a, c, e)
                        .Facet(c, d, e);
                else
                    b.Facet(a, c, d)
                        .Facet(a, d, e);
                CloseSides(b, land, column, row, corners, level);
            }
        }
        return b.Build("water");
    }

    // At the edges of the map, the water ends in a visible vertical side.
    private static void CloseSides(MeshBuilder b, HeightField land, int column, int row, Vector3[] corners, float level)
    {
        if (column == 0)
            Side(corners[0], corners[1]);
        if (column == land.Columns - 1)
            Side(corners[2], corners[3]);
        if (row == 0)
            Side(corners[3], corners[0]);
        if (row == land.Rows - 1)
            Side(corners[1], corners[2]);

        // Seen from outside, the first corner is on the right.
        void Side(Vector3 right, Vector3 left)
        {
            if (MathF.Max(right.Y, left.Y) < level)
                b.Facet(right with { Y = level }, right, left, left with { Y = level });
        }
    }

    // Very shallow water is lighter, like foam.
    private static Color ColourAt(float depth, int shallow, int deep) => depth < 0.02f
        ? Color.Lerp(Color.FromRgb(shallow), Color.White, 0.45f)
        : Color.Lerp(Color.FromRgb(shallow), Color.FromRgb(deep), Math.Clamp(depth, 0, 1));
}
