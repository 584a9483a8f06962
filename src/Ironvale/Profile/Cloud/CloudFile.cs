using Microsoft.Data.Sqlite;

namespace Ironvale.Profile.Cloud;

/// <summary>
/// An SQLite file that other processes use too. Each piece of work runs on a worker thread in a transaction of its own, in the
/// order of the calls.
/// </summary>
internal sealed class CloudFile : IDisposable
{
    private const int SecondsToWaitForOthers = 5;

    private readonly SqliteConnection m_connection;
    private readonly Lock m_gate = new();
    private Task m_last = Task.CompletedTask;

    public CloudFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var settings = new SqliteConnectionStringBuilder
        {
            DataSource = path,
            DefaultTimeout = SecondsToWaitForOthers,
            Pooling = false,
        };
        m_connection = new SqliteConnection(settings.ToString());
        try
        {
            Prepare();
        }
        catch
        {
            m_connection.Dispose();
            throw;
        }
    }

    /// <param name="work">The work; it receives the connection.</param>
    /// <param name="isReading">
    /// Whether the work only reads, and so waits for other processes only while they write to the file.
    /// </param>
    public Task<T> Do<T>(Func<SqliteConnection, T> work, bool isReading = false)
    {
        lock (m_gate)
        {
            var mine = m_last.ContinueWith(_ => InTransaction(work, isReading), TaskScheduler.Default);
            m_last = mine;
            return mine;
        }
    }

    public void Wait()
    {
        Task all;
        lock (m_gate)
            all = m_last;
        // A failure was already reported to the caller of the work.
        all.ContinueWith(static _ => { }, TaskScheduler.Default).Wait();
    }

    public void Dispose()
    {
        Wait();
        m_connection.Dispose();
    }

    private T InTransaction<T>(Func<SqliteConnection, T> work, bool isReading)
    {
        using var transaction = m_connection.BeginTransaction(deferred: isReading);
        var result = work(m_connection);
        transaction.Commit();
        return result;
    }

    private void Prepare()
    {
        m_connection.Open();
        // A write-ahead log would be faster, but it doesn't work in a network folder that several machines use.
        m_connection.Run("PRAGMA journal_mode = DELETE");
        m_connection.Run("""
            CREATE TABLE IF NOT EXISTS nodes (path TEXT PRIMARY KEY, json TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS users (id TEXT PRIMARY KEY, name TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS credentials
                (provider TEXT, subject TEXT, secret TEXT NOT NULL, user TEXT NOT NULL, PRIMARY KEY (provider, subject))
                WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS devices (id TEXT PRIMARY KEY, user TEXT NOT NULL) WITHOUT ROWID;
            """);
    }
}
