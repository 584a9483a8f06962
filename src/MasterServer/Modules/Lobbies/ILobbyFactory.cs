namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>Creates lobbies of one type. Clients select the type by its id.</summary>
public interface ILobbyFactory
{
    string Id { get; }

    ILobby CreateLobby(Dictionary<string, string> properties, IPeer creator);
}
