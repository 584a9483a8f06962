namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The synchronised fields of one class, in the order in which they are sent. An initial state contains all of them. An
/// update contains the packed mask of the component's changes, followed by the fields whose bits are set.
/// </summary>
public sealed class SyncState
{
    private readonly NetComponent component;

    // Whether each update begins with a 0, which says that no field of the base classes has changed.
    private readonly bool startsWithZero;

    private readonly List<SyncedPart> parts = [];
    private uint received;

    internal SyncState(NetComponent component, bool startsWithZero)
    {
        this.component = component;
        this.startsWithZero = startsWithZero;
    }

    /// <param name="bit">
    /// The field's bit in the mask. A derived class may use a bit again; then both fields are sent when either changes.
    /// </param>
    /// <param name="format">
    /// The field's format; by default that of its type. Texts need <see cref="Wire.Text"/>, which says how long they may be.
    /// </param>
    /// <param name="changed">
    /// Called on clients with the new value before an update is stored. On a host, which is a server that also plays, it is
    /// called during the assignment. See <see cref="Synced{T}"/>.
    /// </param>
    /// <param name="initial">The value in a new component.</param>
    public Synced<T> Field<T>(uint bit, WireFormat<T>? format = null, Action<T>? changed = null, T initial = default!)
    {
        var field = new Synced<T>(component, bit, format ?? DefaultOf<T>(), changed, initial);
        parts.Add(field);
        return field;
    }

    /// <summary>Adds a list. It is always sent as a whole, with a 16-bit count.</summary>
    /// <param name="bit">The list's bit in the mask.</param>
    /// <param name="format">The format of the items.</param>
    /// <param name="changed">Called on clients after an update has replaced the items.</param>
    public SyncedList<T> List<T>(uint bit, WireFormat<T>? format = null, Action? changed = null)
    {
        var list = new SyncedList<T>(component, bit, format ?? DefaultOf<T>(), changed);
        parts.Add(list);
        return list;
    }

    /// <summary>Adds a byte that contains up to eight flags. It is sent when any of them has changed.</summary>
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

    private WireFormat<T> DefaultOf<T>() => typeof(T) == typeof(string)
        ? throw new ArgumentException(
            $"{component.GetType().Name} doesn't say how long a synchronised text may be: give its field the format Wire.Text.")
        : Wire.Default<T>();

    /// <summary>
    /// Stores the state after a reconnection. A client keeps its objects while it is disconnected, so the state is handled like
    /// an update that contains everything that has changed. Fields without a function for changes are stored first, so that the
    /// functions of the others find them up to date.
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
