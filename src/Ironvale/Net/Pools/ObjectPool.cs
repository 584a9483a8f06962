using System.Diagnostics.CodeAnalysis;

namespace Ironvale.Net;

/// <summary>Hands out plain objects and takes them back for later use. It never destroys one. Any thread may use it.</summary>
public sealed class ObjectPool<T> where T : class
{
    private readonly Func<object?, T> m_objectGenerator;
    private readonly Action<T>? m_ClearAction;
    private readonly List<T> m_objects = [];
    private readonly List<T> m_objectsInUse = [];
    private readonly Lock m_lockObj = new();

    /// <param name="pObjectGenerator">Makes an object when none is free.</param>
    /// <param name="pClearAction">Runs on each object that the pool takes back.</param>
    /// <param name="pSize">How many objects to make now.</param>
    /// <param name="pParam">The argument of the generator for those objects.</param>
    public ObjectPool(Func<object?, T> pObjectGenerator, Action<T>? pClearAction = null, int pSize = 0, object? pParam = null)
    {
        ArgumentNullException.ThrowIfNull(pObjectGenerator);
        m_objectGenerator = pObjectGenerator;
        m_ClearAction = pClearAction;
        for (var i = 0; i < pSize; i++)
            m_objects.Add(pObjectGenerator(pParam));
    }

    /// <summary>A copy of the list of objects that are handed out now.</summary>
    public T[] objectsInUse
    {
        get
        {
            lock (m_lockObj)
                return [.. m_objectsInUse];
        }
    }

    /// <summary>Returns the free object that came back last, or a new one.</summary>
    public T GetObject(object? pParam = null)
    {
        if (TryTake(out var free))
            return free;
        var made = m_objectGenerator(pParam);
        lock (m_lockObj)
            m_objectsInUse.Add(made);
        return made;
    }

    public bool TryTake([NotNullWhen(true)] out T? item)
    {
        lock (m_lockObj)
        {
            item = m_objects.Count > 0 ? m_objects[^1] : null;
            if (item is null)
                return false;
            m_objects.RemoveAt(m_objects.Count - 1);
            m_objectsInUse.Add(item);
            return true;
        }
    }

    /// <summary>Takes an object back. Ignores one that this pool has not handed out.</summary>
    public void PutObject(T item)
    {
        lock (m_lockObj)
        {
            if (!m_objectsInUse.RemoveReference(item))
                return;
            m_ClearAction?.Invoke(item);
            m_objects.Add(item);
        }
    }

    public void PutAllObjects()
    {
        lock (m_lockObj)
        {
            for (var i = m_objectsInUse.Count - 1; i >= 0; i--)
                PutObject(m_objectsInUse[i]);
        }
    }

    /// <summary>Whether the item belongs to this pool, handed out or not.</summary>
    public bool ObjectIsPooled(T item)
    {
        lock (m_lockObj)
            return m_objects.ContainsReference(item) || m_objectsInUse.ContainsReference(item);
    }
}
