using System.Collections.Concurrent;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// Something on the graphics card. It is freed when it is disposed of, or in some frame after the last reference to it went.
/// </summary>
internal abstract class CardResource : IDisposable
{
    private static readonly ConcurrentQueue<CardResource> Unused = new();

    ~CardResource() => Unused.Enqueue(this);

    /// <summary>Only the thread that draws may free things, so the garbage collector leaves them to this call.</summary>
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
