namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A value of a profile, identified by a number.</summary>
public interface IObservableProperty
{
    /// <summary>Raised when the value is changed.</summary>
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
