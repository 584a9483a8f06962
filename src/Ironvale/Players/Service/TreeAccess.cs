using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// The rules for the tree of profiles: a device with an account can use "/users/ID" of that account and "/devices/ID"
/// of its own, up to a size.
/// </summary>
internal static class TreeAccess
{
    private const int LongestPath = 300;

    public static void Check(Visitor visitor, string path)
    {
        var parts = path.Split('/');
        var owner = visitor.User is { } user && parts is ["", var root, _, ..]
            ? root switch { "users" => user.Id, "devices" => visitor.Device, _ => null }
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
        if (visitor.User is not { } user)
            return;
        // The device may have deleted the account over another connection. Nobody would ever delete what comes after that.
        if (connection.Find("SELECT id FROM users WHERE id = $1", user.Id) is null)
            throw new CloudException(CloudError.PermissionDenied, "The account was deleted.");
        CheckSize(connection, $"/users/{user.Id}", PublicRules.LargestProfile);
        CheckSize(connection, $"/devices/{visitor.Device}", PublicRules.LargestDevice);
        CloudDevices.KeepNewest(connection, user.Id);
    }

    private static void CheckSize(SqliteConnection connection, string place, int largest)
    {
        var size = connection.Find(
            "SELECT SUM(length(path) + length(json)) FROM nodes WHERE path = $1 OR (path > $1 || '/' AND path < $1 || '0')",
            place);
        if (long.TryParse(size, CultureInfo.InvariantCulture, out var bytes) && bytes > largest)
            throw new CloudException(CloudError.TooMany, "The profile is too large.");
    }
}
