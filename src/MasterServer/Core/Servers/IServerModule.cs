namespace Ironvale.MasterServer.Core.Servers;

/// <summary>A part of a server's work that handles some operation codes.</summary>
public interface IServerModule
{
    /// <summary>Modules that must be initialised before this one.</summary>
    List<Type> Dependencies { get; }

    /// <summary>Modules that are initialised before this one when the server has them.</summary>
    List<Type> OptionalDependencies { get; }

    IServer? Server { get; set; }

    /// <summary>Registers handlers and looks up the modules it uses.</summary>
    void Initialize(IServer server);
}
