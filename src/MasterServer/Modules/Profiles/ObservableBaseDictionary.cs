using System.Text.Json.Nodes;

namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// A dictionary of which only the changed entries are sent after a change. Changes received from other machines aren't sent
/// again.
/// </summary>
public abstract class ObservableBaseDictionary<TKey, TValue>(
    short key, Dictionary<TKey, TValue>? defaultValues = null) : ObservableBase(key)
    where TKey : notnull
{
    private const byte SetOperation = 0;
    private const byte RemoveOperation = 1;

    private readonly Dictionary<TKey, TValue> _values = new(defaultValues ?? []);
    private readonly Queue<UpdateEntry> _updates = [];

    public IReadOnlyCollection<TValue> Values => _values.Values;

    /// <summary>A copy of all entries.</summary>
    public List<KeyValuePair<TKey, TValue>> Pairs => [.. _values];

    /// <summary>The dictionary itself. Changes made to it directly aren't sent.</summary>
    public Dictionary<TKey, TValue> UnderlyingDictionary => _values;

    /// <summary>Sets a value. Null removes the key.</summary>
    public void SetValue(TKey key, TValue? value)
    {
        if (value is null)
        {
            Remove(key);
            return;
        }
        _values[key] = value;
        MarkDirty();
        _updates.Enqueue(new UpdateEntry(SetOperation, key, value));
    }

    public void Remove(TKey key)
    {
        _values.Remove(key);
        MarkDirty();
        _updates.Enqueue(new UpdateEntry(RemoveOperation, key, default));
    }

    /// <summary>The value for a key; the default of its type if the key is missing.</summary>
    public TValue? GetValue(TKey key) => _values.GetValueOrDefault(key);

    public override byte[] ToBytes() => Serializer.Write(writer =>
    {
        writer.Write(_values.Count);
        foreach (var (key, value) in _values)
        {
            WriteKey(key, writer);
            WriteValue(value, writer);
        }
    }).ToBytes();

    /// <summary>Reads entries. Keys that the data doesn't contain stay.</summary>
    public override void FromBytes(byte[] data) => SerializablePacket.FromBytes(data, Serializer.Read(reader =>
    {
        for (var left = reader.ReadInt32(); left > 0; left--)
        {
            var key = ReadKey(reader);
            _values[key] = ReadValue(reader);
        }
    }));

    public override byte[] GetUpdates() => Serializer.Write(writer =>
    {
        writer.Write(_updates.Count);
        foreach (var update in _updates)
        {
            writer.Write(update.Operation);
            WriteKey(update.Key, writer);
            if (update.Operation != RemoveOperation)
                WriteValue(update.Value!, writer);
        }
    }).ToBytes();

    public override void ApplyUpdates(byte[] data)
    {
        SerializablePacket.FromBytes(data, Serializer.Read(reader =>
        {
            for (var left = reader.ReadInt32(); left > 0; left--)
            {
                var operation = reader.ReadByte();
                var key = ReadKey(reader);
                if (operation == RemoveOperation)
                    _values.Remove(key);
                else
                    _values[key] = ReadValue(reader);
            }
        }));
        MarkDirty();
    }

    public override void ClearUpdates() => _updates.Clear();

    /// <summary>The entries as a JSON object.</summary>
    public override string SerializeToString()
    {
        var json = new JsonObject();
        foreach (var (key, value) in _values)
            json[key.ToString()!] = JsonValue.Create(value);
        return json.ToJsonString();
    }

    /// <summary>Reads entries from a JSON object. Any other text is ignored.</summary>
    public override void DeserializeFromString(string value)
    {
        if (TryParse(value) is not JsonObject json)
            return;
        foreach (var (name, member) in json)
            _values[ParseKey(name)] = member!.GetValue<TValue>();
    }

    protected abstract void WriteValue(TValue value, EndianBinaryWriter writer);

    protected abstract TValue ReadValue(EndianBinaryReader reader);

    protected abstract void WriteKey(TKey key, EndianBinaryWriter writer);

    protected abstract TKey ReadKey(EndianBinaryReader reader);

    protected abstract TKey ParseKey(string text);

    private static JsonNode? TryParse(string text)
    {
        try
        {
            return JsonNode.Parse(text);
        }
        catch (System.Text.Json.JsonException)
        {
            return null;
        }
    }

    private readonly record struct UpdateEntry(byte Operation, TKey Key, TValue? Value);
}
