using System.Collections;

namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// The properties of a player, by their numbers. The code that creates a profile decides which properties it has; received data
/// for any other property is ignored.
/// </summary>
public class ObservableProfile : IEnumerable<IObservableProperty>
{
    private readonly Dictionary<short, IObservableProperty> _properties = [];
    private readonly HashSet<IObservableProperty> _notBroadcastedProperties = [];

    public event Action<short, IObservableProperty>? PropertyUpdated;

    /// <summary>Raised after a change, before <see cref="PropertyUpdated"/>.</summary>
    public event Action<ObservableProfile>? Modified;

    /// <summary>
    /// The properties that have changed since this set was last cleared. The code that saves the profile clears it.
    /// </summary>
    public HashSet<IObservableProperty> UnsavedProperties { get; } = [];

    public int PropertyCount => _properties.Count;

    public bool HasDirtyProperties => _notBroadcastedProperties.Count > 0;

    public IObservableProperty? GetProperty(short key) => _properties.GetValueOrDefault(key);

    /// <summary>The property with this number, or null if there is none or it is of another class.</summary>
    public T? GetProperty<T>(short key) where T : class, IObservableProperty => GetProperty(key) as T;

    public void Add(IObservableProperty property) => AddProperty(property);

    public void AddProperty(IObservableProperty property)
    {
        _properties.Add(property.Key, property);
        property.OnDirty += OnDirtyProperty;
    }

    public byte[] ToBytes() =>
        Serializer.Write(writer => Write(writer, _properties.Values, static property => property.ToBytes())).ToBytes();

    public void FromBytes(byte[] data) => SerializablePacket.FromBytes(data, Serializer.Read(reader =>
    {
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var (key, value) = ReadEntry(reader);
            GetProperty(key)?.FromBytes(value);
        }
    }));

    /// <remarks>A fixed name that nothing uses.</remarks>
    public void FromStrings(Dictionary<short, string> values)
    {
        foreach (var (key, value) in values)
            GetProperty(key)?.DeserializeFromString(value);
    }

    /// <remarks>A fixed name that nothing uses.</remarks>
    public Dictionary<short, string> ToStringsDictionary() =>
        _properties.ToDictionary(pair => pair.Key, pair => pair.Value.SerializeToString());

    /// <summary>The changes since <see cref="ClearUpdates"/>, for other copies of this profile.</summary>
    public byte[] GetUpdates() => Serializer.Write(GetUpdates).ToBytes();

    public void GetUpdates(EndianBinaryWriter writer) =>
        Write(writer, _notBroadcastedProperties, static property => property.GetUpdates());

    public void ClearUpdates()
    {
        foreach (var property in _notBroadcastedProperties)
            property.ClearUpdates();
        _notBroadcastedProperties.Clear();
    }

    public void ApplyUpdates(byte[] data) => SerializablePacket.FromBytes(data, Serializer.Read(ApplyUpdates));

    /// <summary>
    /// Applies changes. All of them are read before any is applied. If there are two for the same property, the first one
    /// counts.
    /// </summary>
    public void ApplyUpdates(EndianBinaryReader reader)
    {
        var updates = new OrderedDictionary<short, byte[]>();
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var (key, value) = ReadEntry(reader);
            updates.TryAdd(key, value);
        }
        foreach (var (key, value) in updates)
            GetProperty(key)?.ApplyUpdates(value);
    }

    public IEnumerator<IObservableProperty> GetEnumerator() => _properties.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected virtual void OnDirtyProperty(IObservableProperty property)
    {
        _notBroadcastedProperties.Add(property);
        UnsavedProperties.Add(property);
        Modified?.Invoke(this);
        PropertyUpdated?.Invoke(property.Key, property);
    }

    private static void Write(
        EndianBinaryWriter writer, IReadOnlyCollection<IObservableProperty> properties, Func<IObservableProperty, byte[]> toBytes)
    {
        writer.Write(properties.Count);
        foreach (var property in properties)
        {
            var data = toBytes(property);
            writer.Write(property.Key);
            writer.Write(data.Length);
            writer.Write(data);
        }
    }

    private static (short Key, byte[] Data) ReadEntry(EndianBinaryReader reader)
    {
        var key = reader.ReadInt16();
        return (key, reader.ReadBytes(reader.ReadInt32()));
    }
}
