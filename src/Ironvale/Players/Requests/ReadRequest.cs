using System.Text.Json.Nodes;

namespace Ironvale.Players;

/// <summary>Reads the values at some paths in the tree of profiles; null for each that has none.</summary>
internal sealed record ReadRequest(params string[] Paths) : PlayersRequest<JsonNode?[]>
{
    private const int MostPaths = 10;

    public override JsonNode?[] Answer(PlayersService service, Visitor visitor)
    {
        if (Paths.Length > MostPaths)
            throw new CloudException(CloudError.TooMany, $"{Paths.Length} paths are too many.");
        foreach (var path in Paths)
            TreeAccess.Check(visitor, path);
        return service.File.Do(
            connection => Array.ConvertAll(Paths, path => CloudTree.Read(connection, path)), isReading: true);
    }
}
