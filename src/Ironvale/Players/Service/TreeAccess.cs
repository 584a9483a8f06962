using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// The rules for the tree of profiles: a device can use "/users/ID" of its account and "/devices/ID" of its own, up to a size.
/// </summary>
internal static class TreeAccess
{
    private const int LongestPath = 300;

    public static void Check(Visitor visitor, string path)
    {
        var parts = path.Split('/');
        var owner = parts is ["", var root, _, ..]
            ? root switch { "users" => visitor.User?.Id, "devices" => visitor.Device, _ => null }
            : null;
        if (path.Length > LongestPath || string.IsNullOrEmpty(owner) || parts[2] != owner || parts[1..].Contains(""))
            throw new CloudException(CloudError.PermissionDenied, $"{path} belongs to another account or device.");
    }

    /// <summary>Throws if the visitor's data has become too large. The transaction then changes nothing.</summary>
    public static void CheckSize(PlayersService service, SqliteConnection connection, Visitor visitor)
    {
        if (service.Rules is null)
            return;
        if (!service.File.HasRoom)
            throw new CloudException(CloudError.TooMany, "The disk is almost full.");
        foreach (var place in (string[])[$"/users/{visitor.User?.Id}", $"/devices/{visitor.Device}"])
        {
            var size = connection.Find(
                "SELECT SUM(length(path) + length(json)) FROM nodes WHERE path = $1 OR (path > $1 || '/' AND path < $1 || '0')",
                place);
            if (long.TryParse(size, CultureInfo.InvariantCulture, out var bytes) && bytes > PublicRules.LargestProfile)
                throw new CloudException(CloudError.TooMany, "The profile is too large.");
        }
    }
}
