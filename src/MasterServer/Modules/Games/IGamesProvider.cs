namespace Ironvale.MasterServer.Modules.Games;

/// <summary>A module whose games appear in the public list. What the filters mean is its own decision.</summary>
public interface IGamesProvider
{
    IEnumerable<GameInfoPacket> GetPublicGames(IPeer peer, Dictionary<string, string> filters);
}
