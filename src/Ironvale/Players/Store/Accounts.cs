using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// The accounts in the players' file. An account has one id, which names its profile, scores and saved games too. It has no name
/// while only one device knows it.
/// </summary>
internal static class Accounts
{
    /// <summary>
    /// An account's profile is in the form in which devices send it; its ledger, the list of all that the player has earned and
    /// paid, is in pages that only grow. Each save gives the account another number as its state.
    /// </summary>
    public const string Tables = """
        CREATE TABLE IF NOT EXISTS accounts
            (id TEXT PRIMARY KEY, name TEXT NOT NULL, key TEXT UNIQUE, look TEXT, password TEXT NOT NULL, seen INTEGER NOT NULL,
            state INTEGER NOT NULL DEFAULT 0, size INTEGER NOT NULL DEFAULT 0, profile BLOB);
        CREATE INDEX IF NOT EXISTS looks ON accounts (look);
        CREATE INDEX IF NOT EXISTS nameless ON accounts (seen) WHERE key IS NULL;
        CREATE TABLE IF NOT EXISTS ledger
            (account TEXT NOT NULL, page INTEGER NOT NULL, entries BLOB NOT NULL, PRIMARY KEY (account, page));
        CREATE TABLE IF NOT EXISTS devices
            (id TEXT PRIMARY KEY, account TEXT NOT NULL, signed INTEGER NOT NULL, seen INTEGER NOT NULL, settings BLOB);
        CREATE INDEX IF NOT EXISTS holders ON devices (account, seen);
        CREATE TABLE IF NOT EXISTS scores
            (account TEXT NOT NULL, board TEXT NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (account, board)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS ranking ON scores (board, score DESC);
        CREATE TABLE IF NOT EXISTS games
            (account TEXT NOT NULL, name TEXT NOT NULL, description TEXT NOT NULL, played INTEGER NOT NULL, data BLOB NOT NULL,
            cover BLOB, PRIMARY KEY (account, name));
        """;

    /// <summary>The devices that an account keeps. A player who comes back with an older one signs in again.</summary>
    private const int MostDevices = 20;

    /// <summary>Returns the account that a device uses, and whether its player is signed in there.</summary>
    public static (GamesUser User, bool IsSignedIn, DateTime Seen)? OfDevice(SqliteConnection connection, string device)
    {
        var found = connection.FindAll(
            static row => (new GamesUser(row.GetString(0), row.GetString(1)), row.GetBoolean(2), new DateTime(row.GetInt64(3))),
            "SELECT accounts.id, name, signed, devices.seen FROM devices JOIN accounts ON accounts.id = account "
                + "WHERE devices.id = $1",
            device);
        return found.Count > 0 ? found[0] : null;
    }

    /// <summary>
    /// Returns the account with a name, or else one whose name looks the same. Two older accounts may look the same.
    /// </summary>
    public static (GamesUser User, string Key, string Password)? Find(SqliteConnection connection, string name)
    {
        var key = PlayerNames.KeyOf(name);
        var found = connection.FindAll(
            static row => (new GamesUser(row.GetString(0), row.GetString(1)), row.GetString(2), row.GetString(3)),
            "SELECT id, name, key, password FROM accounts WHERE key = $1 OR look = $2 ORDER BY key = $1 DESC LIMIT 1",
            key, PlayerNames.LookOf(key));
        return found.Count > 0 ? found[0] : null;
    }

    /// <summary>Adds an account without a name.</summary>
    public static GamesUser Add(SqliteConnection connection, string id)
    {
        connection.Run("INSERT INTO accounts (id, name, password, seen) VALUES ($1, '', '', $2)", id, Clock.UtcNow.Ticks);
        return new GamesUser(id, "");
    }

    public static GamesUser GiveName(SqliteConnection connection, string id, string name, string password)
    {
        var key = PlayerNames.KeyOf(name);
        connection.Run(
            "UPDATE accounts SET name = $2, key = $3, look = $4, password = $5 WHERE id = $1",
            id, name, key, PlayerNames.LookOf(key), password);
        return new GamesUser(id, name);
    }

    /// <summary>
    /// Lets a device use an account from now on. Nobody else can reach an account without a name that it leaves, so that is
    /// deleted; the device itself still has everything in it.
    /// </summary>
    public static void Enter(SqliteConnection connection, string device, string id, bool isSignedIn)
    {
        if (OfDevice(connection, device) is { User: { Name: "" } left } && left.Id != id)
            Delete(connection, left.Id);
        connection.Run(
            """
            INSERT INTO devices (id, account, signed, seen) VALUES ($1, $2, $3, $4)
            ON CONFLICT DO UPDATE SET account = excluded.account, signed = excluded.signed, seen = excluded.seen
            """,
            device, id, isSignedIn, Clock.UtcNow.Ticks);
        connection.Run(
            """
            DELETE FROM devices WHERE id IN (SELECT id FROM devices WHERE account = $1 ORDER BY seen DESC LIMIT -1 OFFSET $2)
            """,
            id, MostDevices);
    }

    /// <summary>
    /// Deletes some accounts without a name that weren't used since the date. Returns false if there are no more.
    /// </summary>
    public static bool Forget(SqliteConnection connection, DateTime date)
    {
        const int some = 20;
        var old = connection.FindAll(
            static row => row.GetString(0), "SELECT id FROM accounts WHERE key IS NULL AND seen < $1 LIMIT $2", date.Ticks, some);
        foreach (var id in old)
            Delete(connection, id);
        return old.Count == some;
    }

    private static void Delete(SqliteConnection connection, string id)
    {
        connection.Run("DELETE FROM accounts WHERE id = $1", id);
        foreach (var table in (string[])["ledger", "devices", "scores", "games"])
            connection.Run($"DELETE FROM {table} WHERE account = $1", id);
    }
}
