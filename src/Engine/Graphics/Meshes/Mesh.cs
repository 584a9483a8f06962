namespace Ironvale.Engine.Graphics;

/// <summary>
/// Triangles with a colour and a normal at each corner, three corners each, clockwise seen from outside.
/// Plain data that exists without a window too. The colour's opacity tells how much of the renderer's paint shows there.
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

    /// <summary>Call <see cref="Change"/> after writing to them.</summary>
    public Rgba[] Colours { get; }

    /// <summary>From the texture's top left corner; call <see cref="Change"/> after writing to them.</summary>
    public Vector2[]? TextureCoordinates { get; }

    public Bounds Bounds { get; } = Bounds.Empty;

    /// <summary>What the drawing side keeps for it.</summary>
    internal IDisposable? OnCard { get; set; }

    /// <summary>Grows with each change, so that the renderer knows when to take the mesh anew.</summary>
    internal int Version { get; private set; }

    /// <summary>Shows what was written to the colours and texture coordinates. Positions and normals never change.</summary>
    public void Change() => Version++;

    /// <summary>The same shape with colours and texture coordinates of its own.</summary>
    public Mesh Copy() =>
        new(Name, Positions, Normals, [.. Colours], TextureCoordinates is null ? null : [.. TextureCoordinates]);

    public override string ToString() => Name;
}
