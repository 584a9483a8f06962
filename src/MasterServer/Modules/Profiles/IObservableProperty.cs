namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// A value in a player's profile, identified by a number. <see cref="ToBytes"/> returns the whole value;
/// <see cref="GetUpdates"/> returns at least its changes since the last call of <see cref="ClearUpdates"/>.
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
