/*
 * Wraps a LobbyCreationFactory delegate as an ILobbyFactory, passing it the module given to the
 * constructor on each call.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

public delegate ILobby LobbyCreationFactory(LobbiesModule module, Dictionary<string, string> properties, IPeer creator);

/// <summary>Creates lobbies with a given function.</summary>
public sealed class LobbyFactoryAnonymous(string id, LobbiesModule module, LobbyCreationFactory factory) : ILobbyFactory
{
    public string Id { get; } = id;

    public ILobby CreateLobby(Dictionary<string, string> properties, IPeer creator)
    {
        var lobby = factory(module, properties, creator);
        // A type that the delegate has set itself is kept; only an empty one becomes the factory's
        // id.
        if (lobby.Type.Length == 0)
            lobby.Type = Id;
        return lobby;
    }
}
