using System.Text;

namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A text in a player's profile. Setting it marks it as changed, and so does reading it from bytes.</summary>
/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class ObservableString(short key, string defaultValue = "") : ObservableBase(key)
{
    public string Value { get; private set; } = defaultValue;

    public void Set(string value)
    {
        Value = value;
        MarkDirty();
    }

    public override byte[] ToBytes() => Value.ToBytes();

    public override void FromBytes(byte[] data) => Set(Encoding.UTF8.GetString(data));

    public override string SerializeToString() => Value;

    public override void DeserializeFromString(string value) => Value = value;

    public override byte[] GetUpdates() => ToBytes();

    public override void ApplyUpdates(byte[] data) => FromBytes(data);

    public override void ClearUpdates()
    {
    }
}
