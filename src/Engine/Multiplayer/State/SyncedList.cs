/*
 * Keeps arriving items apart from the current ones: Read fills a buffer, and Store later copies it
 * into Items, so News can compare the two in between.
 */
namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// A list that the server sends as a whole. After changing <see cref="Items"/>, call <see cref="MarkDirty"/> once.
/// </summary>
public sealed class SyncedList<T> : SyncedPart
{
    private readonly NetComponent component;
    private readonly uint bit;
    private readonly WireFormat<T> format;
    private readonly Action? changed;
    private readonly List<T> received = [];

    internal SyncedList(NetComponent component, uint bit, WireFormat<T> format, Action? changed)
    {
        this.component = component;
        this.bit = bit;
        this.format = format;
        this.changed = changed;
    }

    public List<T> Items { get; } = [];

    internal override uint Bits => bit;

    /// <summary>
    /// Compares items in order with their default equality, so 1, 2 against 2, 1 counts as news.
    /// </summary>
    internal override uint News => Items.SequenceEqual(received) ? 0 : bit;

    public void MarkDirty() => component.MarkDirty(bit);

    internal override void Write(NetWriter writer)
    {
        // With 65,536 items this throws an OverflowException; unchecked, the count would wrap to
        // 0.
        writer.Write(checked((ushort)Items.Count));
        foreach (var item in Items)
            format.Write(writer, item);
    }

    internal override void Read(NetReader reader)
    {
        received.Clear();
        for (var left = reader.ReadUShort(); left > 0; left--)
            received.Add(format.Read(reader));
    }

    internal override void Store(uint changes, bool runHooks)
    {
        // The list is refilled, not replaced, so references to Items stay valid.
        Items.Clear();
        Items.AddRange(received);
        if (runHooks && changed is not null)
            Guard.Call(changed);
    }
}
