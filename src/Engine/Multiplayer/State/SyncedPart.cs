namespace Ironvale.Engine.Multiplayer;

/// <summary>One or more fields of a <see cref="SyncState"/> that are always sent together.</summary>
public abstract class SyncedPart
{
    /// <summary>The bits of the part's fields in the mask of changed fields. The part is sent when any of them is set.</summary>
    internal abstract uint Bits { get; }

    internal abstract void Write(NetWriter writer);

    /// <summary>Reads the values without applying them; <see cref="Store"/> does that.</summary>
    internal abstract void Read(NetReader reader);

    internal abstract void Store(uint changes, bool runHooks);

    /// <summary>The bits of the fields whose read values differ from the current ones.</summary>
    internal abstract uint News { get; }

    /// <summary>Whether the part may have a hook, a function that is called when a value changes.</summary>
    internal virtual bool HasHook => true;
}
