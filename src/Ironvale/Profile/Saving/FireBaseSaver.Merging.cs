using System.Text.Json.Nodes;
using Ironvale.Profile.Cloud;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    private const float k_retry = 5;

    /// <summary>A player's node as a store of its own, with the ledger in the order of its dates.</summary>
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

    /// <summary>Takes over the device's settings if they are newer than the store.</summary>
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

    /// <summary>Right after a sign-in the profile may still be somebody else's.</summary>
    private IEnumerator<Wait?> FetchWhenCurrent(string id)
    {
        while (id == m_userID && !Belongs(m_data!.playerDataStore, id))
            yield return null;
        if (id != m_userID || id.Length == 0)
            yield break;
        Then(
            CloudStore.Database!.Read(referenceUsers),
            "users GetValueAsync",
            node => IfStillSignedIn(id, () => getDataSnapshotUser(node)),
            () => IfStillSignedIn(id, RetryLater));
    }

    /// <summary>A slow answer may find somebody else here, whose own data is asked for separately.</summary>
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

    /// <summary>Returns whether the cloud lacks anything that is here.</summary>
    private bool Merge(DataStore remote, long timestamp)
    {
        // Meanwhile somebody else may play here. They are fetched when it is their turn.
        if (!Belongs(m_data!.playerDataStore, m_userID))
            return false;
        m_data.Marge(remote, replace: m_data.timestamp < timestamp, join: false, sameDataUser: true);
        MarkMerged(timestamp);
        // The program may have ended during its last save, and nobody was told of what had arrived.
        return !IsKnown(m_data.timestamp) || Lacks(remote.playerDataStore, m_data.playerDataStore);
    }

    private void MarkMerged(long timestamp)
    {
        MarkKnown(timestamp);
        m_data!.cloudTimestamp = timestamp;
    }

    /// <summary>Boxes are opened by their number in the cloud, so that must be right too.</summary>
    private static bool Lacks(DataStoreItem theirs, DataStoreItem mine) =>
        mine.coinsTransactions.Exists(static entry => entry.isNew)
        || (mine.WoodBox, mine.IronBox, mine.SteelBox) != (theirs.WoodBox, theirs.IronBox, theirs.SteelBox)
        || !theirs.Holdings.ToHashSet().IsSupersetOf(mine.Holdings);

    /// <summary>The account has no data yet, so it gets everything.</summary>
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
