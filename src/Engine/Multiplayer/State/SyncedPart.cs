namespace Ironvale.Engine.Multiplayer;

/// <summary>A piece of a <see cref="SyncState"/> that is written and read as one.</summary>
public abstract class SyncedPart
{
    /// <summary>Any of these bits in the mask makes it travel.</summary>
    internal abstract uint Bits { get; }

    internal abstract void Write(NetWriter writer);

    /// <summary>Keeps what it reads aside until <see cref="Store"/>.</summary>
    internal abstract void Read(NetReader reader);

    internal abstract void Store(uint changes, bool runHooks);

    /// <summary>The bits of what was read and differs from what is stored.</summary>
    internal abstract uint News { get; }

    /// <summary>Whether anything may hear of its changes.</summary>
    internal virtual bool HasHook => true;
}
