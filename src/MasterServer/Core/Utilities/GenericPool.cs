namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Keeps copies of a scene object for reuse. A fixed name that nothing uses.</summary>
public sealed class GenericPool<T> where T : Component
{
    private readonly T _prefab;
    private readonly Stack<T> _freeObjects = [];

    /// <param name="prefab">The object to copy. It is deactivated.</param>
    /// <param name="dontUsePrefab">Whether the original itself must not be handed out.</param>
    public GenericPool(T? prefab, bool dontUsePrefab = false)
    {
        _prefab = prefab.Alive() ?? throw new ArgumentNullException(nameof(prefab), "Generic pool received a null as a prefab");
        prefab!.Object.Active = false;
        if (!dontUsePrefab)
            _freeObjects.Push(prefab);
    }

    /// <summary>Returns a free object, which is inactive, or a new copy if there is none.</summary>
    public T GetResource() => _freeObjects.TryPop(out var free) ? free : InstantiateNew();

    public void Store(T resource)
    {
        resource.Object.Active = false;
        _freeObjects.Push(resource);
    }

    public void Cleanup() => _freeObjects.Clear();

    public T InstantiateNew() => _prefab.Object.Copy(_prefab.Object.Parent).Require<T>();
}
