namespace Ironvale.MasterServer.Modules.Games;

/// <summary>Implemented by modules whose games are in the public list. Each decides which filters it supports.</summary>
public interface IGamesProvider
{
    IEnumerable<GameInfoPacket> GetPublicGames(IPeer peer, Dictionary<string, string> filters);
}
