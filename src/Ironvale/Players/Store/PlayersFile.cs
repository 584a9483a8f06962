using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;

namespace Ironvale.Players;

/// <summary>
/// The SQLite file with the players' accounts. <see cref="Accounts"/> explains its tables. Any thread can use it; each piece of
/// work is a transaction of its own. The main thread of a master server never does, because it would wait for the others.
/// </summary>
internal sealed class PlayersFile : IDisposable
{
    private const int SecondsToWaitForOthers = 5;

    private readonly SqliteConnection m_connection;
    private readonly Lock m_gate = new();
    private readonly SafeFileHandle m_log;
    private readonly Lock m_flushGate = new();
    private Task m_flushing = Task.CompletedTask;
    private Task? m_nextFlush;

    // Whether the last flush that has begun covers all changes.
    private bool m_isFlushed = true;

    /// <param name="path">The file. It is created if it is missing.</param>
    public PlayersFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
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
            m_connection.Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
            OlderAccounts.Convert(m_connection, path);
            m_connection.Run(Accounts.Tables);
            m_log = File.OpenHandle(
                path + "-wal", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete);
        }
        catch
        {
            m_connection.Dispose();
            throw;
        }
    }

    /// <summary>The bytes of the disk that are left to the machine's other programs.</summary>
    public long SpareBytes { get; set; } = 1 << 29;

    /// <summary>Whether there is room for more data.</summary>
    public bool HasRoom => new DriveInfo(m_connection.DataSource).AvailableFreeSpace > SpareBytes;

    /// <param name="work">The work; it receives the connection. If it throws, it has changed nothing.</param>
    /// <param name="isReading">Whether the work only reads.</param>
    public T Do<T>(Func<SqliteConnection, T> work, bool isReading = false)
    {
        lock (m_gate)
        {
            using var transaction = m_connection.BeginTransaction(deferred: isReading);
            var result = work(m_connection);
            transaction.Commit();
            if (!isReading)
            {
                lock (m_flushGate)
                    m_isFlushed = false;
            }
            return result;
        }
    }

    /// <summary>
    /// Ends when all changes so far are on the disk. Many who wait at the same time share one access to the disk.
    /// </summary>
    public Task WhenSafe()
    {
        lock (m_flushGate)
            return m_isFlushed ? m_flushing : m_nextFlush ??= FlushAfter(m_flushing);
    }

    private async Task FlushAfter(Task others)
    {
        await Task.WhenAny(others).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        lock (m_flushGate)
        {
            m_flushing = m_nextFlush!;
            m_nextFlush = null;
            m_isFlushed = true;
        }
        RandomAccess.FlushToDisk(m_log);
    }

    /// <summary>
    /// Lets only this program's user read the file, since it has the hashes of passwords. SQLite gives its own files beside it the
    /// same rights when it creates them; those of older versions may still be there.
    /// </summary>
    internal static void HideFromOthers(string path)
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
        m_log.Dispose();
    }
}
