namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The objects with a <see cref="ModelOutline"/> in one camera's picture. One instance serves all frames.</summary>
internal sealed class OutlinedMeshes
{
    // The directions in which copies of a mesh are moved. The copies stick out behind the mesh and so form a line around it.
    private static readonly Vector2[] Sides =
        [new(1, 0), new(0.7f, 0.7f), new(0, 1), new(-0.7f, 0.7f), new(-1, 0), new(-0.7f, -0.7f), new(0, -1), new(0.7f, -0.7f)];

    // The width of the dark rim around each line, in pixels of a picture that is 720 high. It makes white lines visible on snow.
    private const float RimWidth = 1.5f;
    private static readonly Color Rim = Color.FromRgb(0x10151F);

    // Lines are drawn this much nearer to the viewer, in metres, so that the ground around an object doesn't hide its line.
    private const float Nearer = 0.45f;

    // Something hides an object only if it is at least this much nearer to the viewer, in metres. Smoke and the object's own
    // equipment are nearer by less.
    private const float LeastDistance = 0.7f;

    // Where an object is hidden, its shape is drawn in stripes. Every other stripe is a gap or, in a shape without gaps, darker:
    // it has this share of the brightness.
    private const float DarkStripe = 0.65f;

    // Sorted from the farthest to the nearest, so that an object's line covers what is behind it.
    private readonly List<ModelOutline> outlines = [];
    private readonly Comparison<ModelOutline> farFirst;
    private Vector3 forward;

    public OutlinedMeshes() => farFirst = (one, other) =>
        Vector3.Dot(other.Object.Position, forward).CompareTo(Vector3.Dot(one.Object.Position, forward));

    /// <summary>
    /// For each object, moved copies of it in the colours of the rim and of the line, followed by the object itself as a hole,
    /// which has no opacity.
    /// </summary>
    public VisibleMeshes Lines { get; } = new();

    /// <summary>The shapes that show where the objects are hidden.</summary>
    public VisibleMeshes Shades { get; } = new();

    /// <summary>The objects themselves.</summary>
    public VisibleMeshes Things { get; } = new();

    /// <summary>Transforms lines from the world to the picture, a little nearer to the viewer than they are.</summary>
    public Matrix4x4 ToNearerPicture { get; private set; }

    /// <summary>Transforms the shapes of hidden objects from the world to the picture, also a little nearer.</summary>
    public Matrix4x4 ToPictureOfHidden { get; private set; }

    public void Find(Camera camera, CameraView view)
    {
        Lines.Clear();
        Shades.Clear();
        Things.Clear();
        outlines.Clear();
        foreach (var outline in ModelOutline.Running)
        {
            if (IsSeen(outline, camera))
                outlines.Add(outline);
        }
        if (outlines.Count == 0)
            return;
        ToNearerPicture = Matrix4x4.CreateTranslation(view.Forward * -Nearer) * view.ToPicture;
        ToPictureOfHidden = Matrix4x4.CreateTranslation(view.Forward * -LeastDistance) * view.ToPicture;
        forward = view.Forward;
        outlines.Sort(farFirst);
        foreach (var outline in outlines)
        {
            var parts = outline.FindParts();
            if (outline.Width > 0)
            {
                var pixel = HalfHeightAt(camera, view, outline.Object.Position) / 360;
                AddLines(Lines, parts, view, (outline.Width + RimWidth) * pixel, Rim);
                AddLines(Lines, parts, view, outline.Width * pixel, outline.Colour);
                if (outline.IsSolidWhenHidden)
                    AddLines(Shades, parts, view, outline.Width * pixel, outline.Colour);
                foreach (var part in parts)
                    Add(Lines, part, outline.Colour.WithAlpha(0));
            }
            foreach (var part in parts)
            {
                Add(Shades, part, outline.Shade.WithAlpha(outline.IsSolidWhenHidden ? DarkStripe : 0));
                Add(Things, part);
            }
        }
    }

    private static bool IsSeen(ModelOutline outline, Camera camera) =>
        camera.ShowsOutlines && Layers.Contains(camera.LayerMask, outline.Object.Layer);

    private static void AddLines(VisibleMeshes meshes, List<MeshRenderer> parts, CameraView view, float metres, Color colour)
    {
        foreach (var part in parts)
            AddLine(meshes, part, view, metres, colour);
    }

    private static void AddLine(VisibleMeshes meshes, MeshRenderer part, CameraView view, float metres, Color colour)
    {
        var first = meshes.Instances.Length;
        var instance = part.Refresh(out _) with { Paint = colour };
        foreach (var side in Sides)
        {
            var shift = (view.Right * side.X + view.Up * side.Y) * metres;
            var moved = instance;
            moved.X.W += shift.X;
            moved.Y.W += shift.Y;
            moved.Z.W += shift.Z;
            meshes.Add(moved);
        }
        meshes.Close(part.Mesh!, part.Material, first);
    }

    private static void Add(VisibleMeshes meshes, MeshRenderer part, Color? paint = null)
    {
        var first = meshes.Instances.Length;
        var instance = part.Refresh(out _);
        meshes.Add(paint is { } colour ? instance with { Paint = colour } : instance);
        meshes.Close(part.Mesh!, part.Material, first);
    }

    private static float HalfHeightAt(Camera camera, CameraView view, Vector3 place) => camera.IsOrthographic
        ? camera.HalfHeight
        : Vector3.Dot(place - view.Position, view.Forward) * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
}
