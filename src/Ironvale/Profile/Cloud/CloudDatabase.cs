using System.Text.Json.Nodes;
using Ironvale.Engine.Services;

namespace Ironvale.Profile.Cloud;

/// <summary>
/// The players' data in the cloud: a JSON tree of which everybody reaches "/users/ID" of the account signed in, and "/devices/ID"
/// of the device. Tasks end on any thread; changes are told on the main thread.
/// </summary>
public sealed partial class CloudDatabase : IDisposable
{
    private readonly CloudFile m_file;

    internal CloudDatabase(CloudFile file)
    {
        m_file = file;
        m_timer = new Timer(_ => LookForChanges(), null, Period, Period);
    }

    /// <summary>Null when there is nothing.</summary>
    public Task<JsonNode?> Read(string path) =>
        Do(path, () => m_file.Do(connection => CloudTree.Read(connection, path), isReading: true));

    /// <summary>Replaces everything there.</summary>
    public Task Write(string path, string json) => Change(path, _ => JsonNode.Parse(json));

    public Task Remove(string path) => Change(path, static _ => null);

    /// <summary>Replaces a value by one that depends on it, while nobody else can. An exception leaves it as it was.</summary>
    public Task<JsonNode?> Change(string path, Func<JsonNode?, JsonNode?> change) => Do(path, async () =>
    {
        var changed = await m_file.Do(connection =>
        {
            var value = change(CloudTree.Read(connection, path));
            CloudTree.Write(connection, path, value);
            return value;
        });
        LookForChanges();
        return changed;
    });

    public void Dispose()
    {
        m_timer.Dispose();
        lock (m_watches)
        {
            foreach (var watch in m_watches.ToArray())
                watch.Dispose();
        }
    }

    private static Task<JsonNode?> Do(string path, Func<Task<JsonNode?>> work)
    {
        var parts = path.Split('/');
        var owner = parts is ["", var root, _, ..]
            ? root switch { "users" => CloudBackend.User?.Id, "devices" => Device.Id, _ => null }
            : null;
        return owner is not null && parts[2] == owner && !parts[1..].Contains("")
            ? work()
            : Task.FromException<JsonNode?>(new CloudException(CloudError.PermissionDenied, $"{path} belongs to somebody else."));
    }
}
