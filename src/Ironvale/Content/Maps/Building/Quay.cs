using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// The edges of a canal: stones on top, and a wall down to the water. They stop vehicles and let shots through. They are open
/// where bridges cross.
/// </summary>
/// <param name="Canal">The canal. Its width is the distance between the stones on its two sides.</param>
/// <param name="Height">The height of the ground beside the canal.</param>
/// <param name="Foot">The height at which the walls end.</param>
public sealed record Quay(Way Canal, float Height, float Foot)
{
    private const float Width = 1.8f;
    private const float Kerb = 0.24f;

    // The height of the invisible fence in metres, which no vehicle climbs.
    private const float Fence = 3;

    /// <param name="site">The map under construction.</param>
    /// <param name="stones">The colour of the stones on top.</param>
    /// <param name="wall">The colour of the walls.</param>
    /// <param name="bridges">
    /// The gaps for bridges, which cross the canal in the direction of the z axis: the middle and half the width of each.
    /// </param>
    public void Place(Site site, int stones, int wall, params (Vector2 At, float Half)[] bridges)
    {
        var look = new Tiles("Quay", Material.Ground);
        for (var i = 0; i + 1 < Canal.Points.Count; i++)
        {
            if (MathF.Abs(Canal.Points[i].X + Canal.Points[i + 1].X) > site.Land.Width - 1)
                continue;
            foreach (var side in (float[])[-1, 1])
                PlacePiece(look, Canal.Points[i], Canal.Points[i + 1], side, stones, wall, bridges);
        }
        if (Window.IsOpen)
            look.Place();
        site.Keep(Canal, 1.5f);
    }

    private void PlacePiece(
        Tiles look, Vector3 from, Vector3 to, float side, int stones, int wall, (Vector2 At, float Half)[] bridges)
    {
        var along = Vector3.Normalize((to - from) with { Y = 0 });
        var aside = new Vector3(along.Z, 0, -along.X) * side;
        var length = Vector2.Distance(new Vector2(from.X, from.Z), new Vector2(to.X, to.Z));
        var middle = ((from + to) / 2 + aside * (Canal.Width / 2 + Width / 2)) with { Y = Height };
        var turned = Rotations.FromEuler(0, MathF.Atan2(along.X, along.Z) * Rotations.ToDegrees, 0);
        // The edge ends exactly where the gap for a bridge begins, or it would stop vehicles beside the railing.
        var (start, end) = (-length / 2, length / 2);
        foreach (var (at, half) in bridges)
        {
            var gap = (at.X - middle.X) / along.X;
            var reach = half / MathF.Abs(along.X);
            if (gap > 0)
                end = MathF.Min(end, gap - reach);
            else
                start = MathF.Max(start, gap + reach);
        }
        var edge = end - start;
        if (Window.IsOpen)
        {
            var b = look.At(middle.X, middle.Z).Placed(
                Matrix4x4.CreateFromQuaternion(turned) * Matrix4x4.CreateTranslation(middle));
            b.Plain(stones);
            if (edge < length)
                b.Box(new(0, -0.3f, 0), new(Width, 0.6f, length * 0.98f), 0.05f);
            if (edge > 0)
                b.Box(new(0, Kerb - 0.3f, (start + end) / 2), new(Width, 0.6f, edge * 0.98f), 0.05f);
            b.Plain(wall).Box(
                new(-side * 0.2f, (Foot - Height - 0.5f) / 2, 0), new(0.7f, Height - Foot - 0.5f, length + 0.1f), 0);
        }
        if (edge <= 0)
            return;
        var fence = new SceneObject("QuayEdge") { Layer = GameLayers.IgnoreRaycast };
        fence.SetPose(middle, turned);
        fence.Add(new BoxCollider
        {
            Centre = new Vector3(0, Fence / 2 - 1, (start + end) / 2),
            Size = new Vector3(Width, Fence, edge + 0.2f),
        });
    }
}
