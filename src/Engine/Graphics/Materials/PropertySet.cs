namespace Ironvale.Engine.Graphics;

/// <summary>
/// Named values for the shaders, such as "_CamoScale". A material has a set. A renderer may have its own, whose values
/// take precedence.
/// </summary>
public sealed class PropertySet
{
    private static readonly Dictionary<string, int> Ids = [];

    private readonly Dictionary<int, Vector4> values = [];

    /// <summary>Increases when a value changes.</summary>
    internal int Version { get; private set; }

    /// <summary>The number of a name in this process. Using it in each frame avoids looking up the name.</summary>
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

    /// <summary>All four numbers of a value; zero if it was never set.</summary>
    public Vector4 Get(int id) => values.GetValueOrDefault(id);

    public Vector4 Get(string name) => Get(Id(name));

    public float GetFloat(string name) => Get(name).X;
}
