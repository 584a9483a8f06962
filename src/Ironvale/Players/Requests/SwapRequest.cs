using System.Text.Json.Nodes;

namespace Ironvale.Players;

/// <summary>
/// Replaces a value in the tree of profiles, if it is still the one that the device knows. Returns the value that was there, so
/// that the device can try again with it.
/// </summary>
internal sealed record SwapRequest(string Path, JsonNode? Known, JsonNode? New) : PlayersRequest<SwapRequest.Outcome>
{
    public override Outcome Answer(PlayersService service, Visitor visitor)
    {
        TreeAccess.Check(visitor, Path);
        return service.File.Do(connection =>
        {
            var found = CloudTree.Read(connection, Path);
            if (!JsonNode.DeepEquals(found, Known))
                return new Outcome(false, found);
            CloudTree.Write(connection, Path, New);
            TreeAccess.CheckSize(service, connection, visitor);
            return new Outcome(true, found);
        });
    }

    public sealed record Outcome(bool IsDone, JsonNode? Found);
}
