using System.Collections.Concurrent;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// Something that takes memory on the graphics card. It is freed when it is disposed of, or after the garbage collector has found
/// that nothing refers to it any more.
/// </summary>
internal abstract class CardResource : IDisposable
{
    private static readonly ConcurrentQueue<CardResource> Unused = new();

    ~CardResource() => Unused.Enqueue(this);

    /// <summary>
    /// Frees the resources that the garbage collector has found. Only the drawing thread may do that, so finalizers just
    /// put them in a queue.
    /// </summary>
    public static void FreeUnused()
    {
        while (Unused.TryDequeue(out var resource))
            resource.Free();
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Free();
    }

    protected abstract void Free();
}
