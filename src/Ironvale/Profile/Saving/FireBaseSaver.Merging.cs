using Ironvale.Players;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    // Real seconds until the next attempt after the master server didn't answer.
    private const float k_retry = 5;

    // The account with which the whole ledger was compared since the program started. The local file doesn't say which entries the
    // master server has.
    private string m_comparedWith = "";

    /// <summary>
    /// Converts a player's data from the master server to a store. The ledger is the list of all changes of coins, score, boxes and
    /// boosters.
    /// </summary>
    internal static DataStore DataSnapshotUserToDataStore(byte[] profile, byte[] ledger)
    {
        var store = new DataStore();
        var item = ProfileFormat.Unpack<FireBaseDataStoreItem>(profile);
        store.selectCurrentPlayer(item.UserID, item.UserID);
        item.CopyTo(store.playerDataStore);
        store.playerDataStore.coinsTransactions.AddRange(LedgerFormat.Read(ledger));
        return store;
    }

    /// <summary>Takes over the device's settings from the master server if they are newer than the store.</summary>
    internal static void getDataSnapshotDevice(DataStore store, byte[]? settings)
    {
        if (settings is null)
            return;
        var device = ProfileFormat.Unpack<FireBaseDataDevice>(settings);
        if (store.timestamp >= device.timestamp)
            return;
        store.playerDataStore.settingsData = device.settingsData;
        TimeEventManager.PostNotification(GameConsts.K_EVENT_CFG_CHANGE);
    }

    /// <summary>Loads what the master server has, and merges it into the current profile.</summary>
    private IEnumerable<Wait> Fetch(GamesUser user)
    {
        // If something changes meanwhile, this becomes null again.
        m_inStepWith = user;
        var player = m_data!.playerDataStore;
        var known = m_comparedWith == user.Id && player.mergedState is { } merged && merged.User == user.Id ? merged.State : 0;
        var ledger = new MemoryStream();
        LoadRequest.Saved? first = null;
        for (int? page = 0; page is { } next;)
        {
            var asking = PlayersLink.ToMaster!.Ask(new LoadRequest(known, next));
            yield return EndOf(asking);
            var isAnswered = LogTaskCompletion(asking, "Load");
            if (!isAnswered)
                yield return Wait.RealSeconds(k_retry);
            var part = isAnswered ? asking.Result : null;
            first ??= part;
            // A save of another device may have come between two parts, or another player has signed in here.
            if (!isAnswered || first?.State != part?.State || user != MasterLink.User || player != m_data.playerDataStore)
            {
                m_inStepWith = null;
                yield break;
            }
            ledger.Write(part?.Entries);
            page = part?.NextPage;
        }
        if (first is not null || known == 0)
            Guard.Call(() => Merge(user, first, ledger.ToArray()));
    }

    /// <param name="user">The account.</param>
    /// <param name="saved">What the master server has; null if the account has no profile yet.</param>
    /// <param name="ledger">The ledger that belongs to it.</param>
    private void Merge(GamesUser user, LoadRequest.Saved? saved, byte[] ledger)
    {
        var player = m_data!.playerDataStore;
        var mustSave = saved?.Profile is null;
        if (saved?.Profile is { } profile)
        {
            var remote = DataSnapshotUserToDataStore(profile, ledger);
            m_data.Marge(remote, replace: true, join: false, sameDataUser: true);
            getDataSnapshotDevice(m_data, saved.Device);
            mustSave = Lacks(remote.playerDataStore, player);
        }
        else
        {
            foreach (var entry in player.coinsTransactions)
                entry.isNew = true;
        }
        player.mergedState = new MergedState(user.Id, saved?.State ?? 0);
        m_comparedWith = user.Id;
        if (mustSave)
            PlayerDataManager.Instance?.SaveDataAsync();
    }

    /// <summary>
    /// Whether the master server lacks anything that this profile has. The numbers of boxes are compared too, because other devices
    /// may open them.
    /// </summary>
    private static bool Lacks(DataStoreItem theirs, DataStoreItem mine) =>
        mine.coinsTransactions.Exists(static entry => entry.isNew)
        || (mine.WoodBox, mine.IronBox, mine.SteelBox) != (theirs.WoodBox, theirs.IronBox, theirs.SteelBox)
        || !theirs.Holdings.ToHashSet().IsSupersetOf(mine.Holdings);
}
