namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// A field that the server sends to all clients when it changes. It can have a change hook, a function that is called with the
/// new value while the field still has the old one. The hook may store another value instead. The hook runs on clients for each
/// update, but not for the initial state of a new object. On a host, which is server and client in one, it runs once, during the
/// assignment. On a server without a client, only <see cref="Change"/> runs it.
/// </summary>
public sealed class Synced<T> : SyncedPart
{
    private readonly NetComponent component;
    private readonly uint bit;
    private readonly WireFormat<T> format;
    private readonly Action<T>? changed;
    private T value;
    private T received;
    private bool isInHook;
    private bool wasStored;

    internal Synced(NetComponent component, uint bit, WireFormat<T> format, Action<T>? changed, T initial)
    {
        this.component = component;
        this.bit = bit;
        this.format = format;
        this.changed = changed;
        value = received = initial;
    }

    /// <summary>
    /// Setting it marks the field as changed if the value differs. It can also be set before spawning. On a client it
    /// affects only that client.
    /// </summary>
    public T Value
    {
        get => value;
        set
        {
            if (NetServer.HasLocalClient)
                Change(value);
            else
                Store(value);
        }
    }

    internal override uint Bits => bit;

    internal override uint News => EqualityComparer<T>.Default.Equals(value, received) ? 0 : bit;

    internal override bool HasHook => changed is not null;

    public static implicit operator T(Synced<T> field) => field.value;

    /// <summary>
    /// Stores the value and runs the change hook exactly once, also on clients and on a server without a client.
    /// </summary>
    public void Change(T to)
    {
        if (changed is null || isInHook)
        {
            Store(to);
            return;
        }
        isInHook = true;
        wasStored = false;
        try
        {
            changed(to);
        }
        finally
        {
            isInHook = false;
            if (!wasStored)
                Store(to);
        }
    }

    /// <summary>Stores the value without sending it. Clients that join later get it.</summary>
    public void SetQuietly(T to) => value = to;

    public override string ToString() => value?.ToString() ?? "";

    internal override void Write(NetWriter writer) => format.Write(writer, value);

    internal override void Read(NetReader reader) => received = format.Read(reader);

    internal override void Store(uint changes, bool runHooks) => Receive(received, runHooks);

    internal void Receive(T from, bool runHook)
    {
        if (!runHook)
        {
            value = from;
            return;
        }
        try
        {
            Change(from);
        }
        catch (Exception e)
        {
            Log.Exception(e, component);
        }
    }

    private void Store(T to)
    {
        wasStored = true;
        if (EqualityComparer<T>.Default.Equals(value, to))
            return;
        value = to;
        component.MarkDirty(bit);
    }
}
