namespace Ironvale.Engine.Websockets;

/// <summary>
/// A list of websocket frames in one reusable buffer. Separate arrays would cause much garbage collection on a busy server. Not
/// thread-safe.
/// </summary>
public sealed class FrameBatch
{
    private const int KeptCapacity = 16 * 1024;

    private readonly List<int> ends = [];
    private byte[] bytes = [];

    public int Count => ends.Count;

    public int Length { get; private set; }

    /// <summary>The frame with this index. Its data is valid until the list changes.</summary>
    public ReadOnlyMemory<byte> this[int index]
    {
        get
        {
            var start = index == 0 ? 0 : ends[index - 1];
            return bytes.AsMemory(start, ends[index] - start);
        }
    }

    public void Add(ReadOnlySpan<byte> frame)
    {
        Reserve(frame.Length);
        frame.CopyTo(bytes.AsSpan(Length));
        Length += frame.Length;
        ends.Add(Length);
    }

    public void Add(FrameBatch others)
    {
        Reserve(others.Length);
        others.bytes.AsSpan(0, others.Length).CopyTo(bytes.AsSpan(Length));
        foreach (var end in others.ends)
            ends.Add(Length + end);
        Length += others.Length;
    }

    public void Clear()
    {
        ends.Clear();
        Length = 0;
        if (bytes.Length > KeptCapacity)
            bytes = [];
    }

    private void Reserve(int more)
    {
        if (bytes.Length < Length + more)
            Array.Resize(ref bytes, Math.Max(256, 2 * (Length + more)));
    }
}
