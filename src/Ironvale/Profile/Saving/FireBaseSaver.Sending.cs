using Ironvale.Players;
using Ironvale.UI.Framework;

namespace Ironvale.Profile.Saving;

public sealed partial class FireBaseSaver
{
    // The entries of the ledger in one request. Those of a long time without the master server go in several.
    private const int k_mostEntries = 5000;

    // Real seconds after which a refused save is sent again.
    private const double k_resend = 60;

    private const float k_secondsToRead = 10;

    private double m_nextSend;
    private bool m_isRefused;

    /// <summary>Sends a local save to the master server.</summary>
    private IEnumerable<Wait> Send(DataStore copy)
    {
        m_unsent = null;
        // Something may have been merged since the copy was made, or another player has signed in.
        if (copy.playerDataStore.UserID != m_data!.playerDataStore.UserID || !HasSameBase(copy))
        {
            PlayerDataManager.Instance?.SaveDataAsync();
            yield break;
        }
        foreach (var step in Upload(copy, isSaved =>
        {
            if (!isSaved || copy.playerDataStore.coinsTransactions.Exists(static entry => entry.isNew))
                m_unsent ??= copy;
        }))
            yield return step;
    }

    private bool HasSameBase(DataStore copy) => copy.playerDataStore.mergedState == m_data!.playerDataStore.mergedState;

    /// <summary>
    /// Sends a copy of the current data: the profile, the ledger's new entries, the scores and the device's settings. The master
    /// server takes all of it or nothing.
    /// </summary>
    private IEnumerable<Wait> Upload(DataStore copy, Action<bool> ended)
    {
        var (user, player, sent) = (MasterLink.User, m_data!.playerDataStore, copy.playerDataStore);
        var entries = sent.coinsTransactions.Where(static entry => entry.isNew).Take(k_mostEntries).ToList();
        var saving = Ask(copy, entries);
        yield return EndOf(saving);
        if (!LogTaskCompletion(saving, "Save", out var error))
        {
            // Without an answer, nobody knows whether the save has arrived.
            if (error is CloudError.None or CloudError.NotReachable)
                m_inStepWith = null;
            else
                TellRefused();
            m_nextSend = Clock.RealTime + (error == CloudError.NotReachable ? k_retry : k_resend);
            ended(false);
            yield break;
        }
        var (state, account) = saving.Result;
        // If another device has saved, or another player has signed in here, the next step is to load.
        if (state is null || user != MasterLink.User || player != m_data.playerDataStore)
            m_inStepWith = null;
        else
            NoteSaved(entries, sent, new MergedState(account.Id, state.Value));
        if (user is null && MasterLink.User is null)
            MasterLink.User = m_inStepWith = account;
        ended(state is not null);
    }

    private void NoteSaved(List<Transactions> entries, DataStoreItem sent, MergedState merged)
    {
        foreach (var entry in entries)
            entry.isNew = false;
        // A newer save that waits contains this one.
        if (m_unsent is { } newer && HasSameBase(newer))
            newer.playerDataStore.mergedState = merged;
        m_data!.playerDataStore.mergedState = sent.mergedState = merged;
        if (m_isRefused)
            WindowsManager.Toast(Strings.GetValue("Saving.WorksAgain"), k_secondsToRead);
        m_isRefused = false;
    }

    private static async Task<SaveRequest.Outcome> Ask(DataStore copy, List<Transactions> entries)
    {
        var request = await Task.Run(() => Describe(copy, entries)).ConfigureAwait(false);
        return await PlayersLink.ToMaster!.Ask(request).ConfigureAwait(false);
    }

    private static SaveRequest Describe(DataStore copy, List<Transactions> entries)
    {
        var player = copy.playerDataStore;
        player.LevelDataSerialize();
        var device = new FireBaseDataDevice
        {
            timestamp = copy.timestamp,
            LastUserId = copy.lastUserId,
            settingsData = player.settingsData,
        };
        return new SaveRequest(
            player.mergedState?.State ?? 0, ProfileFormat.Pack(FireBaseDataStoreItem.Of(player)),
            LedgerFormat.Write(entries), ProfileFormat.Pack(device), Leaderboards.ScoresOf(player));
    }

    private void TellRefused()
    {
        if (!m_isRefused)
            WindowsManager.Toast(Strings.GetValue("Saving.Refused"), k_secondsToRead);
        m_isRefused = true;
    }
}
