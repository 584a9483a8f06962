using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Blocks of rock along steep land. Vehicles can't climb their walls, but can drive onto them from the high land and fall down
/// over the edge. Gentle slopes, such as ramps, have no blocks.
/// </summary>
/// <param name="site">The place where the map is built, with its land.</param>
/// <param name="colourAt">Returns the colour of the land above the blocks, from a place and a normal.</param>
/// <param name="colours">
/// The colours of the layers of rock, in order from the bottom; each block begins with a random one. The first colour is also
/// that of the bare edge on top, and must differ from the land: where a wall faces away from the camera, only that edge is
/// visible.
/// </param>
public sealed class Cliffs(Site site, Func<Vector3, Vector3, Color> colourAt, params int[] colours)
{
    private const float Length = 3.4f;
    private const float Depth = 4.7f;

    // The lowest step that vehicles can't climb, in metres.
    private const float LeastHeight = 1.5f;

    private const float EasyStep = 0.25f;

    // The drop from which the side of a block looks like a wall, in metres.
    private const float LeastDrop = 0.5f;

    // Walls that face away from the camera by at least this much get boulders and shade. Below 0, a little of the wall is
    // visible.
    private const float LeastAway = -0.35f;

    // The distance in metres over which the shade behind a wall fades.
    private const float ShadeWidth = 4.5f;

    // No shade is farther than this from the block that it belongs to, in metres.
    private const float ShadeReach = 17;

    private const float Darkness = 0.65f;

    // The distance in metres between the boulders and a way that leads over the edge on a bridge.
    private const float BesideBridge = 3.2f;

    private static readonly Vector3 View = Vector3.Transform(Vector3.UnitZ, BattleMap.ViewDirection);

    private readonly Tiles rock = new("Cliffs", Material.Plain);
    private readonly Tiles turf = new("CliffTops", Material.Ground);
    private readonly List<(Matrix4x4 World, Vector3 Size)> blocks = [];

    // The visible parts use random numbers of their own, so that servers without a window place the same blocks as players.
    private readonly RandomSource random = new(2);

    /// <summary>Places blocks along both sides of a way that is cut into the land.</summary>
    public Cliffs Line(Way way)
    {
        foreach (var side in (float[])[-1, 1])
        {
            var edge = new List<Vector2>();
            for (var i = 0; i + 1 < way.Points.Count; i++)
            {
                var at = way.Points[i];
                var along = way.Points[i + 1] - way.Points[i];
                var aside = Vector2.Normalize(new Vector2(along.Z, -along.X)) * (side * way.Width / 2);
                edge.Add(new Vector2(at.X, at.Z) + aside);
            }
            Line(edge, highIsLeft: side < 0);
        }
        return this;
    }

    /// <summary>Places blocks around a pit. Its outline runs clockwise, seen from above.</summary>
    public Cliffs AroundPit(params Vector2[] outline) => Line([.. outline, outline[0]], highIsLeft: true);

    /// <summary>Places blocks around high land. Its outline runs clockwise, seen from above.</summary>
    public Cliffs AroundPlateau(float slope, params Vector2[] outline) =>
        Line([.. outline, outline[0]], highIsLeft: false, slope);

    /// <summary>Puts the visible part of the blocks on the map.</summary>
    /// <param name="bridged">The ways that cross the edges on bridges. They stay free of boulders.</param>
    public void Place(params Way[] bridged)
    {
        if (!Window.IsOpen)
            return;
        foreach (var (world, size) in blocks)
        {
            var at = world.Translation;
            AddRock(rock.At(at.X, at.Z).Placed(world), size);
            AddTurf(turf.At(at.X, at.Z), world, size);
            AddCrown(rock.At(at.X, at.Z).Placed(world), world, size, bridged);
        }
        Diorama.Shade(ShadeAt);
        rock.Place();
        turf.Place();
    }

    private Cliffs Line(List<Vector2> edge, bool highIsLeft, float slope = 0)
    {
        var left = 0f;
        for (var i = 0; i + 1 < edge.Count; i++)
        {
            var piece = edge[i + 1] - edge[i];
            var length = piece.Length();
            var along = Vector2.Normalize(piece);
            var up = new Vector2(-along.Y, along.X) * (highIsLeft ? 1 : -1);
            for (; left < length; left += Length * 0.92f)
                TryPlace(edge[i] + along * left - up * slope, up);
            left -= length;
        }
        return this;
    }

