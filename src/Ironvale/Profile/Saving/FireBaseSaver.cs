using Ironvale.Players;

namespace Ironvale.Profile.Saving;

/// <summary>
/// Saves the players' data to the local file, and the current profile also to the account that the device uses on the master
/// server. A save there names the state of the account that it contains. If another device has saved since, it is refused as a
/// whole; this device then loads, merges and saves again. Only <see cref="Save"/> runs on a worker thread.
/// </summary>
public sealed partial class FireBaseSaver : EncryptedJsonSaver
{
    private DataStore? m_data;

    // The last local save, if the master server hasn't got it yet.
    private DataStore? m_unsent;

    // The account whose newest state is merged here; null if the master server may have a newer one.
    private GamesUser? m_inStepWith;

    public FireBaseSaver() => s_instance = this;

    public static FireBaseSaver? s_instance { get; private set; }

    public override bool databaseReady => PlayersLink.ToMaster is not null && MasterLink.User is not null;

    public override bool connected => PlayersLink.ToMaster is { IsConnected: true };

    public override bool cacheSave => true;

    public override bool inGetRemoteData => databaseReady && connected && Belongs && m_inStepWith != MasterLink.User;

    /// <summary>Whether the master server has everything that was saved, as far as this device knows.</summary>
    internal bool isIdle { get; private set; }

    /// <summary>Whether the current profile is that of the account. For a moment after a sign-in, it may be another one.</summary>
    private bool Belongs => m_data!.playerDataStore.UserID == (MasterLink.User is { Name.Length: > 0 } user ? user.Id : "");

    /// <summary>
    /// Saves to the local file. The master server gets the data soon, even if the local file can't be written.
    /// </summary>
    public override void Save(DataStore store)
    {
        try
        {
            base.Save(store);
        }
        finally
        {
            GameLoop.Post(() => m_unsent = PlayersLink.ToMaster is null ? null : store);
        }
    }

    public override bool Load(DataStore store)
    {
        m_data = store;
        var isLoaded = base.Load(store);
        KvQueueRunner.RunCoroutine(KeepInStep());
        return isLoaded;
    }

    /// <summary>Exchanges saves with the master server, one request after the other, as long as the program runs.</summary>
    private IEnumerator<Wait?> KeepInStep()
    {
        while (PlayersLink.ToMaster is null)
            yield return null;
        AddEventEvalueChanged();
        while (true)
        {
            isIdle = m_unsent is null;
            yield return null;
            foreach (var step in FindWork())
            {
                isIdle = false;
                yield return step;
            }
        }
    }

    /// <summary>Loads again whenever the connection was made or lost, and when another device has saved.</summary>
    private void AddEventEvalueChanged() => PlayersLink.ToMaster!.Changed += () => m_inStepWith = null;

    private IEnumerable<Wait> FindWork()
    {
        if (m_box is { IsLate: true } late)
            late.Taken.TrySetResult(false);
        if (!connected || !Belongs)
            return [];
        if (MasterLink.User is { } user && user != m_inStepWith)
            return Fetch(user);
        if (m_box is not null)
            return TakeBox(m_box);
        return m_unsent is { playerDataStore.ShowInitialTutorial: false } && Clock.RealTime >= m_nextSend ? Send(m_unsent) : [];
    }

    private static Wait EndOf(Task task) => Wait.Until(() => task.IsCompleted);
}
