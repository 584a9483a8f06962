using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Websockets;

/// <summary>
/// A network stream that combines small reads and writes, so that many websocket frames need only one system call. It
/// reads ahead, and collects writes while <see cref="HoldsBack"/> is set. There may be one reader and one writer at a
/// time, as the websocket ensures.
/// </summary>
public sealed class BatchingStream(Stream inner) : Stream
{
    private const int ReadAhead = 4096;
    private const int MostHeldBack = 32 * 1024;

    private readonly FrameCosts costs = new();
    private readonly byte[] ahead = new byte[ReadAhead];
    private int readStart;
    private int readEnd;
    private byte[] held = [];
    private int heldCount;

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
        if (readStart < readEnd)
            return new ValueTask<int>(TakeRead(buffer));
        // A large message is read directly into its buffer. A read into a buffer of length 0 only waits for data.
        return buffer.Length is 0 or >= ReadAhead
            ? ReadStraight(buffer, cancellationToken)
            : FillAndTake(buffer, cancellationToken);
    }

    public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default)
    {
        if (!HoldsBack && heldCount == 0)
            return inner.WriteAsync(buffer, cancellationToken);
        if (heldCount + buffer.Length > MostHeldBack)
            return WriteWithHeld(buffer, cancellationToken);
        if (held.Length < heldCount + buffer.Length)
            Array.Resize(ref held, Math.Max(1024, 2 * (heldCount + buffer.Length)));
        buffer.CopyTo(held.AsMemory(heldCount));
        heldCount += buffer.Length;
        return default;
    }

    public override Task FlushAsync(CancellationToken cancellationToken) =>
        HoldsBack || heldCount == 0 ? Task.CompletedTask : WriteHeld(cancellationToken).AsTask();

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
        readStart = 0;
        var read = inner.ReadAsync(ahead, cancellationToken);
        var hadToWait = !read.IsCompleted;
        readEnd = await read;
        await PayFor(ahead.AsSpan(0, readEnd), hadToWait, cancellationToken);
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
        Pay is null || bytes.IsEmpty ? Task.CompletedTask : Pay(costs.Of(bytes, hadToWait)).WaitAsync(cancellationToken);

    private int TakeRead(Memory<byte> buffer)
    {
        var count = Math.Min(buffer.Length, readEnd - readStart);
        ahead.AsMemory(readStart, count).CopyTo(buffer);
        readStart += count;
        return count;
    }

    private async ValueTask WriteWithHeld(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken)
    {
        await WriteHeld(cancellationToken);
        await inner.WriteAsync(buffer, cancellationToken);
    }

    private ValueTask WriteHeld(CancellationToken cancellationToken)
    {
        var count = heldCount;
        heldCount = 0;
        return inner.WriteAsync(held.AsMemory(0, count), cancellationToken);
    }
}
