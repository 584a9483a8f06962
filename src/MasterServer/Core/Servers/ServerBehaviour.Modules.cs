namespace Ironvale.MasterServer.Core.Servers;

public partial class ServerBehaviour
{
    // The modules in the order in which they were added, with at most one of each type.
    private readonly OrderedDictionary<Type, IServerModule> _modules = [];
    private readonly HashSet<Type> _initializedModules = [];

    public virtual void AddModule(IServerModule module)
    {
        if (!_modules.TryAdd(module.GetType(), module))
            throw new InvalidOperationException($"A module already exists in the server: {module.GetType().Name}");
    }

    public virtual bool AddModuleAndInitialize(IServerModule module)
    {
        AddModule(module);
        return InitializeModules();
    }

    public virtual bool ContainsModule(IServerModule module) => _modules.ContainsKey(module.GetType());

    public virtual T? GetModule<T>() where T : class =>
        _modules.GetValueOrDefault(typeof(T)) as T ?? _modules.Values.OfType<T>().FirstOrDefault();

    public virtual List<IServerModule> GetInitializedModules() => [.. _modules.Values.Where(IsInitialized)];

    public virtual List<IServerModule> GetUninitializedModules() => [.. _modules.Values.Where(module => !IsInitialized(module))];

    /// <summary>
    /// Initialises each module as soon as the modules that it depends on are ready. Optional dependencies are ignored only when
    /// no further module could be initialised otherwise.
    /// </summary>
    public virtual bool InitializeModules()
    {
        var checkOptional = true;
        while (true)
        {
            if (InitializePass(ref checkOptional))
                continue;
            if (!checkOptional)
                return _initializedModules.Count == _modules.Count;
            checkOptional = false;
        }
    }

    private bool InitializePass(ref bool checkOptional)
    {
        var hasChanged = false;
        foreach (var module in GetUninitializedModules())
        {
            if (!module.Dependencies.All(IsSatisfied) || (checkOptional && !module.OptionalDependencies.All(IsSatisfied)))
                continue;
            module.Server = this;
            module.Initialize(this);
            _initializedModules.Add(module.GetType());
            hasChanged = checkOptional = true;
        }
        return hasChanged;
    }

    private bool IsInitialized(IServerModule module) => _initializedModules.Contains(module.GetType());

    private bool IsSatisfied(Type dependency) => _initializedModules.Any(dependency.IsAssignableFrom);
}
