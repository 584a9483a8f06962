using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Engine.Objects;

/// <summary>
/// An object that is built by code, and from which others are copied. The original is never active. Changes to it apply to later
/// copies.
/// </summary>
public sealed class Template
{
    private static readonly Dictionary<string, Template> ByName = [];
    private readonly Action<SceneObject> build;
    private SceneObject? original;

    public Template(string name, Action<SceneObject> build)
    {
        Name = name;
        this.build = build;
        AssetId = new Guid(SHA256.HashData(Encoding.UTF8.GetBytes(name)).AsSpan(0, 16));
        if (!ByName.TryAdd(name, this))
            throw new ArgumentException($"There are two templates named {name}.");
    }

    public string Name { get; }

    /// <summary>Derived from the name, so that it is the same in every process.</summary>
    public Guid AssetId { get; }

    public SceneObject Original
    {
        get
        {
            if (!original.IsAlive())
                original = Build();
            return original;
        }
    }

    public static Template? Find(string name) => ByName.GetValueOrDefault(name);

    public static Template? Find(Guid assetId) => ByName.Values.FirstOrDefault(template => template.AssetId == assetId);

    /// <summary>Creates a copy at a position and rotation in the world.</summary>
    public SceneObject Place(
        Vector3 at = default, Quaternion? turned = null, SceneObject? parent = null, Action<SceneObject>? prepare = null) =>
        Original.Copy(at, turned ?? Quaternion.Identity, parent, prepare);

    public override string ToString() => Name;

    private SceneObject Build()
    {
        var scene = SceneSpace.Current;
        SceneSpace.Current = SceneSpace.Templates;
        try
        {
            var made = new SceneObject(Name) { Template = this };
            build(made);
            return made;
        }
        finally
        {
            SceneSpace.Current = scene;
        }
    }
}
