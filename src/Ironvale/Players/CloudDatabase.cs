using System.Text.Json.Nodes;

namespace Ironvale.Players;

/// <summary>
/// The players' data in the cloud, as one JSON tree. A client can use "/users/ID" of the account that is signed in, and
/// <see cref="DevicePath"/>. Tasks end on any thread; changes are reported on the main thread.
/// </summary>
public sealed partial class CloudDatabase : IDisposable
{
    private readonly PlayersLink m_link;

    internal CloudDatabase(PlayersLink link, string devicePath)
    {
        m_link = link;
        DevicePath = devicePath;
        link.Changed += LookForChanges;
    }

    /// <summary>The place for this device's data.</summary>
    public string DevicePath { get; }

    /// <summary>Whether answers arrive even while the main thread waits for them.</summary>
    public bool AnswersAnyThread => m_link is OwnFileLink;

    /// <summary>Reads the value at a path; null if there is none.</summary>
    public async Task<JsonNode?> Read(string path) => (await m_link.Ask(new ReadRequest(path)).ConfigureAwait(false))[0];

    /// <summary>Replaces everything at a path.</summary>
    public Task Write(string path, string json) => Write(new Dictionary<string, JsonNode?> { [path] = JsonNode.Parse(json) });

    /// <summary>Replaces everything at some paths; if the cloud refuses one, it changes none of them.</summary>
    public Task Write(Dictionary<string, JsonNode?> values) => m_link.Ask(new WriteRequest(values));

    public Task Remove(string path) => Write(new Dictionary<string, JsonNode?> { [path] = null });

    /// <summary>
    /// Replaces a value by one that depends on it. If another device changes it meanwhile, the function is called again with the
    /// newer value. If it throws, the value stays unchanged.
    /// </summary>
    public async Task<JsonNode?> Change(string path, Func<JsonNode?, JsonNode?> change)
    {
        var known = await Read(path).ConfigureAwait(false);
        while (true)
        {
            var changed = change(known);
            var outcome = await m_link.Ask(new SwapRequest(path, known, changed)).ConfigureAwait(false);
            if (outcome.IsDone)
            {
                LookForChanges();
                return changed;
            }
            known = outcome.Found;
        }
    }

    public void Dispose()
    {
        m_link.Changed -= LookForChanges;
        lock (m_watches)
        {
            foreach (var watch in m_watches.ToArray())
                watch.Dispose();
        }
    }
}
