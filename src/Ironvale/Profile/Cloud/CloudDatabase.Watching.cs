using System.Text.Json.Nodes;

namespace Ironvale.Profile.Cloud;

public sealed partial class CloudDatabase
{
    private const int Period = 500;

    private readonly List<Watch> m_watches = [];
    private readonly Timer m_timer;

    /// <summary>Whether the database's file could be read at the last check.</summary>
    public bool IsConnected { get; private set; } = true;

    /// <summary>
    /// Reports the value at a path now and after every change, until the result is disposed. Several changes that follow each
    /// other quickly may be reported as one.
    /// </summary>
    public IDisposable Follow(string path, Action<JsonNode?> told)
    {
        var watch = new Watch(this, path, told);
        lock (m_watches)
            m_watches.Add(watch);
        LookForChanges();
        return watch;
    }

    /// <summary>
    /// Compares all watched values with the file. The timer calls it every half second, because other processes change the file
    /// too.
    /// </summary>
    internal void LookForChanges()
    {
        Watch[] all;
        lock (m_watches)
            all = [.. m_watches];
        m_file.Do(connection =>
        {
            foreach (var watch in all)
                watch.Compare(CloudTree.Read(connection, watch.Path));
            return true;
        }, isReading: true).ContinueWith(looked => IsConnected = looked.IsCompletedSuccessfully, TaskScheduler.Default);
    }

    private sealed class Watch(CloudDatabase database, string path, Action<JsonNode?> told) : IDisposable
    {
        private string? m_last;
        private bool m_isOver;

        public string Path => path;

        public void Compare(JsonNode? value)
        {
            var text = value?.ToJsonString() ?? "";
            if (text == m_last)
                return;
            m_last = text;
            GameLoop.Post(() =>
            {
                if (!m_isOver)
                    told(value);
            });
        }

        public void Dispose()
        {
            m_isOver = true;
            lock (database.m_watches)
                database.m_watches.Remove(this);
        }
    }
}
