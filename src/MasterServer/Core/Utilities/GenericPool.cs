namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Copies of one scene object that are used again.</summary>
public sealed class GenericPool<T> where T : Component
{
    private readonly T _prefab;
    private readonly Stack<T> _freeObjects = [];

    /// <param name="prefab">Switched off at once.</param>
    /// <param name="dontUsePrefab">Keeps the original out of the pool.</param>
    public GenericPool(T? prefab, bool dontUsePrefab = false)
    {
        _prefab = prefab.Alive() ?? throw new ArgumentNullException(nameof(prefab), "Generic pool received a null as a prefab");
        prefab!.Object.Active = false;
        if (!dontUsePrefab)
            _freeObjects.Push(prefab);
    }

    /// <summary>Inactive, as it was stored.</summary>
    public T GetResource() => _freeObjects.TryPop(out var free) ? free : InstantiateNew();

    public void Store(T resource)
    {
        resource.Object.Active = false;
        _freeObjects.Push(resource);
    }

    public void Cleanup() => _freeObjects.Clear();

    public T InstantiateNew() => _prefab.Object.Copy(_prefab.Object.Parent).Require<T>();
}
