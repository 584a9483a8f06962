namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A whole number in a player's profile. Setting it counts as a change even if the value stays the same.</summary>
/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class ObservableInt(short key, int defaultValue = 0) : ObservableBase(key)
{
    public int Value { get; private set; } = defaultValue;

    public void Set(int value)
    {
        Value = value;
        MarkDirty();
    }

    public void Add(int amount) => Set(Value + amount);

    /// <summary>Subtracts an amount. Returns false, and changes nothing, if the value is smaller.</summary>
    public bool TryTake(int amount)
    {
        if (Value < amount)
            return false;
        Add(-amount);
        return true;
    }

    public override byte[] ToBytes() => EndianBitConverter.Big.GetBytes(Value);

    public override void FromBytes(byte[] data) => Value = EndianBitConverter.Big.ToInt32(data, 0);

    public override string SerializeToString() => Value.ToString();

    public override void DeserializeFromString(string value) => Value = int.Parse(value);

    public override byte[] GetUpdates() => ToBytes();

    public override void ApplyUpdates(byte[] data)
    {
        FromBytes(data);
        MarkDirty();
    }

    public override void ClearUpdates()
    {
    }
}
