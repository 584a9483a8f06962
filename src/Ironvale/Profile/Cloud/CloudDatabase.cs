using System.Text.Json.Nodes;
using Ironvale.Engine.Services;

namespace Ironvale.Profile.Cloud;

/// <summary>
/// The players' data in the cloud, as one JSON tree. A client can use "/users/ID" of the account that is signed in, and
/// "/devices/ID" of its device. Tasks end on any thread; changes are reported on the main thread.
/// </summary>
public sealed partial class CloudDatabase : IDisposable
{
    private readonly CloudFile m_file;

    internal CloudDatabase(CloudFile file)
    {
        m_file = file;
        m_timer = new Timer(_ => LookForChanges(), null, Period, Period);
    }

    /// <summary>Reads the value at a path; null if there is none.</summary>
    public Task<JsonNode?> Read(string path) =>
        Do(path, () => m_file.Do(connection => CloudTree.Read(connection, path), isReading: true));

    /// <summary>Replaces everything at a path.</summary>
    public Task Write(string path, string json) => Change(path, _ => JsonNode.Parse(json));

    public Task Remove(string path) => Change(path, static _ => null);

    /// <summary>
    /// Replaces a value by one that depends on it; no other process can change it meanwhile. If the function throws, the value
    /// stays unchanged.
    /// </summary>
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
            : Task.FromException<JsonNode?>(
                new CloudException(CloudError.PermissionDenied, $"{path} belongs to another account or device."));
    }
}
