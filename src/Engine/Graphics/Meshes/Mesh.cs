namespace Ironvale.Engine.Graphics;

/// <summary>
/// A list of triangles with a colour and a normal at each corner, clockwise seen from outside. It exists without a window too.
/// The alpha of a corner's colour isn't its opacity: it tells how much the renderer's paint colours the corner, from 0 for not at
/// all to 255 for completely.
/// </summary>
public sealed class Mesh
{
    public Mesh(string name, Vector3[] positions, Vector3[] normals, Rgba[] colours, Vector2[]? textureCoordinates = null)
    {
        Name = name;
        Positions = positions;
        Normals = normals;
        Colours = colours;
        TextureCoordinates = textureCoordinates;
        foreach (var position in positions)
            Bounds = Bounds.Including(position);
    }

    public string Name { get; }

    public Vector3[] Positions { get; }

    public Vector3[] Normals { get; }

    /// <summary>Call <see cref="Change"/> after changing them.</summary>
    public Rgba[] Colours { get; }

    /// <summary>Measured from the texture's top left corner. Call <see cref="Change"/> after changing them.</summary>
    public Vector2[]? TextureCoordinates { get; }

    public Bounds Bounds { get; } = Bounds.Empty;

    /// <summary>The copy on the graphics card.</summary>
    internal IDisposable? OnCard { get; set; }

    /// <summary>Increases with each change, so that the copy on the graphics card is updated.</summary>
    internal int Version { get; private set; }

    /// <summary>
    /// Must be called after the colours or texture coordinates have been changed. Positions and normals never change.
    /// </summary>
    public void Change() => Version++;

    /// <summary>
    /// A mesh with the same shape. Changes of its colours and texture coordinates don't affect the original.
    /// </summary>
    public Mesh Copy() =>
        new(Name, Positions, Normals, [.. Colours], TextureCoordinates is null ? null : [.. TextureCoordinates]);

    public override string ToString() => Name;
}
