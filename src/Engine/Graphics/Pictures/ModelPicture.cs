namespace Ironvale.Engine.Graphics;

/// <summary>
/// Draws a small picture of a model for lists and rewards, without using the graphics card. The model is seen from the front and
/// above, with a camera's default light and a transparent background. The picture is drawn when it is first needed.
/// </summary>
public static class ModelPicture
{
    // The picture is drawn at twice its size and then reduced, which smooths the edges.
    private const int Fineness = 2;

    private const float Margin = 0.04f;

    private static readonly Quaternion View = Rotations.FromEuler(-28, 0, 0) * Rotations.FromEuler(0, 215, 0);
    private static readonly Lighting Light = new();

    /// <param name="model">The model. Its active meshes are drawn.</param>
    /// <param name="paint">The value of <see cref="MeshRenderer.Paint"/> with which the model is drawn.</param>
    /// <param name="side">The picture's width and height in pixels.</param>
    public static Texture Make(Template model, Color paint, int side = 192) =>
        new($"picture of {model.Name}", side, side, (Picture picture) =>
            Draw(model, paint, side).Pixels.CopyTo(picture.Pixels, 0));

    private static Picture Draw(Template model, Color paint, int side)
    {
        var triangles = new List<Triangle>();
        var box = Bounds.Empty;
        foreach (var renderer in model.Original.GetAllInTree<MeshRenderer>(includeInactive: true))
        {
            if (IsShown(renderer.Object, model.Original) && renderer.Mesh is { } mesh)
                Add(mesh, renderer.Object, paint, triangles, ref box);
        }
        var large = new Picture(side * Fineness, side * Fineness);
        var depth = new float[large.Pixels.Length];
        Array.Fill(depth, float.MaxValue);
        var scale = large.Width * (1 - 2 * Margin) / MathF.Max(box.Size.X, box.Size.Y);
        foreach (var triangle in triangles)
            Fill(large, depth, triangle.Placed(box.Centre, scale, large.Width / 2f));
        return large.Halved();
    }

    private static bool IsShown(SceneObject part, SceneObject model)
    {
        for (var above = part; above is not null && above != model; above = above.Parent)
        {
            if (!above.Active)
                return false;
        }
        return true;
    }

    private static void Add(Mesh mesh, SceneObject place, Color paint, List<Triangle> triangles, ref Bounds box)
    {
        for (var i = 0; i < mesh.Positions.Length; i += 3)
        {
            var a = Turned(mesh.Positions[i]);
            var b = Turned(mesh.Positions[i + 1]);
            var c = Turned(mesh.Positions[i + 2]);
            box = box.Including(a).Including(b).Including(c);
            triangles.Add(new Triangle(a, b, c, Shade(mesh.Colours[i], paint, place.DirectionToWorld(mesh.Normals[i]))));
        }

        Vector3 Turned(Vector3 point) => Vector3.Transform(place.ToWorld(point), View);
    }

    private static Rgba Shade(Color colour, Color paint, Vector3 normal)
    {
        var own = Color.Lerp(colour, colour * paint, colour.A);
        var sky = Color.Lerp(Light.Earth, Light.Sky, (normal.Y + 1) / 2);
        var sun = MathF.Max(0, Vector3.Dot(normal, -Light.SunDirection));
        return new Color(
            own.R * (sky.R + Light.Sun.R * sun), own.G * (sky.G + Light.Sun.G * sun), own.B * (sky.B + Light.Sun.B * sun));
    }

    /// <summary>
    /// Draws a triangle, whose corners are given in pixels, where it is nearer than what was drawn before.
    /// </summary>
    private static void Fill(Picture picture, float[] depth, in Triangle t)
    {
        var area = Cross(t.A, t.B, t.C);
        if (area == 0)
            return;
        var low = Vector3.Min(t.A, Vector3.Min(t.B, t.C));
        var high = Vector3.Max(t.A, Vector3.Max(t.B, t.C));
        var left = Math.Max(0, (int)low.X);
        var right = Math.Min(picture.Width - 1, (int)high.X);
        // How much the weights of the corners A and B change from one pixel to the next.
        var stepA = (t.B.Y - t.C.Y) / area;
        var stepB = (t.C.Y - t.A.Y) / area;
        for (var y = Math.Max(0, (int)low.Y); y <= Math.Min(picture.Height - 1, (int)high.Y); y++)
        {
            var start = new Vector3(left + 0.5f, y + 0.5f, 0);
            var a = Cross(start, t.B, t.C) / area;
            var b = Cross(t.A, start, t.C) / area;
            var row = picture.Pixels.AsSpan(y * picture.Width, picture.Width);
            var depths = depth.AsSpan(y * picture.Width, picture.Width);
            for (var x = left; x <= right; x++, a += stepA, b += stepB)
            {
                if (a < 0 || b < 0 || a + b > 1)
                    continue;
                var distance = a * t.A.Z + b * t.B.Z + (1 - a - b) * t.C.Z;
                if (distance >= depths[x])
                    continue;
                depths[x] = distance;
                row[x] = t.Colour;
            }
        }
    }

    private static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C, Rgba Colour)
    {
        /// <summary>Converts from metres, with y up, to pixels, with y down.</summary>
        public Triangle Placed(Vector3 centre, float scale, float middle)
        {
            return new Triangle(Place(A), Place(B), Place(C), Colour);

            Vector3 Place(Vector3 corner) =>
                new(middle + (corner.X - centre.X) * scale, middle - (corner.Y - centre.Y) * scale, corner.Z);
        }
    }
}
