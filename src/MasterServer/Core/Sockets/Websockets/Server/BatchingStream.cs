using System.Runtime.CompilerServices;

namespace Ironvale.MasterServer.Core.Sockets;

/// <summary>
/// A network stream that combines small reads and writes, so that many websocket frames need only one system call. It
/// reads ahead, and collects writes while <see cref="HoldsBack"/> is set. There may be one reader and one writer at a
/// time, as the websocket ensures.
/// </summary>
internal sealed class BatchingStream(Stream inner) : Stream
{
    private const int ReadAhead = 4096;
    private const int MostHeldBack = 32 * 1024;

    private readonly FrameCosts _costs = new();
    private readonly byte[] _read = new byte[ReadAhead];
    private int _readStart;
    private int _readEnd;
    private byte[] _held = [];
    private int _heldCount;

    /// <summary>
    /// Whether writes are collected. Set it while further frames follow, and reset it before the last one.
    /// </summary>
    public bool HoldsBack { get; set; }

    /// <summary>
    /// Called with the computing time in milliseconds that received data costs. No more is read until the task completes.
    /// </summary>
    public Func<double, Task>? Pay { get; set; }

    public override bool CanRead => true;

    public override bool CanSeek => false;

    public override bool CanWrite => true;

    public override long Length => throw new NotSupportedException();

    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
    {
        if (_readStart < _readEnd)
            return new ValueTask<int>(TakeRead(buffer));
        // A large message is read directly into its buffer. A read into a buffer of length 0 only waits for data.
        return buffer.Length is 0 or >= ReadAhead
            ? ReadStraight(buffer, cancellationToken)
            : FillAndTake(buffer, cancellationToken);
    }

    public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default)
    {
        if (!HoldsBack && _heldCount == 0)
            return inner.WriteAsync(buffer, cancellationToken);
        if (_heldCount + buffer.Length > MostHeldBack)
            return WriteWithHeld(buffer, cancellationToken);
        if (_held.Length < _heldCount + buffer.Length)
            Array.Resize(ref _held, Math.Max(1024, 2 * (_heldCount + buffer.Length)));
        buffer.CopyTo(_held.AsMemory(_heldCount));
        _heldCount += buffer.Length;
        return default;
    }

    public override Task FlushAsync(CancellationToken cancellationToken) =>
        HoldsBack || _heldCount == 0 ? Task.CompletedTask : WriteHeld(cancellationToken).AsTask();

    public override Task<int> ReadAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
        ReadAsync(buffer.AsMemory(offset, count), cancellationToken).AsTask();

    public override Task WriteAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
        WriteAsync(buffer.AsMemory(offset, count), cancellationToken).AsTask();

    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    public override void Flush() => throw new NotSupportedException();

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

    public override void SetLength(long value) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            inner.Dispose();
        base.Dispose(disposing);
    }

    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    private async ValueTask<int> FillAndTake(Memory<byte> buffer, CancellationToken cancellationToken)
    {
        _readStart = 0;
        var read = inner.ReadAsync(_read, cancellationToken);
        var hadToWait = !read.IsCompleted;
        _readEnd = await read;
        await PayFor(_read.AsSpan(0, _readEnd), hadToWait, cancellationToken);
        return TakeRead(buffer);
    }

    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    private async ValueTask<int> ReadStraight(Memory<byte> buffer, CancellationToken cancellationToken)
    {
        var read = inner.ReadAsync(buffer, cancellationToken);
        var hadToWait = !read.IsCompleted;
        var count = await read;
        await PayFor(buffer.Span[..count], hadToWait, cancellationToken);
        return count;
    }

    private Task PayFor(ReadOnlySpan<byte> bytes, bool hadToWait, CancellationToken cancellationToken) =>
        Pay is null || bytes.IsEmpty ? Task.CompletedTask : Pay(_costs.Of(bytes, hadToWait)).WaitAsync(cancellationToken);

    private int TakeRead(Memory<byte> buffer)
    {
        var count = Math.Min(buffer.Length, _readEnd - _readStart);
        _read.AsMemory(_readStart, count).CopyTo(buffer);
        _readStart += count;
        return count;
    }

    private async ValueTask WriteWithHeld(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken)
    {
        await WriteHeld(cancellationToken);
        await inner.WriteAsync(buffer, cancellationToken);
    }

    private ValueTask WriteHeld(CancellationToken cancellationToken)
    {
        var count = _heldCount;
        _heldCount = 0;
        return inner.WriteAsync(_held.AsMemory(0, count), cancellationToken);
    }
}
