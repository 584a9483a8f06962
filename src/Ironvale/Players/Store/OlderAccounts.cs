using System.Text.Json;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// Converts the players' file of older versions of the game, once. There, a player had one id for the scores and another for the
/// profile, and each entry of a ledger was a row with JSON text.
/// </summary>
internal static class OlderAccounts
{
    // Some older files lack some of these tables. Those with the names of present tables are out of the way by then.
    private const string OldTables = """
        CREATE TABLE IF NOT EXISTS nodes (path TEXT PRIMARY KEY, json TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS users (id TEXT PRIMARY KEY, name TEXT);
        CREATE TABLE IF NOT EXISTS credentials (provider TEXT, subject TEXT, secret TEXT, user TEXT);
        CREATE TABLE IF NOT EXISTS achievements (player TEXT, id TEXT, percent REAL);
        CREATE TABLE IF NOT EXISTS old_devices (id TEXT PRIMARY KEY, user TEXT);
        CREATE TABLE IF NOT EXISTS old_scores (player TEXT, board TEXT, score INTEGER);
        CREATE TABLE IF NOT EXISTS old_games (player TEXT, name TEXT, description TEXT, played INTEGER, data BLOB, cover BLOB);
        """;

    private static readonly string[] Replaced = ["devices", "scores", "games"];
    private static readonly string[] Dropped =
        ["nodes", "users", "credentials", "achievements", "players", "sessions", "old_devices", "old_scores", "old_games"];

    /// <param name="connection">The connection to the file.</param>
    /// <param name="path">The file. A copy of its older form stays beside it.</param>
    public static void Convert(SqliteConnection connection, string path)
    {
        if (!HasTable(connection, "players"))
            return;
        if (HasTable(connection, "accounts"))
        {
            // An older version was started on the converted file. It has added its own tables, and could use none of the accounts.
            DropOld(connection);
            return;
        }
        Log.Info($"{path} is converted for this version of the game.");
        var copy = path + ".old";
        PlayersFile.HideFromOthers(copy);
        using (var old = new SqliteConnection($"Data Source={copy};Pooling=False"))
            connection.BackupDatabase(old);
        using (var transaction = connection.BeginTransaction())
        {
            Convert(connection);
            transaction.Commit();
        }
        connection.Run("VACUUM");
        Log.Info($"{path} is converted. {copy} is as it was before, and isn't needed any more.");
    }

    private static void Convert(SqliteConnection connection)
    {
        foreach (var index in (string[])["owners", "holders", "ranking"])
            connection.Run($"DROP INDEX IF EXISTS {index}");
        foreach (var table in Replaced.Where(table => HasTable(connection, table)))
            connection.Run($"ALTER TABLE {table} RENAME TO old_{table}");
        connection.Run(OldTables);
        connection.Run(Accounts.Tables);
        var accountOfPlayer = AddPlayers(connection);
        AddNameless(connection);
        AddDevices(connection, accountOfPlayer);
        foreach (var (player, account) in accountOfPlayer)
        {
            connection.Run(
                "INSERT OR IGNORE INTO scores SELECT $2, board, score FROM old_scores WHERE player = $1", player, account);
            connection.Run(
                """
                INSERT OR IGNORE INTO games SELECT $2, name, description, played, data, cover FROM old_games
                WHERE player = $1 AND name IS NOT NULL
                """,
                player, account);
        }
        var playerOfAccount = accountOfPlayer.ToDictionary(static pair => pair.Value, static pair => pair.Key);
        foreach (var account in connection.FindAll(static row => row.GetString(0), "SELECT id FROM accounts"))
            ConvertProfile(connection, account, playerOfAccount.GetValueOrDefault(account, ""));
        DropOld(connection);
    }

    private static void DropOld(SqliteConnection connection)
    {
        foreach (var table in Dropped)
            connection.Run($"DROP TABLE IF EXISTS {table}");
    }

