/*
 * Supplies the key and the change event, and leaves storing and serializing the value to
 * subclasses.
 */
namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>The base class of the values in a player's profile.</summary>
public abstract class ObservableBase(short key) : IObservableProperty
{
    public event Action<IObservableProperty>? OnDirty;

    public short Key { get; } = key;

    public abstract byte[] ToBytes();

    public abstract void FromBytes(byte[] data);

    public abstract string SerializeToString();

    public abstract void DeserializeFromString(string value);

    public abstract byte[] GetUpdates();

    public abstract void ApplyUpdates(byte[] data);

    public abstract void ClearUpdates();

    /// <summary>
    /// Subclasses need this because C# lets only the declaring class raise an event. Handlers run
    /// before it returns.
    /// </summary>
    protected void MarkDirty() => OnDirty?.Invoke(this);
}
