/*
 * Builds the land, ice and snowfall of a small bay for one picture, in place of the scenery of the
 * map it derives from. BuildScenery makes two meshes in the picture's coordinates, and Show turns
 * both by the camera's angle and gives them colliders. ShoreAt shapes the edge of the land, and
 * the distance from Hole decides the size, height, colour and absence of ice sheets. Light turns
 * the sun by the same angle, so land and light stay aligned with the picture.
 */
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Content.Maps.Life;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// A bay of the lake on the map Frostmere, with a curved shore and a hole in the ice, for the picture of a level. Its coordinates
/// are those of the picture: x runs to the right and z towards the upper edge, from the middle.
/// </summary>
internal sealed class FrozenBay(float turn) : Frostmere
{
    private const float Shore = 1.15f;
    private const float Water = -0.4f;
    /// <summary>
    /// A firm sheet has its top at 0, so with this thickness its sides end exactly at Water, -0.4.
    /// Change the two together, or a gap may show below the ice.
    /// </summary>
    private const float Thickness = 0.4f;

    // Half the width of the land and the ice.
    private const float Reach = 34;

    private static readonly Vector2 Hole = new(-13.5f, -7.5f);

    public override void Light(Camera camera)
    {
        base.Light(camera);
        // The base has set up its light before this, so its sun cannot replace this one. The
        // direction is given along the picture's axes and then turned like the land.
        camera.Lighting.SunDirection = Vector3.Transform(
            Vector3.Normalize(new Vector3(0.8f, -0.72f, 0.12f)), Rotations.FromEuler(0, turn, 0));
    }

    /// <summary>
    /// As an iterator, it builds nothing until it is enumerated. LevelPicture runs through it
    /// before the stage exists and ignores the yielded value.
    /// </summary>
    public override IEnumerable<float> BuildScenery()
    {
        Show("Land", BuildLand(), Material.Ground);
        Show("Ice", BuildIce(), Material.Ground);
        // From this distance, a single snowfall is hardly visible.
        for (var layer = 0; layer < 3; layer++)
            Snowfall.Place();
        yield return 1;
    }

    /// <summary>Returns the z of the shore at an x.</summary>
    private static float ShoreAt(float x) =>
        7.2f - 11.5f * Step(-18, 1, x) + 2.2f * Step(3, 13, x) - 6 * Step(14, 30, x) + 0.35f * MathF.Sin(x * 0.7f);

