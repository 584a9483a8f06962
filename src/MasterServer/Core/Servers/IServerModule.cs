namespace Ironvale.MasterServer.Core.Servers;

/// <summary>A part of a server that handles some kinds of messages, which operation codes tell apart.</summary>
public interface IServerModule
{
    /// <summary>The types of modules that must be initialised before this one.</summary>
    List<Type> Dependencies { get; }

    /// <summary>The types of modules that are initialised before this one if the server has them.</summary>
    List<Type> OptionalDependencies { get; }

    IServer? Server { get; set; }

    /// <summary>Registers the module's handlers and finds the modules that it uses.</summary>
    void Initialize(IServer server);
}
