namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Flags that are sent together in one byte. Like every field, each flag also has a bit in the mask that says which fields of the
/// component have changed. An update changes only the flags whose bits are set in that mask.
/// </summary>
public sealed class SyncedFlags : SyncedPart
{
    private readonly NetComponent component;
    private readonly List<Synced<bool>> flags = [];
    private uint bits;
    private byte received;

    internal SyncedFlags(NetComponent component) => this.component = component;

    internal override uint Bits => bits;

    internal override uint News
    {
        get
        {
            var news = 0u;
            for (var i = 0; i < flags.Count; i++)
                news |= flags[i].Value == IsReceived(i) ? 0 : flags[i].Bits;
            return news;
        }
    }

    /// <summary>
    /// Adds a flag with the given bit in the mask. In the byte it takes the next free bit, starting with the lowest.
    /// </summary>
    public Synced<bool> Flag(uint bit, Action<bool>? changed = null, bool initial = false)
    {
        if (flags.Count == 8)
            throw new InvalidOperationException($"{component.GetType().Name} has more than eight flags in one byte.");
        var flag = new Synced<bool>(component, bit, Wire.Bool, changed, initial);
        flags.Add(flag);
        bits |= bit;
        return flag;
    }

    internal override void Write(NetWriter writer)
    {
        var together = 0;
        for (var i = 0; i < flags.Count; i++)
            together |= flags[i].Value ? 1 << i : 0;
        writer.Write((byte)together);
    }

    internal override void Read(NetReader reader) => received = reader.ReadByte();

    internal override void Store(uint changes, bool runHooks)
    {
        for (var i = 0; i < flags.Count; i++)
        {
            if ((flags[i].Bits & changes) != 0)
                flags[i].Receive(IsReceived(i), runHooks);
        }
    }

    private bool IsReceived(int flag) => (received >> flag & 1) != 0;
}
