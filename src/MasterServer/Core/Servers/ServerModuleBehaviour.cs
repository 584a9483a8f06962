namespace Ironvale.MasterServer.Core.Servers;

/// <summary>
/// The base class of a server's modules, each of which provides one service, such as accounts or chat. A module declares its
/// dependencies when it is created. A server finds its modules and initialises them when it starts.
/// </summary>
public abstract class ServerModuleBehaviour : Component, IServerModule
{
    private static readonly Dictionary<Type, SceneObject> LiveModules = [];

    static ServerModuleBehaviour() => GameLoop.Resetting += LiveModules.Clear;

    public virtual List<Type> Dependencies { get; } = [];

    public virtual List<Type> OptionalDependencies { get; } = [];

    public virtual IServer? Server { get; set; }

    public virtual void Initialize(IServer server)
    {
    }

    /// <remarks>A fixed name that nothing uses.</remarks>
    protected void AddDependency<T>() => Dependencies.Add(typeof(T));

    protected void AddOptionalDependency<T>() => OptionalDependencies.Add(typeof(T));

    /// <summary>
    /// For modules of which there may be only one in the process. If there already is one, destroys this module's object
    /// and returns true.
    /// </summary>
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
