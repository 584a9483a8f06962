namespace Ironvale.Players;

/// <summary>
/// Puts together long data that travels in several messages. The first byte of each tells whether more follows.
/// </summary>
internal sealed class Parts
{
    /// <summary>The most bytes of a message, by direction. The master server refuses longer ones.</summary>
    public const int LongestToMaster = 8 * 1024;
    public const int LongestToDevice = 32 * 1024;

    private const byte Last = 0;
    private const byte More = 1;
    private const byte Wanted = 2;

    private MemoryStream m_data = new();

    /// <summary>The message with which a device asks for the next part of an answer.</summary>
    public static byte[] Next => [Wanted];

    public long Length => m_data.Length;

    public static bool IsNext(byte[] part) => part is [Wanted];

    public static byte[][] Split(byte[] data, int longest)
    {
        var parts = data.Chunk(longest).ToArray();
        return [.. parts.Select((part, i) => (byte[])[i < parts.Length - 1 ? More : Last, .. part])];
    }

    /// <summary>Adds the next part. Returns whether it was the last one.</summary>
    public bool Add(byte[] part)
    {
        m_data.Write(part.AsSpan(1));
        return part[0] == Last;
    }

    public byte[] Take()
    {
        var all = m_data.ToArray();
        m_data = new MemoryStream();
        return all;
    }
}
