namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// A value of a profile, identified by a number. It can be written as a whole, or only its changes since
/// <see cref="ClearUpdates"/>.
/// </summary>
public interface IObservableProperty
{
    /// <summary>
    /// Raised when the value is changed, also by <see cref="ApplyUpdates"/>. Some classes raise it in <see cref="FromBytes"/>
    /// too.
    /// </summary>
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