    /// <param name="foot">The lower edge of the wall.</param>
    /// <param name="up">The direction towards the high land.</param>
    private void TryPlace(Vector2 foot, Vector2 up)
    {
        var above = foot + up * (Depth + 0.6f);
        var below = foot - up;
        // The block is as high as the land at the lower one of its back corners, so that it doesn't stick out of a slope. But its
        // top is at most a small step below the land behind its middle, so that vehicles can drive over that step.
        var aside = new Vector2(up.Y, -up.X) * (Length / 2);
        var behind = site.Land.HeightAt(above.X, above.Y);
        var high = ((Vector2[])[above + aside, above - aside]).Min(at => site.Land.HeightAt(at.X, at.Y));
        high = Math.Clamp(high, behind - EasyStep, behind);
        // The land in front is measured over more than the block's width, so that no block reaches into a ramp.
        var low = ((Vector2[])[below, below + aside * 1.3f, below - aside * 1.3f]).Max(at => site.Land.HeightAt(at.X, at.Y));
        if (high - low < LeastHeight || MathF.Abs(foot.X) > site.Land.Width / 2 - 2
            || MathF.Abs(foot.Y) > site.Land.Depth / 2 - 2)
            return;
        var centre = foot + up * (Depth / 2);
        var chance = site.Chance;
        var size = new Vector3(
            Length * chance.Between(1.24f, 1.34f),
            high - site.Land.HeightAt(below.X, below.Y) + 0.8f,
            Depth * chance.Between(0.95f, 1.1f));
        var block = new SceneObject("Cliff") { Layer = GameLayers.Environment };
        // The block's front faces down the slope.
        block.SetPose(
            new Vector3(centre.X, high + 0.03f - size.Y, centre.Y),
            Rotations.FromEuler(0, MathF.Atan2(-up.X, -up.Y) * Rotations.ToDegrees + chance.Between(-6, 6), 0));
        block.Add(new BoxCollider { Centre = new Vector3(0, size.Y / 2, 0), Size = size });
        site.Keep(centre.X, centre.Y, Depth / 2);
        blocks.Add((block.WorldMatrix, size));
    }

    private void AddRock(MeshBuilder b, Vector3 size)
    {
        var layers = Math.Max(2, (int)(size.Y / 1.1f));
        var first = random.Whole(0, colours.Length);
        var height = (size.Y - 0.22f) / layers;
        for (var i = 0; i < layers; i++)
        {
            // Some layers are worn back more than others.
            var worn = random.Between(0.05f, 0.55f);
            b.Plain(colours[(first + i) % colours.Length]).Block(
                new(random.Between(-0.1f, 0.1f), i * height, -worn / 2), new(size.X, size.Z - worn),
                new(size.X - 0.15f, size.Z - worn - 0.1f), height, 0.12f);
        }
        // Broken pieces lie below the wall.
        for (var i = random.Whole(0, 3); i > 0; i--)
            b.Plain(colours[random.Whole(0, colours.Length)])
                .Rock(new(random.Between(-1.5f, 1.5f), 0.8f, size.Z / 2 + random.Between(0, 0.5f)), random.Between(0.25f, 0.6f));
    }

    /// <summary>
    /// Lines the edge with low boulders if the camera can't see the wall, so that it doesn't look like flat land from below.
    /// Vehicles on the high land can drive over them.
    /// </summary>
    private void AddCrown(MeshBuilder b, in Matrix4x4 world, Vector3 size, Way[] bridged)
    {
        if (AwayFromCamera(world) < LeastAway)
            return;
        const int boulders = 3;
        for (var i = 0; i < boulders; i++)
        {
            var x = ((i + 0.5f) / boulders - 0.5f) * size.X + random.Between(-0.15f, 0.15f);
            var at = new Vector3(x, size.Y - 0.15f, 0.5f * size.Z - random.Between(0.3f, 0.6f));
            var radius = random.Between(0.6f, 0.9f);
            var onMap = Vector3.Transform(at, world);
            if (!Array.Exists(bridged, way => way.Nearest(onMap.X, onMap.Z, BesideBridge).Away < BesideBridge))
                b.In(Color.Lerp(Color.FromRgb(random.Pick(colours)), Color.White, 0.12f), false).Rock(at, radius);
        }
    }

