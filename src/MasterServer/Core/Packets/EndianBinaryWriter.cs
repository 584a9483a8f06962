/*
 * Encodes numbers through the bit converter into one small buffer, then copies the bytes used to
 * the stream. Unsigned and one-byte types are cast to an overload of the same width, so only the
 * bit pattern matters. Texts are encoded first, because their length in bytes has to precede them.
 * The writer takes over the stream and closes it when disposed.
 */
using System.Text;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>
/// Writes the fields of packets in a given byte order. Texts are preceded by their 16-bit length in bytes. Not
/// thread-safe.
/// </summary>
public sealed class EndianBinaryWriter : IDisposable
{
    /// <summary>
    /// Every number write overwrites this from index 0 and sends only its own width, at most 8
    /// bytes, so leftovers from earlier values never reach the stream.
    /// </summary>
    private readonly byte[] _buffer = new byte[16];
    private bool _disposed;

    public EndianBinaryWriter(EndianBitConverter bitConverter, Stream stream)
        : this(bitConverter, stream, Encoding.UTF8)
    {
    }

    public EndianBinaryWriter(EndianBitConverter bitConverter, Stream stream, Encoding encoding)
    {
        ArgumentNullException.ThrowIfNull(bitConverter);
        ArgumentNullException.ThrowIfNull(stream);
        ArgumentNullException.ThrowIfNull(encoding);
        if (!stream.CanWrite)
            throw new ArgumentException("Stream isn't writable", nameof(stream));
        BitConverter = bitConverter;
        BaseStream = stream;
        Encoding = encoding;
    }

    public EndianBitConverter BitConverter { get; }

    public Encoding Encoding { get; }

    public Stream BaseStream { get; }

    public void Write(bool value) => Write((byte)(value ? 1 : 0));

    public void Write(byte value)
    {
        _buffer[0] = value;
        WriteBuffer(1);
    }

    public void Write(sbyte value) => Write(unchecked((byte)value));

    public void Write(short value)
    {
        BitConverter.CopyBytes(value, _buffer, 0);
        WriteBuffer(2);
    }

    /// <summary>
    /// The cast keeps the bits: 65535 becomes -1, and both are the bytes FF FF.
    /// </summary>
    public void Write(ushort value) => Write(unchecked((short)value));

    public void Write(int value)
    {
        BitConverter.CopyBytes(value, _buffer, 0);
        WriteBuffer(4);
    }

    public void Write(uint value) => Write(unchecked((int)value));

    public void Write(long value)
    {
        BitConverter.CopyBytes(value, _buffer, 0);
        WriteBuffer(8);
    }

    public void Write(ulong value) => Write(unchecked((long)value));

    public void Write(float value)
    {
        BitConverter.CopyBytes(value, _buffer, 0);
        WriteBuffer(4);
    }

    public void Write(double value)
    {
        BitConverter.CopyBytes(value, _buffer, 0);
        WriteBuffer(8);
    }

    /// <summary>Writes the encoded character, without its length.</summary>
    public void Write(char value) => Write([value]);

    /// <summary>Writes the encoded characters, without their length.</summary>
    public void Write(char[] value)
    {
        ArgumentNullException.ThrowIfNull(value);
        Write(Encoding.GetBytes(value));
    }

    /// <summary>Writes the bytes, without their number.</summary>
    public void Write(byte[] value)
    {
        ArgumentNullException.ThrowIfNull(value);
        // Bytes go to the stream without passing through WriteBuffer, so the check is repeated
        // here.
        CheckDisposed();
        BaseStream.Write(value, 0, value.Length);
    }

    /// <summary>Writes a text of at most 32,767 encoded bytes. Throws if it is longer.</summary>
    public void Write(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        var bytes = Encoding.GetBytes(value);
        // Counts encoded bytes, not characters: 20,000 letters of two bytes each in UTF-8 are too
        // long. Checking before the first write means that a refused text leaves nothing in the
        // stream.
        if (bytes.Length > short.MaxValue)
            throw new ArgumentException("String is too long to be written like this");
        // The cast picks the 2-byte overload. Without it the int overload would write 4 bytes, and
        // EndianBinaryReader.ReadString, which expects 2, would take the wrong length.
        Write((short)bytes.Length);
        Write(bytes);
    }

    public void Seek(int offset, SeekOrigin origin)
    {
        CheckDisposed();
        BaseStream.Seek(offset, origin);
    }

    public void Flush()
    {
        CheckDisposed();
        BaseStream.Flush();
    }

    public void Close() => Dispose();

    public void Dispose()
    {
        if (_disposed)
            return;
        // Must come before the flag is set, because Flush throws on a disposed writer.
        Flush();
        _disposed = true;
        BaseStream.Dispose();
    }

    private void WriteBuffer(int count)
    {
        CheckDisposed();
        BaseStream.Write(_buffer, 0, count);
    }

    private void CheckDisposed()
    {
        if (_disposed)
            throw new ObjectDisposedException(nameof(EndianBinaryWriter));
    }
}
