using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Marks the edge of the battlefield with barriers on roads, and with things that each map chooses, such as rocks or houses.
/// Vehicles are stopped before them by the invisible <see cref="Diorama.Fence"/>.
/// </summary>
public static class Rim
{
    // How far outside the invisible fence the marks stand, in metres.
    private const float Away = 2;

    private static readonly Prop Barrier = new([BuildBarrier()]);
    private static readonly Prop Gate = new([BuildGate()]);

    /// <summary>
    /// Puts barriers on the roads that leave the area, and calls a function for all other places along the edge.
    /// </summary>
    /// <param name="site">The map's land, on which the barriers stand.</param>
    /// <param name="area">The area of the battlefield.</param>
    /// <param name="spacing">The distance between two places, in metres.</param>
    /// <param name="roads">The roads that lead out of the area.</param>
    /// <param name="put">
    /// The function for all other places. It gets the place, and the direction towards the battlefield in degrees.
    /// </param>
    /// <param name="rails">The railway, if one of the roads is one. It gets an open gate instead of a barrier.</param>
    public static void Place(
        Site site, Rect area, float spacing, IEnumerable<Way> roads, Action<Vector2, float> put, Way? rails = null)
    {
        var ways = roads.ToArray();
        for (var side = 0; side < 4; side++)
        {
            var (length, depth) = side % 2 == 0 ? (area.Width, area.Height) : (area.Height, area.Width);
            var isClosed = false;
            for (var along = -length / 2 - Away; along <= length / 2 + Away; along += spacing)
            {
                var place = Vector3.Transform(new Vector3(along, 0, depth / 2 + Away), Rotations.FromEuler(0, side * 90, 0));
                var at = area.Centre + new Vector2(place.X, place.Z);
                if (Array.Find(ways, way => way.Nearest(at.X, at.Y).Away < spacing / 2) is not { } road)
                {
                    isClosed = false;
                    put(at, side * 90 + 180);
                }
                else if (!isClosed)
                {
                    isClosed = true;
                    var middle = MiddleOf(road, at, side);
                    site.Put(road == rails ? Gate : Barrier, middle.X, middle.Y, side * 90);
                }
            }
        }
    }

    // Returns the place where the road crosses this side.
    private static Vector2 MiddleOf(Way road, Vector2 at, int side) => road.Points
        .Select(static point => new Vector2(point.X, point.Z))
        .MinBy(point => side % 2 == 0 ? MathF.Abs(point.Y - at.Y) : MathF.Abs(point.X - at.X));

    /// <summary>Builds an open railway gate, whose two striped bars point up.</summary>
    private static Mesh BuildGate()
    {
        var b = new MeshBuilder().Vary(0.03f);
        for (var i = 0; i < 5; i++)
            b.Plain(i % 2 == 0 ? 0xC9442F : 0xF7F1E4)
                .BothSides(side => side.Box(new(2.5f, 1.5f + i * 0.7f, 0.12f), new(0.26f, 0.7f, 0.14f), 0.03f));
        return b.Plain(0x7A5A3E).BothSides(static side => side.Box(new(2.5f, 0.7f, 0), new(0.34f, 1.4f, 0.34f), 0.04f))
            .Build("gate");
    }

    private static Mesh BuildBarrier()
    {
        var b = new MeshBuilder().Vary(0.03f);
        for (var i = 0; i < 8; i++)
            b.Plain(i % 2 == 0 ? 0xC9442F : 0xF7F1E4).Box(new(-3.15f + i * 0.9f, 1.05f, 0), new(0.9f, 0.3f, 0.14f), 0.03f)
                .Box(new(-3.15f + i * 0.9f, 0.55f, 0), new(0.9f, 0.2f, 0.1f), 0.02f);
        return b.Plain(0x7A5A3E).BothSides(static side => side.Box(new(3.3f, 0.7f, 0), new(0.24f, 1.4f, 0.3f), 0.04f)
            .Box(new(1.1f, 0.6f, -0.1f), new(0.16f, 1.2f, 0.16f), 0.03f)).Build("barrier");
    }
}
