using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;

namespace Ironvale.Players;

/// <summary>
/// The SQLite file with the players' accounts, achievements, scores, saved games and profiles. Any thread can use it; each piece
/// of work is a transaction of its own.
/// </summary>
internal sealed class PlayersFile : IDisposable
{
    private const int SecondsToWaitForOthers = 5;
    private const long SpareBytes = 1 << 29;

    private readonly SqliteConnection m_connection;
    private readonly Lock m_gate = new();
    private readonly SafeFileHandle? m_log;
    private Task m_flushing = Task.CompletedTask;
    private Task? m_nextFlush;

    // Whether the last flush that has begun covers all changes.
    private bool m_isFlushed = true;

    /// <param name="path">The file. It is created if it is missing.</param>
    /// <param name="isShared">
    /// Whether several machines may use the file in a network folder. A write-ahead log, which is faster, doesn't work there.
    /// </param>
    public PlayersFile(string path, bool isShared)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (!isShared)
            Guard.Call(() => HideFromOthers(path));
        var settings = new SqliteConnectionStringBuilder
        {
            DataSource = path,
            DefaultTimeout = SecondsToWaitForOthers,
            Pooling = false,
        };
        m_connection = new SqliteConnection(settings.ToString());
        try
        {
            m_connection.Open();
            // With a log, a change doesn't wait for the disk. It outlives the process at once, a power failure after WhenSafe.
            m_connection.Run(
                isShared ? "PRAGMA journal_mode = DELETE" : "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
            m_connection.Run(Tables);
            if (!isShared)
            {
                m_log = File.OpenHandle(
                    path + "-wal", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
            }
        }
        catch
        {
            m_connection.Dispose();
            throw;
        }
    }

    // Older versions of the game use the first four tables of a shared file too, so those can't change.
    private const string Tables = """
        CREATE TABLE IF NOT EXISTS nodes (path TEXT PRIMARY KEY, json TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS users (id TEXT PRIMARY KEY, name TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS credentials
            (provider TEXT, subject TEXT, secret TEXT NOT NULL, user TEXT NOT NULL, PRIMARY KEY (provider, subject))
            WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS devices (id TEXT PRIMARY KEY, user TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS players
            (id TEXT PRIMARY KEY, name TEXT NOT NULL, key TEXT NOT NULL UNIQUE, password TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions (device TEXT PRIMARY KEY, player TEXT NOT NULL, seen INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS achievements
            (player TEXT, id TEXT, percent REAL NOT NULL, PRIMARY KEY (player, id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS scores (player TEXT, board TEXT, score INTEGER NOT NULL, PRIMARY KEY (player, board))
            WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS owners ON credentials (user);
        CREATE INDEX IF NOT EXISTS holders ON devices (user);
        CREATE INDEX IF NOT EXISTS ranking ON scores (board, score DESC);
        CREATE TABLE IF NOT EXISTS games
            (player TEXT, name TEXT, description TEXT NOT NULL, played INTEGER NOT NULL, data BLOB NOT NULL, cover BLOB,
            PRIMARY KEY (player, name));
        """;

    /// <param name="work">The work; it receives the connection.</param>
    /// <param name="isReading">
    /// Whether the work only reads, and so waits for other processes only while they write to the file.
    /// </param>
    public T Do<T>(Func<SqliteConnection, T> work, bool isReading = false)
    {
        lock (m_gate)
        {
            using var transaction = m_connection.BeginTransaction(deferred: isReading);
            var result = work(m_connection);
            transaction.Commit();
            m_isFlushed &= isReading;
            return result;
        }
    }

    /// <summary>Whether there is room for more data, so that the disk is never full for the machine's other programs.</summary>
    public bool HasRoom => new DriveInfo(m_connection.DataSource).AvailableFreeSpace > SpareBytes;

    /// <summary>
    /// Ends when all changes so far are on the disk. Many who wait at the same time share one access to the disk.
    /// </summary>
    public Task WhenSafe()
    {
        lock (m_gate)
            return m_isFlushed ? m_flushing : m_nextFlush ??= FlushAfter(m_flushing);
    }

    private async Task FlushAfter(Task others)
    {
        await Task.WhenAny(others).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        lock (m_gate)
        {
            m_flushing = m_nextFlush!;
            m_nextFlush = null;
            m_isFlushed = true;
        }
        if (m_log is not null)
            RandomAccess.FlushToDisk(m_log);
    }

    /// <summary>
    /// Lets only this program's user read the file, since it has the hashes of passwords. SQLite gives its own files beside it the
    /// same rights when it creates them; those of older versions may still be there.
    /// </summary>
    private static void HideFromOthers(string path)
    {
        // On Windows, other users can't reach this user's folders.
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode mine = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (!File.Exists(path))
            new FileStream(path, new FileStreamOptions
            {
                Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = mine,
            }).Dispose();
        foreach (var file in (string[])[path, path + "-wal", path + "-shm"])
        {
            if (File.Exists(file))
                File.SetUnixFileMode(file, mine);
        }
    }

    public void Dispose()
    {
        lock (m_gate)
            m_connection.Dispose();
        m_log?.Dispose();
    }
}
