namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// A number that can be changed by whole amounts. Unlike an <see cref="ObservableInt"/>, it also counts as changed when it is
/// read from bytes.
/// </summary>
/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class ObservableFloat(short key, int defaultValue = 0) : ObservableBase(key)
{
    public float Value { get; private set; } = defaultValue;

    public void Set(int value) => SetValue(value);

    public void Add(int amount) => SetValue(Value + amount);

    /// <summary>Subtracts an amount. Returns false, and changes nothing, if the value is smaller.</summary>
    public bool TryTake(int amount)
    {
        // Written this way, the condition is also true if the value is NaN.
        if (!(Value >= amount))
            return false;
        Add(-amount);
        return true;
    }

    public override byte[] ToBytes() => Serializer.Write(writer => writer.Write(Value)).ToBytes();

    public override void FromBytes(byte[] data) => SetValue(EndianBitConverter.Big.ToSingle(data, 0));

    public override string SerializeToString() => Value.ToString();

    public override void DeserializeFromString(string value) => Value = float.Parse(value);

    public override byte[] GetUpdates() => ToBytes();

    public override void ApplyUpdates(byte[] data)
    {
        FromBytes(data);
        MarkDirty();
    }

    public override void ClearUpdates()
    {
    }

    private void SetValue(float value)
    {
        Value = value;
        MarkDirty();
    }
}
