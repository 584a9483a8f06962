using System.Text.Json.Nodes;
using Ironvale.Engine.Services;
using Ironvale.Profile.Cloud;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    // The timestamps of the cloud saves that this device wrote or merged since the program started. An unknown one may come from
    // another device. 0 counts as known, because it is the timestamp of this device's data before the first save.
    private readonly HashSet<long> m_known = [0];

    // The timestamp of this device's last save to the cloud. Later saves of this device contain everything in it.
    private long m_lastSent;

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
        Report(database.Write(ReferenceDevice, ProfileFormat.Write(device)), "Device SetRawJsonValueAsync");
        var profile = ProfileFormat.Write(FireBaseDataStoreItem.Of(player));
        var writes = SendLedger(database, id, player);
        writes.Add(Report(database.Write($"/users/{id}/DataStoreItem", profile), "user DataStoreItem SetRawJsonValueAsync"));
        if (!Task.WhenAll(writes).Result.Contains(false))
            SendTimestamp(database, id, store);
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

    private static List<Task<bool>> SendLedger(CloudDatabase database, string id, DataStoreItem player)
    {
        var writes = new List<Task<bool>>();
        var keys = DataStore.Keys(player.coinsTransactions);
        for (var i = 0; i < keys.Length; i++)
        {
            var entry = player.coinsTransactions[i];
            if (!entry.isNew)
                continue;
            // The same entry has the same key on all devices, so it counts once even if it is sent several times.
            var path = $"/users/{id}/coinsTransactions/{Uri.EscapeDataString(keys[i].Id)}_{keys[i].Time}";
            writes.Add(SendEntry(database, path, entry));
        }
        return writes;
    }

    /// <summary>Sends an entry. If that fails, the next save sends it again.</summary>
    private static async Task<bool> SendEntry(CloudDatabase database, string path, Transactions entry)
    {
        entry.isNew = false;
        var write = database.Write(path, ProfileFormat.Write(entry));
        var isSent = await Report(write, "user coinsTransactions SetRawJsonValueAsync").ConfigureAwait(false);
        if (!isSent)
            entry.isNew = true;
        return isSent;
    }

    /// <summary>
    /// Writes the timestamp. If another device has saved data that the store doesn't contain, it writes one that no device knows,
    /// so that all devices, including this one, fetch and merge the data again.
    /// </summary>
    private void SendTimestamp(CloudDatabase database, string id, DataStore store)
    {
        var write = database.Change($"/users/{id}/timestamp", before =>
        {
            var hasAll = before is null || (long)before == store.cloudTimestamp || (long)before == m_lastSent;
            return JsonValue.Create(hasAll ? store.timestamp : store.timestamp - 1);
        });
        if (Report(write, "user timestamp SetValueAsync").Result)
            m_lastSent = store.timestamp;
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