    /// <summary>
    /// Returns the account of each player. It keeps the id of the profile, which the player's devices use for theirs.
    /// </summary>
    private static Dictionary<string, string> AddPlayers(SqliteConnection connection)
    {
        var accounts = new Dictionary<string, string>();
        var taken = new HashSet<string>();
        var players = connection.FindAll(
            static row => (Id: row.GetString(0), Name: row.GetString(1), Password: row.GetString(2), User: row.GetString(3)),
            """
            SELECT players.id, players.name, password, ifnull(user, players.id) FROM players
            LEFT JOIN credentials ON provider = 'games' AND subject = players.id
            """);
        foreach (var player in players)
        {
            var id = taken.Add(player.User) ? player.User : player.Id;
            Accounts.Add(connection, id);
            Accounts.GiveName(connection, id, player.Name, player.Password);
            accounts.Add(player.Id, id);
        }
        return accounts;
    }

    private static void AddNameless(SqliteConnection connection)
    {
        foreach (var id in connection.FindAll(
            static row => row.GetString(0), "SELECT id FROM users WHERE id NOT IN (SELECT id FROM accounts)"))
            Accounts.Add(connection, id);
    }

    private static void AddDevices(SqliteConnection connection, Dictionary<string, string> accountOfPlayer)
    {
        var devices = connection.FindAll(
            static row => (Id: row.GetString(0), Player: row.GetString(1), User: row.GetString(2), Seen: row.GetInt64(3)),
            "SELECT device, player, ifnull(user, ''), seen FROM sessions LEFT JOIN old_devices ON id = device");
        foreach (var device in devices)
        {
            var isSignedIn = accountOfPlayer.TryGetValue(device.Player, out var account);
            var settings = Read<FireBaseDataDevice>(
                connection.Find("SELECT json FROM nodes WHERE path = '/devices/' || $1", device.Id));
            connection.Run(
                "INSERT INTO devices SELECT $1, id, $3, $4, $5 FROM accounts WHERE id = $2",
                device.Id, account ?? device.User, isSignedIn, device.Seen,
                settings is null ? null : ProfileFormat.Pack(settings));
        }
    }

    private static void ConvertProfile(SqliteConnection connection, string account, string player)
    {
        var place = $"/users/{account}";
        if (Read<FireBaseDataStoreItem>(connection.Find("SELECT json FROM nodes WHERE path = $1 || '/DataStoreItem'", place))
            is not { } profile)
            return;
        TakeSteps(connection, profile, player);
        var packed = ProfileFormat.Pack(profile);
        var ledger = LedgerFormat.Write(connection.FindAll(
            static row => Read<Transactions>(row.GetString(0)),
            "SELECT json FROM nodes WHERE path > $1 || '/coinsTransactions/' AND path < $1 || '/coinsTransactions0'",
            place).OfType<Transactions>().OrderBy(static entry => entry.dateTime, StringComparer.Ordinal));
        Ledger.Add(connection, account, ledger);
        connection.Run(
            "UPDATE accounts SET state = $2, size = $3, profile = $4 WHERE id = $1",
            account, Random.Shared.NextInt64(1, long.MaxValue), packed.Length + ledger.Length, packed);
    }

    /// <summary>
    /// The progress with achievements was kept beside the profile too, where it may be greater: a device that had fewer steps could
    /// replace the profile, or had crashed before it saved.
    /// </summary>
    private static void TakeSteps(SqliteConnection connection, FireBaseDataStoreItem profile, string player)
    {
        var known = connection.FindAll(
            static row => (row.GetString(0), row.GetDouble(1)), "SELECT id, percent FROM achievements WHERE player = $1", player);
        var achievements = new Achievements(profile.gameAchievement);
        foreach (var (id, percent) in known)
        {
            if (achievements.ReturnUnlokedAchievement(id) is not { } mine)
                continue;
            mine.CurrentSteps = Math.Max(mine.CurrentSteps, (int)Math.Round(percent * mine.TotalSteps / 100));
            mine.IsUnlocked |= percent >= 100;
        }
    }

    /// <summary>Returns null for what a changed game has written, which no game can read.</summary>
    private static T? Read<T>(string? json) where T : class
    {
        try
        {
            return json is null ? null : ProfileFormat.Read<T>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static bool HasTable(SqliteConnection connection, string name) =>
        connection.Find("SELECT name FROM sqlite_master WHERE type = 'table' AND name = $1", name) is not null;
}
