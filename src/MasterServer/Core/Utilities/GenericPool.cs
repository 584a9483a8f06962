namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Keeps instances of a template for reuse. A fixed name that nothing uses.</summary>
public sealed class GenericPool<T> where T : Component
{
    private readonly T _prefab;
    private readonly Template _template;
    private readonly Stack<T> _freeObjects = [];

    /// <param name="prefab">An instance of the template. It is deactivated.</param>
    /// <param name="dontUsePrefab">Whether this instance itself must not be handed out.</param>
    public GenericPool(T? prefab, bool dontUsePrefab = false)
    {
        _prefab = prefab.Alive() ?? throw new ArgumentNullException(nameof(prefab), "Generic pool received a null as a prefab");
        _template = prefab!.Object.Template
            ?? throw new ArgumentException($"{prefab.Name} isn't an instance of a template.", nameof(prefab));
        prefab.Object.Active = false;
        if (!dontUsePrefab)
            _freeObjects.Push(prefab);
    }

    /// <summary>Returns a free object, which is inactive, or a new one if there is none.</summary>
    public T GetResource() => _freeObjects.TryPop(out var free) ? free : InstantiateNew();

    public void Store(T resource)
    {
        resource.Object.Active = false;
        _freeObjects.Push(resource);
    }

    public void Cleanup() => _freeObjects.Clear();

    public T InstantiateNew() => _template.Make(_prefab.Object.Parent, activate: false).Require<T>();
}
