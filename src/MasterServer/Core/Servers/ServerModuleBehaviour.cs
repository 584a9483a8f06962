namespace Ironvale.MasterServer.Core.Servers;

/// <summary>
/// The base of all modules. A module declares what it depends on when it is created; the server it stands under finds and
/// initialises it at its start.
/// </summary>
public abstract class ServerModuleBehaviour : Component, IServerModule
{
    private static readonly Dictionary<Type, SceneObject> LiveModules = [];

    static ServerModuleBehaviour() => GameLoop.Resetting += LiveModules.Clear;

    [NotAuthored]
    public virtual List<Type> Dependencies { get; } = [];

    [NotAuthored]
    public virtual List<Type> OptionalDependencies { get; } = [];

    [NotAuthored]
    public virtual IServer? Server { get; set; }

    public virtual void Initialize(IServer server)
    {
    }

    protected void AddDependency<T>() => Dependencies.Add(typeof(T));

    protected void AddOptionalDependency<T>() => OptionalDependencies.Add(typeof(T));

    /// <summary>For modules that exist once per process: a second one destroys its own object and gets true.</summary>
    protected bool DestroyIfExists()
    {
        if (LiveModules.GetValueOrDefault(GetType()).IsAlive())
        {
            Object.Destroy();
            return true;
        }
        LiveModules[GetType()] = Object;
        return false;
    }
}
