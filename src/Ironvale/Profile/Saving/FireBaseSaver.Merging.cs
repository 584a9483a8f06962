using System.Text.Json.Nodes;
using Ironvale.Players;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    private const float k_retry = 5;

    /// <summary>
    /// Converts a player's data from the cloud to a store. The ledger, the list of all changes of coins, score, boxes and
    /// boosters, is sorted by date.
    /// </summary>
    public static DataStore DataSnapshotUserToDataStore(JsonNode node)
    {
        var store = new DataStore();
        if (node["DataStoreItem"] is { } item)
        {
            var profile = ProfileFormat.Read<FireBaseDataStoreItem>(item.ToJsonString());
            store.timestamp = (long?)node["timestamp"] ?? 0;
            store.selectCurrentPlayer(profile.UserID, profile.UserID);
            profile.CopyTo(store.playerDataStore);
        }
        if (node["coinsTransactions"] is JsonObject ledger)
        {
            store.playerDataStore.coinsTransactions.AddRange(ledger
                .Select(static entry => ProfileFormat.Read<Transactions>(entry.Value!.ToJsonString()))
                .OrderBy(static entry => entry.dateTime, StringComparer.Ordinal));
        }
        return store;
    }

    /// <summary>Takes over the device's settings from the cloud if they are newer than the store.</summary>
    public static void getDataSnapshotDevice(DataStore store, JsonNode? node)
    {
        if (node is null)
            return;
        var device = ProfileFormat.Read<FireBaseDataDevice>(node.ToJsonString());
        if (store.timestamp >= device.timestamp)
            return;
        store.playerDataStore.settingsData = device.settingsData;
        TimeEventManager.PostNotification(GameConsts.K_EVENT_CFG_CHANGE);
    }

    private void OnUserSaved(JsonNode? timestamp)
    {
        if (timestamp is null || ((long)timestamp != m_data!.timestamp && !IsKnown((long)timestamp)))
        {
            FetchUser();
            return;
        }
        MarkMerged((long)timestamp);
        EndCheck(mustSave: false);
    }

    private void FetchUser()
    {
        m_getRemoteData = true;
        m_isChecked = false;
        KvQueueRunner.RunCoroutine(FetchWhenCurrent(m_userID));
    }

    /// <summary>
    /// Fetches the player's data, as soon as the cloud can be reached. Right after a sign-in it also waits until the player's
    /// profile is the current one.
    /// </summary>
    private IEnumerator<Wait?> FetchWhenCurrent(string id)
    {
        while (id == m_userID && !(connected && Belongs(m_data!.playerDataStore, id)))
            yield return null;
        if (id != m_userID || id.Length == 0)
            yield break;
        Then(
            CloudStore.Database!.Read(referenceUsers),
            "users GetValueAsync",
            node => IfStillSignedIn(id, () => getDataSnapshotUser(node)),
            () => IfStillSignedIn(id, RetryLater));
    }

    /// <summary>
    /// Runs an action only if the same player is still signed in. Another player's data is fetched separately.
    /// </summary>
    private void IfStillSignedIn(string id, Action answer)
    {
        if (id == m_userID)
            answer();
    }

    private void RetryLater()
    {
        m_getRemoteData = false;
        KvQueueRunner.ExecuteAfterTime(k_retry, () =>
        {
            if (!m_isChecked)
                FetchUser();
        });
    }

    private void getDataSnapshotUser(JsonNode? node)
    {
        var mustSave = false;
        try
        {
            if (node?["timestamp"] is { } timestamp)
                mustSave = Merge(DataSnapshotUserToDataStore(node), (long)timestamp);
            else
                mustSave = MarkAllNew();
        }
        finally
        {
            EndCheck(mustSave);
        }
    }

    /// <summary>
    /// Merges the cloud's data. Returns whether the profile must be saved again, because the cloud lacks, or may lack, something
    /// that this device has.
    /// </summary>
    private bool Merge(DataStore remote, long timestamp)
    {
        // Another player may be the current one by now; that player's data is fetched separately.
        if (!Belongs(m_data!.playerDataStore, m_userID))
            return false;
        m_data.Marge(remote, replace: true, join: false, sameDataUser: true);
        MarkMerged(timestamp);
        // The program may have ended during its last save. Then it doesn't know what has reached the cloud, and saves again.
        return !IsKnown(m_data.timestamp) || Lacks(remote.playerDataStore, m_data.playerDataStore);
    }

    private void MarkMerged(long timestamp)
    {
        MarkKnown(timestamp);
        m_data!.cloudTimestamp = timestamp;
    }

    /// <summary>
    /// Whether the cloud lacks anything that this profile has. The numbers of boxes are compared too, because the player can open
    /// only boxes that the cloud knows.
    /// </summary>
    private static bool Lacks(DataStoreItem theirs, DataStoreItem mine) =>
        mine.coinsTransactions.Exists(static entry => entry.isNew)
        || (mine.WoodBox, mine.IronBox, mine.SteelBox) != (theirs.WoodBox, theirs.IronBox, theirs.SteelBox)
        || !theirs.Holdings.ToHashSet().IsSupersetOf(mine.Holdings);

    /// <summary>Marks the whole ledger to be sent, because the account has no data yet.</summary>
    private bool MarkAllNew()
    {
        foreach (var entry in m_data!.playerDataStore.coinsTransactions)
            entry.isNew = true;
        return true;
    }

    private void EndCheck(bool mustSave)
    {
        m_getRemoteData = false;
        m_isChecked = true;
        if (!mustSave && !m_hasHeldSave)
            return;
        m_hasHeldSave = false;
        PlayerDataManager.Instance?.SaveDataAsync();
    }
}