    /// <summary>
    /// Returns how dark the low land is at a place, from 0 to 1, because the camera sees it right behind a wall.
    /// </summary>
    private float ShadeAt(Vector3 place)
    {
        var nearest = ShadeWidth;
        foreach (var (world, size) in blocks)
        {
            // Most blocks are too far away to matter, which is quickly found out.
            if (Vector3.DistanceSquared(place, world.Translation) > ShadeReach * ShadeReach)
                continue;
            var away = AwayFromCamera(world);
            if (away < LeastAway)
                continue;
            Matrix4x4.Invert(world, out var toBlock);
            var at = Vector3.Transform(place, toBlock);
            // The wall hides the land at its foot, so the shade is darkest where the land comes into view.
            var hidden = MathF.Max(0, away) * size.Y / -View.Y;
            var beside = MathF.Max(0, MathF.Abs(at.X) - size.X / 2);
            if (at.Y < size.Y / 2)
                nearest = MathF.Min(nearest, new Vector2(beside, at.Z - size.Z / 2 - hidden).Length());
        }
        return Darkness * (1 - nearest / ShadeWidth);
    }

    /// <summary>Returns how far a wall faces away from the camera: 0 is a wall that is seen exactly from its side.</summary>
    private static float AwayFromCamera(in Matrix4x4 world) =>
        Vector3.Dot(Vector3.TransformNormal(Vector3.UnitZ, world), View);

    /// <summary>Continues the land to the edge of the block, which is uneven.</summary>
    private void AddTurf(MeshBuilder b, in Matrix4x4 world, Vector3 size)
    {
        const int steps = 2;
        var lift = new Vector3(0, 0.02f, 0);
        var corners = new Vector3[steps + 1, steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            for (var j = 0; j <= steps; j++)
            {
                var isFront = j == steps;
                // Row 0 of the corners lies behind the block, row 1 where the bare edge begins, and row 2 at the front.
                var at = new Vector3(
                    (i / (float)steps - 0.5f) * (size.X + 0.5f),
                    size.Y + 0.02f,
                    j switch { 0 => -0.5f * size.Z - 0.7f, 1 => 0.3f * size.Z, _ => 0.5f * size.Z });
                at.Z += isFront ? random.Between(-0.1f, 0.45f) : j == 1 ? random.Between(-0.3f, 0.3f) : 0;
                corners[i, j] = Vector3.Transform(at, world);
                if (j == 0)
                    corners[i, j].Y = site.Land.HeightAt(corners[i, j].X, corners[i, j].Z) + 0.02f;
            }
        }
        for (var i = 0; i < steps; i++)
        {
            for (var j = 0; j < steps; j++)
            {
                Facet(corners[i, j], corners[i, j + 1], corners[i + 1, j + 1], j == steps - 1);
                Facet(corners[i, j], corners[i + 1, j + 1], corners[i + 1, j], j == steps - 1);
            }
            // The turf hangs over the rock a little. Vertical strips close the gap below its edges.
            b.Plain(colours[^1]);
            Skirt(corners[i + 1, steps], corners[i, steps]);
            Skirt(corners[0, i], corners[0, i + 1]);
            Skirt(corners[steps, i + 1], corners[steps, i]);
        }
        // Beside a ramp, the bare edge continues around the corner along the block's side.
        foreach (var side in (int[])[0, steps])
        {
            if (!IsOpen(Vector3.Transform(new Vector3((side - 1) * (size.X / 2 + 1), size.Y, 0), world)))
                continue;
            var inner = Vector3.Lerp(corners[side, 1], corners[1, 1], 0.35f) + lift;
            for (var j = 0; j < steps; j++)
            {
                var (back, front) = (corners[side, j] + lift, corners[side, j + 1] + lift);
                Facet(side == 0 ? back : front, side == 0 ? front : back, inner, true);
            }
        }

        void Facet(Vector3 a, Vector3 c, Vector3 d, bool isEdge) =>
            b.In(isEdge ? Color.FromRgb(colours[0]) : colourAt((a + c + d) / 3, Vector3.UnitY), false).Facet(a, c, d);

        void Skirt(Vector3 right, Vector3 left)
        {
            var down = new Vector3(0, 0.5f, 0);
            b.Facet(right, left, left - down, right - down);
        }
    }

    /// <summary>Tells whether the land beside a block is lower and no other block stands there.</summary>
    private bool IsOpen(Vector3 beside) =>
        site.Land.HeightAt(beside.X, beside.Z) < beside.Y - LeastDrop && !blocks.Exists(block =>
        {
            Matrix4x4.Invert(block.World, out var toBlock);
            var at = Vector3.Transform(beside, toBlock);
            return MathF.Abs(at.X) < block.Size.X / 2 && MathF.Abs(at.Z) < block.Size.Z / 2;
        });
}
