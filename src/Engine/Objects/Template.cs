using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Engine.Objects;

/// <summary>An object that code can build any number of times.</summary>
public sealed class Template
{
    private static readonly Dictionary<string, Template> ByName = [];

    // The template that is being built.
    private static Template? current;

    private readonly Action<SceneObject> build;
    private readonly List<object> shared = [];
    private int nextShared;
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

    /// <summary>An instance that is never active, for code that wants to know how others begin. Changes don't reach others.</summary>
    public SceneObject Original
    {
        get
        {
            if (!original.IsAlive())
                original = Build();
            return original;
        }
    }

    /// <summary>
    /// Whether pools destroy the instances that are given back, instead of keeping them for reuse. Units live once: they gather so
    /// much state that something of a former life would always be left.
    /// </summary>
    public bool LivesOnce { get; init; }

    public static Template? Find(string name) => ByName.GetValueOrDefault(name);

    public static Template? Find(Guid assetId) => ByName.Values.FirstOrDefault(template => template.AssetId == assetId);

    /// <summary>
    /// Builds an instance. Its name ends with "(Clone)". <paramref name="prepare"/> can change it before it is activated. It stays
    /// inactive if the template switches it off, or if <paramref name="activate"/> is false.
    /// </summary>
    public SceneObject Make(SceneObject? parent = null, Action<SceneObject>? prepare = null, bool activate = true)
    {
        var made = Build();
        made.Name = Name + "(Clone)";
        made.Enter(parent, prepare, activate);
        return made;
    }

    /// <summary>Builds an instance at a position and rotation in the world.</summary>
    public SceneObject Place(
        Vector3 at = default, Quaternion? turned = null, SceneObject? parent = null, Action<SceneObject>? prepare = null) =>
        Make(parent, made =>
        {
            made.SetPose(at, turned ?? Quaternion.Identity);
            prepare?.Invoke(made);
        });

    /// <summary>
    /// Makes a thing that all instances of the template that is being built have in common, such as a mesh. It is made for the
    /// first instance. The others get the same, so a template must always ask for the same things in the same order.
    /// </summary>
    public static T Share<T>(Func<T> make) where T : class => current is null ? make() : current.NextShared(make);

    public override string ToString() => Name;

    private T NextShared<T>(Func<T> make) where T : class
    {
        if (nextShared == shared.Count)
        {
            // What the thing itself consists of isn't asked for again.
            current = null;
            try
            {
                shared.Add(make());
            }
            finally
            {
                current = this;
            }
        }
        return (T)shared[nextShared++];
    }

    private SceneObject Build()
    {
        var (scene, outer) = (SceneSpace.Current, current);
        SceneSpace.Current = SceneSpace.Templates;
        current = this;
        nextShared = 0;
        try
        {
            var made = new SceneObject(Name) { Template = this };
            build(made);
            return made;
        }
        finally
        {
            SceneSpace.Current = scene;
            current = outer;
        }
    }
}
