namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A recipe for lobbies, which clients choose by its id.</summary>
public interface ILobbyFactory
{
    string Id { get; }

    ILobby CreateLobby(Dictionary<string, string> properties, IPeer creator);
}
