using System.Text.Json.Nodes;

namespace Ironvale.Players;

public sealed partial class CloudDatabase
{
    private readonly List<Watch> m_watches = [];

    private Task m_looking = Task.CompletedTask;

    private bool m_canRead = true;

    /// <summary>Raised on the main thread when the cloud can be reached again.</summary>
    public event Action? Reconnected;

    /// <summary>Whether the cloud can be reached, and the watched values could be read at the last check.</summary>
    public bool IsConnected => m_canRead && m_link.IsConnected;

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
    /// Compares all watched values with those in the cloud. Called whenever another device or process may have changed them.
    /// </summary>
    internal void LookForChanges()
    {
        // One look after the other, so that an old answer never follows a newer one.
        lock (m_watches)
            m_looking = m_looking.ContinueWith(_ => Look(), TaskScheduler.Default).Unwrap();
    }

    internal void WaitForChanges()
    {
        Task looking;
        lock (m_watches)
            looking = m_looking;
        looking.Wait();
    }

    private async Task Look()
    {
        Watch[] all;
        lock (m_watches)
            all = [.. m_watches];
        try
        {
            var values = await m_link.Ask(new ReadRequest([.. all.Select(static watch => watch.Path)])).ConfigureAwait(false);
            for (var i = 0; i < all.Length; i++)
                all[i].Compare(values[i]);
            if (m_canRead)
                return;
            m_canRead = true;
            GameLoop.Post(() => Reconnected?.Invoke());
        }
        catch (Exception)
        {
            // The requests of the game itself report why the cloud can't be used.
            m_canRead = false;
        }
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
