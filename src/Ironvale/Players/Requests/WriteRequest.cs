using System.Text.Json.Nodes;

namespace Ironvale.Players;

/// <summary>Replaces the values at some paths in the tree of profiles, all or none of them; null removes a value.</summary>
internal sealed record WriteRequest(Dictionary<string, JsonNode?> Values) : PlayersRequest<bool>
{
    public override bool Answer(PlayersService service, Visitor visitor)
    {
        foreach (var path in Values.Keys)
            TreeAccess.Check(visitor, path);
        return service.File.Do(connection =>
        {
            foreach (var (path, value) in Values)
                CloudTree.Write(connection, path, value);
            TreeAccess.CheckSize(service, connection, visitor);
            return true;
        });
    }
}