    /// <summary>
    /// Rises smoothly from 0 at from to 1 at to, flat at both ends and constant outside. Step(3,
    /// 13, 5.5) has a share of 0.25 and gives 0.0625 * 2.5 = 0.16. The two limits must differ.
    /// </summary>
    private static float Step(float from, float to, float x)
    {
        var share = Math.Clamp((x - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }

    private static MeshBuilder BuildLand()
    {
        // Distances inland from the shore. The strips of the bank below use 0 and 0.6 directly, so
        // the first two rows must keep these values, or the land comes apart there.
        ReadOnlySpan<float> rows = [0, 0.6f, 3, 6.5f, 10.5f, 15, 20, 26, 33];
        const float wide = 1.2f;
        var b = new MeshBuilder().Vary(0.005f);
        for (var i = (int)(-Reach / wide); i < Reach / wide; i++)
        {
            b.Plain(0xC6D6F2).Facet(At(i, 0) with { Y = Water }, At(i, 0), At(i + 1, 0), At(i + 1, 0) with { Y = Water });
            b.Plain(0xF4F8FD).Facet(At(i, 0), At(i, 0.6f), At(i + 1, 0.6f), At(i + 1, 0));
        }
        // Inland, the facets are larger.
        const int step = 3;
        for (var i = (int)(-Reach / wide / step) * step; i < Reach / wide; i += step)
        {
            b.Plain(0xEEF3FA);
            // Joins the bank's four fine corners to two coarse ones without a crack: two triangles
            // meet at the left coarse corner, one at the right, and the facet after the loop fills
            // the space between.
            for (var near = i; near < i + step; near++)
                b.Facet(At(near, rows[1]), At(i + (near - i < 2 ? 0 : step), rows[2]), At(near + 1, rows[1]));
            b.Facet(At(i + 2, rows[1]), At(i, rows[2]), At(i + step, rows[2]));
            for (var row = 2; row + 1 < rows.Length; row++)
            {
                var (a, c, d, e) = (At(i, rows[row]), At(i, rows[row + 1]), At(i + step, rows[row + 1]), At(i + step, rows[row]));
                // The diagonal alternates like a chessboard, so that the facets form no stripes.
                // Left of the middle the remainder can be -1, which takes the other branch just as
                // 1 does.
                if ((i / step + row) % 2 == 0)
                    b.Facet(a, c, e).Facet(c, d, e);
                else
                    b.Facet(a, c, d).Facet(a, d, e);
            }
        }
        return b;

        // Returns the corner at a column and a distance inland. It depends on these two alone, so
        // neighbouring facets get identical corners and the surface stays closed.
        static Vector3 At(int i, float inland)
        {
            var (x, z) = (i * wide, ShoreAt(i * wide) + inland);
            // The bank is not bent, so it follows ShoreAt exactly. Its edge lies at 0.95 and rises
            // to 1.15 within 0.6 metres.
            if (inland < 1)
                return new Vector3(x, inland == 0 ? Shore - 0.2f : Shore, z);
            var bend = new Vector2(MathF.Sin(i * 1.9f + inland), MathF.Sin(i * 2.3f + inland * 1.7f));
            return new Vector3(x + bend.X * 0.9f, Shore + 0.1f + 0.14f * MathF.Sin(i * 1.3f + inland * 2.1f), z + bend.Y * 0.9f);
        }
    }

    /// <summary>Builds sheets of ice, which are small and float apart around the hole.</summary>
    private static MeshBuilder BuildIce()
    {
        var b = new MeshBuilder().Vary(0);
        b.Plain(0x1C4A74).Box(new(0, Water - 0.1f, 0), new(2 * Reach, 0.2f, 2 * Reach), 0);
        var random = new RandomSource(5);
        var middles = new List<Vector2>();
        for (var i = 0; i < 6000; i++)
        {
            var at = new Vector2(random.Between(-Reach, Reach), random.Between(-28, 14));
            // The room a sheet needs grows from 1.6 metres near the hole to 7 far away; at a
            // distance of 6.25 it is 4.3. A try too close to an earlier middle is dropped, hence
            // the many tries.
            var room = float.Lerp(1.6f, 7, Step(3.5f, 9, Away(at)));
            if (middles.TrueForAll(other => Vector2.Distance(other, at) > room))
                middles.Add(at);
        }
        for (var i = 0; i < middles.Count; i++)
        {
            var away = Away(middles[i]);
            // Leaves out about two fifths of the sheets nearest the hole, which opens the water.
            // Their middles stay in the list from which the neighbours' outlines are made.
            if (away < 4 && random.Fraction() < 0.4f)
                continue;
            // 1 for sheets within 3.2 of the hole, 0 from 7 on. It lowers a sheet by up to 0.18,
            // makes it paler and raises the value given for its outline from 0.05 to 0.3.
            var afloat = 1 - Step(3.2f, 7, away);
            Vector2[] outline = [.. Cells.OutlineOf(middles, i, reach: 9, _ => 0.05f + 0.25f * afloat)];
            if (outline.Length < 3)
                continue;
            AddSheet(b, outline, -0.18f * afloat, Color.Lerp(
                Color.Lerp(Color.FromRgb(0x84B9DA), Color.FromRgb(0xA2CFE7), i * 7 % 5 / 4f), Color.FromRgb(0xE4F0FA), afloat));
        }
        return b;

        // Shrinking x makes the hole an ellipse: a distance of 4 is 5 metres along x, but 4 along
        // z.
        static float Away(Vector2 at) => ((at - Hole) * new Vector2(0.8f, 1)).Length();
    }

    /// <summary>
    /// Adds a flat top, a pale rim 0.13 metres wide and sides that go down by Thickness. The
    /// outline must have corners, which the caller checks, as their mean serves as the middle.
    /// </summary>
    private static void AddSheet(MeshBuilder b, Vector2[] outline, float height, Color colour)
    {
        var middle = outline.Aggregate(Vector2.Add) / outline.Length;
        var outer = Array.ConvertAll(outline, at => new Vector3(at.X, height, at.Y));
        var inner = Array.ConvertAll(outline, at =>
        {
            var within = at - Vector2.Normalize(at - middle) * 0.13f;
            return new Vector3(within.X, height, within.Y);
        });
        b.In(colour, false).Facet(inner);
        for (var i = 0; i < outer.Length; i++)
        {
            var next = (i + 1) % outer.Length;
            var down = new Vector3(0, Thickness, 0);
            b.Plain(0xDDF0FA).Facet(outer[i], outer[next], inner[next], inner[i]);
            b.Plain(0x7FB0D4).Facet(outer[next], outer[i], outer[i] - down, outer[next] - down);
        }
    }

    private void Show(string name, MeshBuilder shape, Material material)
    {
        var part = new SceneObject(name) { Layer = GameLayers.Ground, Rotation = Rotations.FromEuler(0, turn, 0) };
        var mesh = shape.Build(name);
        part.Add(new MeshRenderer { Mesh = mesh, Material = material });
        // The indices just count up, so each three positions in a row are one triangle. Without a
        // collider, the downward ray of LevelPicture would miss the bay and things would stand at
        // height 0.
        part.Add(new MeshCollider { Vertices = mesh.Positions, Indices = [.. Enumerable.Range(0, mesh.Positions.Length)] });
    }
}
