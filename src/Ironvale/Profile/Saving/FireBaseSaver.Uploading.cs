using System.Text.Json.Nodes;
using Ironvale.Players;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    // The timestamps of the cloud saves that this device wrote or merged since the program started. An unknown one may come from
    // another device. 0 counts as known, because it is the timestamp of this device's data before the first save.
    private readonly HashSet<long> m_known = [0];

    // The timestamp of this device's last save to the cloud. Later saves of this device contain everything in it.
    private long m_lastSent;

    // The entries of the ledger in one request.
    private const int k_mostEntries = 500;

    // Seconds after which a save that the cloud has refused is sent again.
    private const float k_resend = 60;

    private Task m_sending = Task.CompletedTask;
    private volatile DataStore? m_newest;

    /// <summary>
    /// Sends the current profile to the account that is signed in, with the new entries of the ledger, the list of what the
    /// player has earned and paid. The timestamp is written last, and only if the profile and the entries have arrived, so a
    /// device that sees it finds complete data.
    /// </summary>
    private void SaveDataFireBase(DataStore store)
    {
        var player = store.playerDataStore;
        if (!databaseReady || player.ShowInitialTutorial)
            return;
        var database = CloudStore.Database!;
        var id = CloudBackend.User!.Id;
        if (!m_isChecked || id != m_userID || !Belongs(player, id))
        {
            GameLoop.Post(HoldSave);
            return;
        }
        Log.Info($"UserId :{id}");
        var device = new FireBaseDataDevice
        {
            timestamp = store.timestamp,
            LastUserId = store.lastUserId,
            settingsData = player.settingsData,
        };
        MarkKnown(store.timestamp);
        var values = new Dictionary<string, JsonNode?>
        {
            [ReferenceDevice] = JsonNode.Parse(ProfileFormat.Write(device)),
            [$"/users/{id}/DataStoreItem"] = JsonNode.Parse(ProfileFormat.Write(FireBaseDataStoreItem.Of(player))),
        };
        m_newest = store;
        m_sending = SendAfter(m_sending, database, id, store, values);
        // The master server's answers arrive on the main thread, which may be waiting for this save because the program ends.
        // What hasn't arrived by then is sent at the next start.
        if (database.AnswersAnyThread)
            m_sending.Wait();
    }

    private async Task SendAfter(
        Task others, CloudDatabase database, string id, DataStore store, Dictionary<string, JsonNode?> values)
    {
        await others.ConfigureAwait(false);
        // While the cloud was away, there may have been newer saves, which contain everything, or another player.
        if (id != m_userID || store != m_newest)
            return;
        if (await SendLedger(database, id, store.playerDataStore).ConfigureAwait(false)
            && await Report(database.Write(values), "user DataStoreItem SetRawJsonValueAsync").ConfigureAwait(false)
            && await SendTimestamp(database, id, store).ConfigureAwait(false))
            return;
        GameLoop.Post(() =>
        {
            m_hasHeldSave = true;
            KvQueueRunner.ExecuteAfterTime(k_resend, SendHeldSave);
        });
    }

    /// <summary>
    /// Saves again if a save hasn't reached the cloud. Called when the cloud is back, and some time after a failure.
    /// </summary>
    private void SendHeldSave()
    {
        if (m_hasHeldSave && m_isChecked && connected)
            EndCheck(mustSave: true);
    }

    /// <summary>
    /// Postpones a save until the cloud's data was merged. If that has happened meanwhile, it saves immediately.
    /// </summary>
    private void HoldSave()
    {
        m_hasHeldSave = true;
        if (m_isChecked && Belongs(m_data!.playerDataStore, m_userID))
            EndCheck(mustSave: true);
    }

    /// <summary>Whether a profile may be saved to an account: it must be the account's own, or one without an id.</summary>
    private static bool Belongs(DataStoreItem player, string id) => player.UserID.Length == 0 || player.UserID == id;

    /// <summary>Sends the ledger's new entries. Those that don't arrive are sent again by the next save.</summary>
    private static async Task<bool> SendLedger(CloudDatabase database, string id, DataStoreItem player)
    {
        // The same entry has the same key on all devices, so it counts once even if it is sent several times.
        var keys = DataStore.Keys(player.coinsTransactions);
        var entries = player.coinsTransactions.Zip(keys).Where(static one => one.First.isNew).ToList();
        foreach (var some in entries.Chunk(k_mostEntries))
        {
            var values = new Dictionary<string, JsonNode?>();
            foreach (var (entry, key) in some)
            {
                entry.isNew = false;
                var path = $"/users/{id}/coinsTransactions/{Uri.EscapeDataString(key.Id)}_{key.Time}";
                values[path] = JsonNode.Parse(ProfileFormat.Write(entry));
            }
            if (await Report(database.Write(values), "user coinsTransactions SetRawJsonValueAsync").ConfigureAwait(false))
                continue;
            foreach (var (entry, _) in some)
                entry.isNew = true;
            return false;
        }
        return true;
    }

    /// <summary>
    /// Writes the timestamp. If another device has saved data that the store doesn't contain, it writes one that no device knows,
    /// so that all devices, including this one, fetch and merge the data again.
    /// </summary>
    private async Task<bool> SendTimestamp(CloudDatabase database, string id, DataStore store)
    {
        var write = database.Change($"/users/{id}/timestamp", before =>
        {
            var hasAll = before is null || (long)before == store.cloudTimestamp || (long)before == m_lastSent;
            return JsonValue.Create(hasAll ? store.timestamp : store.timestamp - 1);
        });
        if (!await Report(write, "user timestamp SetValueAsync").ConfigureAwait(false))
            return false;
        m_lastSent = store.timestamp;
        return true;
    }

    private void MarkKnown(long timestamp)
    {
        lock (m_known)
            m_known.Add(timestamp);
    }

    private bool IsKnown(long timestamp)
    {
        lock (m_known)
            return m_known.Contains(timestamp);
    }
}
