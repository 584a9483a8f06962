namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The objects with a <see cref="ModelOutline"/> in one camera's picture. One instance serves all frames.</summary>
internal sealed class OutlinedMeshes
{
    // The directions in which copies of a mesh are moved. Where they stick out behind it, they form a line of even width.
    private static readonly Vector2[] Sides =
        [new(1, 0), new(0.7f, 0.7f), new(0, 1), new(-0.7f, 0.7f), new(-1, 0), new(-0.7f, -0.7f), new(0, -1), new(0.7f, -0.7f)];

    // Around each line, so that a white one shows on snow too. In pixels of a picture that is 720 high.
    private const float RimWidth = 1.5f;
    private static readonly Color Rim = Color.FromRgb(0x10151F);

    // Lines are drawn this much nearer to the viewer, in metres, so that the ground around a thing doesn't hide them.
    private const float Nearer = 0.45f;

    /// <summary>The moved copies, in the colours of the line and of its rim.</summary>
    public VisibleMeshes Lines { get; } = new();

    /// <summary>The shapes that show where the things are hidden.</summary>
    public VisibleMeshes Shades { get; } = new();

    /// <summary>The transformation from the world to the picture for lines that scenery can hide.</summary>
    public Matrix4x4 ToNearerPicture { get; private set; }

    /// <summary>The things themselves, which are drawn over both.</summary>
    public VisibleMeshes Things { get; } = new();

    public void Find(Camera camera, CameraView view)
    {
        Lines.Clear();
        Shades.Clear();
        Things.Clear();
        ToNearerPicture = Matrix4x4.CreateTranslation(view.Forward * -Nearer) * view.ToPicture;
        // All rims lie below all lines.
        foreach (var outline in ModelOutline.Running)
            AddLines(outline, camera, view, outline.Width + RimWidth, Rim);
        foreach (var outline in ModelOutline.Running)
        {
            AddLines(outline, camera, view, outline.Width, outline.Colour);
            if (!IsSeen(outline, camera))
                continue;
            foreach (var part in outline.FindParts())
            {
                Add(Shades, part, outline.Shade);
                Add(Things, part);
            }
        }
    }

    private static bool IsSeen(ModelOutline outline, Camera camera) => Layers.Contains(camera.LayerMask, outline.Object.Layer);

    private void AddLines(ModelOutline outline, Camera camera, CameraView view, float width, Color colour)
    {
        if (outline.Width <= 0 || !IsSeen(outline, camera))
            return;
        var metres = width / 360 * HalfHeightAt(camera, view, outline.Object.Position);
        foreach (var part in outline.FindParts())
            AddLine(part, view, metres, colour);
    }

    private void AddLine(MeshRenderer part, CameraView view, float metres, Color colour)
    {
        var first = Lines.Instances.Length;
        var instance = part.Refresh(out _) with { Paint = colour };
        foreach (var side in Sides)
        {
            var shift = (view.Right * side.X + view.Up * side.Y) * metres;
            var moved = instance;
            moved.X.W += shift.X;
            moved.Y.W += shift.Y;
            moved.Z.W += shift.Z;
            Lines.Add(moved);
        }
        Lines.Close(part.Mesh!, part.Material, first);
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
