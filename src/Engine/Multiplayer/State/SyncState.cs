namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The synchronised fields of one class, in the order in which they travel. An initial state holds them all. An update
/// holds the component's whole mask of changes, packed, and then the fields whose bits are set.
/// </summary>
public sealed class SyncState
{
    private readonly NetComponent component;
    private readonly bool startsWithZero;
    private readonly List<SyncedPart> parts = [];
    private uint received;

    internal SyncState(NetComponent component, bool startsWithZero)
    {
        this.component = component;
        this.startsWithZero = startsWithZero;
    }

    /// <param name="bit">Its bit in the mask. A derived class may use one again: then both fields travel when either
    /// changes.</param>
    /// <param name="format">How it travels; by default as its type always does.</param>
    /// <param name="changed">Its change hook: see <see cref="Synced{T}"/>.</param>
    /// <param name="initial">Its value in a new component.</param>
    public Synced<T> Field<T>(uint bit, WireFormat<T>? format = null, Action<T>? changed = null, T initial = default!)
    {
        var field = new Synced<T>(component, bit, format ?? Wire.Default<T>(), changed, initial);
        parts.Add(field);
        return field;
    }

    /// <summary>A list that always travels whole, with a 16-bit count.</summary>
    /// <param name="bit">Its bit in the mask.</param>
    /// <param name="format">How each item travels.</param>
    /// <param name="changed">Runs on clients after an update has replaced the items.</param>
    public SyncedList<T> List<T>(uint bit, WireFormat<T>? format = null, Action? changed = null)
    {
        var list = new SyncedList<T>(component, bit, format ?? Wire.Default<T>(), changed);
        parts.Add(list);
        return list;
    }

    /// <summary>One byte that holds up to eight flags; it travels when any of them has changed.</summary>
    public SyncedFlags Flags()
    {
        var flags = new SyncedFlags(component);
        parts.Add(flags);
        return flags;
    }

    internal void Write(NetWriter writer, uint dirty, bool initial)
    {
        if (!initial)
        {
            if (startsWithZero)
                writer.WritePacked(0u);
            writer.WritePacked(dirty);
        }
        foreach (var part in parts)
        {
            if (initial || (part.Bits & dirty) != 0)
                part.Write(writer);
        }
    }

    internal void Read(NetReader reader, bool initial)
    {
        if (!initial && startsWithZero)
            reader.ReadPacked();
        received = initial ? uint.MaxValue : reader.ReadPacked();
        foreach (var part in parts)
        {
            if ((part.Bits & received) != 0)
                part.Read(reader);
        }
    }

    internal void Store(bool initial)
    {
        if (initial && component.Net.HasStarted)
        {
            StoreNews();
            return;
        }
        foreach (var part in parts)
        {
            if ((part.Bits & received) != 0)
                part.Store(received, runHooks: !initial);
        }
    }

    /// <summary>
    /// A client that has lost the connection for a while keeps its objects. What they have missed is one update to them, whose
    /// hooks find all else as it is now.
    /// </summary>
    private void StoreNews()
    {
        var news = parts.Aggregate(0u, static (all, part) => all | part.News);
        foreach (var part in parts.OrderBy(static part => part.HasHook))
        {
            if ((part.Bits & news) != 0)
                part.Store(news, runHooks: true);
        }
    }
}
