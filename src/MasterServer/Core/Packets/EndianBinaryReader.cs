using System.Text;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>
/// Reads what an <see cref="EndianBinaryWriter"/> has written. The data may come from any machine, so the reader is careful: a
/// wrong length doesn't make it allocate too much memory. Not thread-safe.
/// </summary>
public sealed class EndianBinaryReader : IDisposable
{
    /// <summary>The most bytes that a text can have, because its length is written as a 16-bit number.</summary>
    public const int LongestPossibleText = short.MaxValue;

    private readonly byte[] _buffer = new byte[16];
    private readonly char[] _charBuffer = new char[1];
    private readonly Decoder _decoder;
    private readonly int _minBytesPerChar;
    private bool _disposed;

    public EndianBinaryReader(EndianBitConverter bitConverter, Stream stream)
        : this(bitConverter, stream, Encoding.UTF8)
    {
    }

    public EndianBinaryReader(EndianBitConverter bitConverter, Stream stream, Encoding encoding)
    {
        ArgumentNullException.ThrowIfNull(bitConverter);
        ArgumentNullException.ThrowIfNull(stream);
        ArgumentNullException.ThrowIfNull(encoding);
        if (!stream.CanRead)
            throw new ArgumentException("Stream isn't readable", nameof(stream));
        BitConverter = bitConverter;
        BaseStream = stream;
        Encoding = encoding;
        _decoder = encoding.GetDecoder();
        _minBytesPerChar = encoding is UnicodeEncoding ? 2 : 1;
    }

    public EndianBitConverter BitConverter { get; }

    public Encoding Encoding { get; }

    public Stream BaseStream { get; }

    /// <summary>The most bytes of a text. Reading a longer one throws before any memory is used for it.</summary>
    public int LongestText { get; init; } = LongestPossibleText;

    public bool ReadBoolean() => ReadByte() != 0;

    public byte ReadByte() => ReadBuffer(1)[0];

    public sbyte ReadSByte() => unchecked((sbyte)ReadByte());

    public short ReadInt16() => BitConverter.ToInt16(ReadBuffer(2), 0);

    public ushort ReadUInt16() => BitConverter.ToUInt16(ReadBuffer(2), 0);

    public int ReadInt32() => BitConverter.ToInt32(ReadBuffer(4), 0);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public uint ReadUInt32() => BitConverter.ToUInt32(ReadBuffer(4), 0);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public long ReadInt64() => BitConverter.ToInt64(ReadBuffer(8), 0);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public ulong ReadUInt64() => BitConverter.ToUInt64(ReadBuffer(8), 0);

    public float ReadSingle() => BitConverter.ToSingle(ReadBuffer(4), 0);

    public double ReadDouble() => BitConverter.ToDouble(ReadBuffer(8), 0);

    /// <remarks>A fixed name that nothing uses.</remarks>
    public char ReadChar()
    {
        while (true)
        {
            if (_decoder.GetChars(ReadBuffer(_minBytesPerChar), 0, _minBytesPerChar, _charBuffer, 0) > 0)
                return _charBuffer[0];
        }
    }

    public string ReadString()
    {
        var count = ReadInt16();
        if (count < 0 || count > LongestText)
            throw new InvalidDataException($"A text can't have {count} bytes here.");
        var bytes = new byte[count];
        ReadExactly(bytes, count);
        return Encoding.GetString(bytes);
    }

    /// <summary>Reads the given number of bytes, or fewer if the data ends before.</summary>
    public byte[] ReadBytes(int count)
    {
        CheckDisposed();
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        if (!BaseStream.CanSeek)
            return ReadPieces(count);
        var bytes = new byte[Math.Min(count, Math.Max(0, BaseStream.Length - BaseStream.Position))];
        var read = BaseStream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return read == bytes.Length ? bytes : bytes[..read];
    }

    public void Seek(int offset, SeekOrigin origin)
    {
        CheckDisposed();
        BaseStream.Seek(offset, origin);
    }

    public void Close() => Dispose();

    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        BaseStream.Dispose();
    }

    // Reads from a stream whose length is unknown. The result grows with the data.
    private byte[] ReadPieces(int count)
    {
        using var read = new MemoryStream();
        var piece = new byte[4096];
        while (read.Length < count)
        {
            var got = BaseStream.Read(piece, 0, (int)Math.Min(piece.Length, count - read.Length));
            if (got == 0)
                break;
            read.Write(piece, 0, got);
        }
        return read.ToArray();
    }

    private byte[] ReadBuffer(int count)
    {
        ReadExactly(_buffer, count);
        return _buffer;
    }

    private void ReadExactly(byte[] into, int count)
    {
        CheckDisposed();
        var missing = count - BaseStream.ReadAtLeast(into.AsSpan(0, count), count, throwOnEndOfStream: false);
        if (missing > 0)
            throw new EndOfStreamException($"End of stream reached with {missing} byte{(missing == 1 ? "" : "s")} left to read.");
    }

    private void CheckDisposed()
    {
        if (_disposed)
            throw new ObjectDisposedException(nameof(EndianBinaryReader));
    }
}
