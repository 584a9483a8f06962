namespace Ironvale.Engine.Graphics;

/// <summary>
/// Builds a mesh from simple solids with bevelled edges and flat facets. Colour and placement apply to all shapes that
/// follow. Coordinates are in metres: x right, y up, z forward.
/// </summary>
/// <example>
/// new MeshBuilder().Painted().Box(new(0, 0.6f, 0), new(1.4f, 0.4f, 2.5f), 0.1f)
///     .Plain(0x4A4A4C).BothSides(b => b.Box(new(0.8f, 0.3f, 0), new(0.4f, 0.6f, 2.7f), 0.15f)).Build("hull")
/// </example>
public sealed partial class MeshBuilder
{
    private readonly List<Vector3> positions = [];
    private readonly List<Vector3> normals = [];
    private readonly List<Rgba> colours = [];
    private readonly List<Vector2> texCoords = [];
    private readonly RandomSource random = new(1);
    private Matrix4x4 placement = Matrix4x4.Identity;
    private Color colour = Color.White;
    private float variation = 0.03f;
    private bool isPainted;

    /// <summary>The shapes that follow are drawn in this colour, multiplied by <see cref="MeshRenderer.Paint"/>.</summary>
    public MeshBuilder Painted(int rgb = 0xFFFFFF) => In(Color.FromRgb(rgb), true);

    /// <summary>The shapes that follow are drawn in this colour; <see cref="MeshRenderer.Paint"/> doesn't change it.</summary>
    public MeshBuilder Plain(int rgb) => In(Color.FromRgb(rgb), false);

    public MeshBuilder In(Color colour, bool takesPaint)
    {
        this.colour = colour;
        isPainted = takesPaint;
        return this;
    }

    /// <summary>How much the brightness varies between facets, as a share: 0.03 is 3 percent.</summary>
    public MeshBuilder Vary(float share)
    {
        variation = share;
        return this;
    }

    /// <summary>
    /// Places the shapes that follow: scaled, rotated around y by some degrees, then moved. It replaces the previous
    /// placement.
    /// </summary>
    public MeshBuilder At(Vector3 position, float turn = 0, float scale = 1) =>
        Placed(
            Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn * Rotations.ToRadians)
                * Matrix4x4.CreateTranslation(position));

    public MeshBuilder At(Vector3 position, Quaternion turned) =>
        Placed(Matrix4x4.CreateFromQuaternion(turned) * Matrix4x4.CreateTranslation(position));

    public MeshBuilder Placed(Matrix4x4 placement)
    {
        this.placement = placement;
        return this;
    }

    /// <summary>Removes the placement: the shapes that follow stay at the coordinates that they are given.</summary>
    public MeshBuilder Home() => Placed(Matrix4x4.Identity);

    /// <summary>Builds something twice: as given, and mirrored in x.</summary>
    public MeshBuilder BothSides(Action<MeshBuilder> build)
    {
        var here = placement;
        build(this);
        placement = Matrix4x4.CreateScale(-1, 1, 1) * here;
        build(this);
        return Placed(here);
    }

    /// <summary>Adds a flat polygon. Its corners are given clockwise, seen from outside.</summary>
    public MeshBuilder Facet(params ReadOnlySpan<Vector3> corners)
    {
        var shade = 1 + random.Between(-variation, variation);
        Rgba shaded = new Color(colour.R * shade, colour.G * shade, colour.B * shade, isPainted ? 1 : 0);
        Span<int> order = stackalloc int[Math.Max(0, (corners.Length - 2) * 3)];
        Triangulation.Of(corners, order);
        var mirrored = placement.GetDeterminant() < 0;
        for (var i = 0; i < order.Length; i += 3)
            Triangle(
                corners[order[i]], corners[order[mirrored ? i + 2 : i + 1]], corners[order[mirrored ? i + 1 : i + 2]], shaded);
        return this;
    }

    /// <summary>
    /// A flat picture, such as a sign, flag or screen, visible from its front. It shows a part of the material's texture.
    /// All other shapes of the mesh use the texture's top left pixel.
    /// </summary>
    public MeshBuilder Sheet(Vector3 centre, Vector3 right, Vector3 up, Rect? region = null)
    {
        Cover(positions.Count, Vector2.Zero);
        Facet(centre - right - up, centre - right + up, centre + right + up, centre + right - up);
        var part = region ?? Rect.One;
        for (var i = texCoords.Count; i < positions.Count; i++)
        {
            var from = Vector3.Transform(centre, placement);
            var along = Vector3.TransformNormal(right, placement);
            var above = Vector3.TransformNormal(up, placement);
            var at = positions[i] - from;
            texCoords.Add(part.Centre + part.Size / 2 * new Vector2(
                Vector3.Dot(at, along) / along.LengthSquared(), -Vector3.Dot(at, above) / above.LengthSquared()));
        }
        return this;
    }

    /// <summary>
    /// Adds a finished mesh, without its texture coordinates. <paramref name="muted"/> is the share of the builder's colour that
    /// is mixed into the mesh's colours, from 0 to 1.
    /// </summary>
    public MeshBuilder Add(Mesh mesh, float muted = 0)
    {
        var mirrored = placement.GetDeterminant() < 0;
        for (var i = 0; i < mesh.Positions.Length; i += 3)
        {
            var (second, third) = mirrored ? (i + 2, i + 1) : (i + 1, i + 2);
            Triangle(
                mesh.Positions[i], mesh.Positions[second], mesh.Positions[third],
                muted > 0 ? Mute(mesh.Colours[i], muted) : mesh.Colours[i]);
        }
        return this;
    }

    public Mesh Build(string name)
    {
        if (texCoords.Count == 0)
            return new Mesh(name, [.. positions], [.. normals], [.. colours]);
        Cover(positions.Count, Vector2.Zero);
        return new Mesh(name, [.. positions], [.. normals], [.. colours], [.. texCoords]);
    }

    // Gives the same texture coordinates to all corners that have none yet.
    private void Cover(int corners, Vector2 place)
    {
        while (texCoords.Count < corners)
            texCoords.Add(place);
    }

    // Mixes the builder's colour into another one, but keeps differences in brightness.
    private Rgba Mute(Rgba from, float share)
    {
        Color old = from;
        var light = 0.55f + 0.9f * (0.3f * old.R + 0.6f * old.G + 0.1f * old.B);
        Rgba muted = Color.Lerp(old, new Color(colour.R * light, colour.G * light, colour.B * light), share);
        return muted with { A = from.A };
    }

    private void Triangle(Vector3 a, Vector3 b, Vector3 c, Rgba shade)
    {
        a = Vector3.Transform(a, placement);
        b = Vector3.Transform(b, placement);
        c = Vector3.Transform(c, placement);
        var normal = Vector3.Cross(b - a, c - a);
        if (normal.LengthSquared() < 1e-14f)
            return;
        normal = Vector3.Normalize(normal);
        positions.AddRange([a, b, c]);
        normals.AddRange([normal, normal, normal]);
        colours.AddRange([shade, shade, shade]);
    }
}
