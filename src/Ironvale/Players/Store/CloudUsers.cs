using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// The accounts that own the profiles in the players' file. One without a player is anonymous and belongs to a device.
/// </summary>
internal static class CloudUsers
{
    // The table was made for several ways to prove an identity. There is one.
    private const string Provider = "games";

    public static CloudUser? OfDevice(SqliteConnection connection, string device) =>
        connection.Find("SELECT user FROM devices WHERE id = $1", device) is { } id ? Describe(connection, id) : null;

    public static string? OfPlayer(SqliteConnection connection, string player) =>
        connection.Find("SELECT user FROM credentials WHERE provider = $1 AND subject = $2", Provider, player);

    public static string Add(SqliteConnection connection)
    {
        var id = Guid.NewGuid().ToString("N");
        connection.Run("INSERT INTO users VALUES ($1, '')", id);
        return id;
    }

    public static void GiveTo(SqliteConnection connection, string player, string id) =>
        connection.Run("INSERT INTO credentials VALUES ($1, $2, '', $3)", Provider, player, id);

    /// <summary>Lets a device use an account from now on.</summary>
    public static CloudUser Enter(SqliteConnection connection, Visitor visitor, string id)
    {
        connection.Run("INSERT OR REPLACE INTO devices VALUES ($1, $2)", visitor.Device, id);
        connection.Run(
            "INSERT INTO sessions VALUES ($1, '', $2) ON CONFLICT DO UPDATE SET seen = excluded.seen",
            visitor.Device, Clock.UtcNow.Ticks);
        return Describe(connection, id);
    }

    public static void Delete(SqliteConnection connection, string id)
    {
        CloudDevices.ClearAll(connection, id);
        connection.Run("DELETE FROM credentials WHERE user = $1", id);
        connection.Run("DELETE FROM devices WHERE user = $1", id);
        connection.Run("DELETE FROM users WHERE id = $1", id);
        CloudTree.Write(connection, $"/users/{id}", null);
    }

    /// <summary>
    /// Deletes some anonymous accounts that no device has used since the date, or whose device uses another one now. Returns false
    /// if there are no more.
    /// </summary>
    public static bool Forget(SqliteConnection connection, DateTime date)
    {
        const int some = 20;
        var old = connection.FindAll(
            static row => row.GetString(0),
            $"""
            SELECT id FROM users WHERE NOT EXISTS (SELECT 1 FROM credentials WHERE user = users.id) AND NOT EXISTS (
                SELECT 1 FROM devices JOIN sessions ON device = devices.id WHERE user = users.id AND seen >= $1)
            LIMIT {some}
            """,
            date.Ticks);
        foreach (var id in old)
            Delete(connection, id);
        return old.Count == some;
    }

    private static CloudUser Describe(SqliteConnection connection, string id)
    {
        var provider = connection.Find("SELECT provider FROM credentials WHERE user = $1", id);
        return new CloudUser(
            id, provider is null, connection.Find("SELECT name FROM users WHERE id = $1", id) ?? "", provider ?? "");
    }
}
