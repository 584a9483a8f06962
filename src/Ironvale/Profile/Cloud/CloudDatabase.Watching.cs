using System.Text.Json.Nodes;

namespace Ironvale.Profile.Cloud;

public sealed partial class CloudDatabase
{
    private const int Period = 500;

    private readonly List<Watch> m_watches = [];
    private readonly Timer m_timer;

    /// <summary>Whether the file could be read when it was last looked at.</summary>
    public bool IsConnected { get; private set; } = true;

    /// <summary>
    /// Tells the value at a path now and whenever anybody has changed it, until the result is disposed. What changes again before
    /// it was told is told once.
    /// </summary>
    public IDisposable Follow(string path, Action<JsonNode?> told)
    {
        var watch = new Watch(this, path, told);
        lock (m_watches)
            m_watches.Add(watch);
        LookForChanges();
        return watch;
    }

    /// <summary>Others change the file too, so this is also done every half second.</summary>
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
