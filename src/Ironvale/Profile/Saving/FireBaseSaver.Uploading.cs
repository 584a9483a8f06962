using System.Text.Json.Nodes;
using Ironvale.Engine.Services;
using Ironvale.Profile.Cloud;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    // Of all saves in the cloud that this device wrote or merged. Others are news. Who has never saved has the time 0.
    private readonly HashSet<long> m_known = [0];

    // This device's last save in the cloud. Every later one has all that was in it.
    private long m_lastSent;

    /// <summary>
    /// Sends the current profile, with what is new in its ledger, to the account that is signed in. The time comes last and only
    /// when all else has arrived, so whoever sees it finds the rest in place.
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

    /// <summary>The save follows when the cloud's copy was looked at, which may have happened meanwhile.</summary>
    private void HoldSave()
    {
        m_hasHeldSave = true;
        if (m_isChecked && Belongs(m_data!.playerDataStore, m_userID))
            EndCheck(mustSave: true);
    }

    /// <summary>Whether a profile may be kept in an account: its own, or one that nobody has signed in to yet.</summary>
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
            // The same entry has the same key on all devices, so it never counts twice, however often it is sent.
            var path = $"/users/{id}/coinsTransactions/{Uri.EscapeDataString(keys[i].Id)}_{keys[i].Time}";
            writes.Add(SendEntry(database, path, entry));
        }
        return writes;
    }

    /// <summary>An entry that doesn't arrive goes with the next save.</summary>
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
    /// Another device may have saved since the store was copied. Then the cloud gets a time that no device has: all look again,
    /// this one too, even if the program ends first.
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
