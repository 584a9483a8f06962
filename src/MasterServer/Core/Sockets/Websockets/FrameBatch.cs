namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A list of websocket frames in one reusable buffer. Separate arrays would cause much garbage collection on a busy server. Not
/// thread-safe.
/// </summary>
internal sealed class FrameBatch
{
    private const int KeptCapacity = 16 * 1024;

    private readonly List<int> _ends = [];
    private byte[] _bytes = [];

    public int Count => _ends.Count;

    public int Length { get; private set; }

    /// <summary>The frame with this index. Its data is valid until the list changes.</summary>
    public ReadOnlyMemory<byte> this[int index]
    {
        get
        {
            var start = index == 0 ? 0 : _ends[index - 1];
            return _bytes.AsMemory(start, _ends[index] - start);
        }
    }

    public void Add(ReadOnlySpan<byte> frame)
    {
        Reserve(frame.Length);
        frame.CopyTo(_bytes.AsSpan(Length));
        Length += frame.Length;
        _ends.Add(Length);
    }

    public void Add(FrameBatch others)
    {
        Reserve(others.Length);
        others._bytes.AsSpan(0, others.Length).CopyTo(_bytes.AsSpan(Length));
        foreach (var end in others._ends)
            _ends.Add(Length + end);
        Length += others.Length;
    }

    public void Clear()
    {
        _ends.Clear();
        Length = 0;
        if (_bytes.Length > KeptCapacity)
            _bytes = [];
    }

    private void Reserve(int more)
    {
        if (_bytes.Length < Length + more)
            Array.Resize(ref _bytes, Math.Max(256, 2 * (Length + more)));
    }
}
