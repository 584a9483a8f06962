namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// One value of a profile, under a code. It knows its whole value and what changed since the changes were last cleared.
/// </summary>
public interface IObservableProperty
{
    /// <summary>Raised by every change made through the property's own operations.</summary>
    event Action<IObservableProperty>? OnDirty;

    short Key { get; }

    byte[] ToBytes();

    void FromBytes(byte[] data);

    string SerializeToString();

    void DeserializeFromString(string value);

    byte[] GetUpdates();

    void ApplyUpdates(byte[] data);

    void ClearUpdates();
}
