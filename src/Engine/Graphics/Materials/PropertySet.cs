namespace Ironvale.Engine.Graphics;

/// <summary>
/// Values that a surface's drawing reads by name, such as "_CamoScale". A material has one set, and each renderer
/// may have one of its own, whose values go before the material's.
/// </summary>
public sealed class PropertySet : ICopiedWithOwner
{
    private static readonly Dictionary<string, int> Ids = [];

    private readonly Dictionary<int, Vector4> values = [];

    /// <summary>Grows when a value really changes.</summary>
    internal int Version { get; private set; }

    /// <summary>The number that stands for a name in this process; with it, access in each frame needs no text.</summary>
    public static int Id(string name)
    {
        if (!Ids.TryGetValue(name, out var id))
        {
            id = Ids.Count;
            Ids.Add(name, id);
        }
        return id;
    }

    public void Set(int id, Vector4 value)
    {
        if (values.TryGetValue(id, out var old) && old == value)
            return;
        values[id] = value;
        Version++;
    }

    public void Set(int id, float value) => Set(id, new Vector4(value));

    public void Set(int id, Color value) => Set(id, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(int id, Rect value) => Set(id, value.ToVector4());

    public void Set(string name, Vector4 value) => Set(Id(name), value);

    public void Set(string name, float value) => Set(Id(name), value);

    public void Set(string name, Color value) => Set(Id(name), value);

    public void Set(string name, Rect value) => Set(Id(name), value);

    public bool TryGet(int id, out Vector4 value) => values.TryGetValue(id, out value);

    /// <summary>All four numbers; zero when it was never set.</summary>
    public Vector4 Get(int id) => values.GetValueOrDefault(id);

    public Vector4 Get(string name) => Get(Id(name));

    public float GetFloat(string name) => Get(name).X;
}
