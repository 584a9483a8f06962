using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// Cleans up what the tree of profiles keeps about devices, such as their settings. Anybody can invent devices, so their data
/// belongs to the account that uses them. A device that has lost its data here still has its own, and sends it with its next save.
/// </summary>
internal static class CloudDevices
{
    private const int MostOfAccount = 20;

    // All paths of a device: '0' follows '/' in the order of characters.
    private const string IsOfDevice = "path >= '/devices/' || devices.id AND path < '/devices/' || devices.id || '0'";

    /// <summary>Deletes the data of an account's devices, except for those that were used last.</summary>
    public static void KeepNewest(SqliteConnection connection, string user) => Clear(connection, connection.FindAll(
        static row => row.GetString(0),
        $"""
        SELECT id FROM devices JOIN sessions ON device = id
        WHERE user = $1 AND EXISTS (SELECT 1 FROM nodes WHERE {IsOfDevice}) ORDER BY seen DESC LIMIT -1 OFFSET {MostOfAccount}
        """,
        user));

    public static void ClearAll(SqliteConnection connection, string user) => Clear(connection, connection.FindAll(
        static row => row.GetString(0), "SELECT id FROM devices WHERE user = $1", user));

    /// <summary>
    /// Deletes some data of devices that weren't used since the date, or that have no account. Returns false if there is no more.
    /// </summary>
    public static bool Forget(SqliteConnection connection, DateTime date)
    {
        const int some = 20;
        return connection.Run(
            $"""
            DELETE FROM nodes WHERE path IN (
                SELECT path FROM nodes WHERE path > '/devices/' AND path < '/devices0' AND NOT EXISTS (
                    SELECT 1 FROM devices JOIN sessions ON device = id
                    WHERE id = substr(path, length('/devices/') + 1, {EnterRequest.IdLength}) AND seen >= $1)
                LIMIT {some})
            """,
            date.Ticks) == some;
    }

    private static void Clear(SqliteConnection connection, List<string> devices)
    {
        foreach (var device in devices)
            CloudTree.Write(connection, $"/devices/{device}", null);
    }
}
