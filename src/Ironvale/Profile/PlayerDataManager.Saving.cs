using Ironvale.Net;
using Ironvale.Profile.Saving;
using Ironvale.Services;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
    private readonly IDataSaver m_Saver = new FireBaseSaver();

    static PlayerDataManager() => GameLoop.Resetting += static () => Saving.Wait();

    /// <summary>
    /// The last save that was requested. The next one waits for it, because otherwise an older state could replace a newer one.
    /// </summary>
    internal static Task Saving { get; private set; } = Task.CompletedTask;

    /// <summary>The game time at which a save was last requested, in seconds.</summary>
    public float lastSave { get; private set; }

    /// <summary>Whether a user is signed in to the cloud.</summary>
    public bool databaseReady => m_Saver.databaseReady;

    /// <summary>Whether the cloud can be reached.</summary>
    public bool connected => m_Saver.connected;

    public bool CacheSave => m_Saver.cacheSave;

    /// <summary>Whether the cloud's data is being loaded.</summary>
    public bool inGetRemoteData => m_Saver.inGetRemoteData;

    /// <summary>What to tell the player if the last save couldn't be read when the program started; otherwise null.</summary>
    public UnreadSave? unreadSave => m_Saver.unreadSave;

    /// <summary>
    /// Saves the present state on another thread. The result says whether the local file was written. If not, the player sees a
    /// warning, and the game tries again.
    /// </summary>
    public Task<bool> SaveDataAsync()
    {
        lastSave = (float)Clock.GameTime;
        // A game server has no players of its own, and its data folder may be that of a player on the same machine.
        if (KvSystemInfo.IsGameServer())
            return Task.FromResult(true);
        var copy = m_Data.Copy();
        var save = Saving
            .ContinueWith(_ => m_Saver.Save(copy), TaskScheduler.Default)
            .ContinueWith(saved =>
            {
                var isWritten = Util.LogCompletion(saved, "Save");
                var isForbidden = saved.Exception?.InnerException is UnauthorizedAccessException;
                GameLoop.Post(() => NoteSave(isWritten, isForbidden ? "Saving.Forbidden" : "Saving.Failed"));
                return isWritten;
            }, TaskScheduler.Default);
        Saving = save;
        return save;
    }

    /// <summary>
    /// Saves the latest changes when the program ends, such as an option on a panel that is still open. Ending the program in a
    /// match also ends the match for the player, so the coins and score of the round are added to the balance.
    /// </summary>
    protected override void OnQuit()
    {
        CommitRound();
        SaveDataAsync().Wait();
    }

    /// <summary>
    /// Raises events, so that the interface shows the new data. Called when the players' data has been replaced or merged with
    /// other data, such as that from the cloud.
    /// </summary>
    private void InternalOnLoadData(DataStore store, bool merged)
    {
        ReportPlayer();
        if (!IsAnyTankUnlocked)
            ShowInitialTutorial = true;
        else if (HaveNonConsumableItem(GameConsts.k_INC_Mine) && HaveNonConsumableItem(GameConsts.k_INC_SeekEnemy))
            ShowInitialTutorial = false;
        List<UnlockTank> changed = merged ? [.. GetUnlockedTanks()] : [];
        onSlotsChange?.Invoke();
        onAddNoConsumable?.Invoke();
        onAddConsumable?.Invoke();
        onBufferChange?.Invoke(true);
        onAddDecal?.Invoke();
        foreach (var tank in changed)
        {
            onDecalChange?.Invoke(tank.tankID, tank.selectedDecal);
            onSkinChange?.Invoke(tank.tankID, tank.selectedSkin);
        }
        onAddSkin?.Invoke();
        foreach (var tank in changed)
            onUnlockVehicle?.Invoke(tank.tankID);
        OnCurrencyChanged?.Invoke(CurrentUserID, CurrencyWithRound);
        OnScoreChanged?.Invoke(CurrentUserID, ScoreWithRound);
        TimeEventManager.PostNotification(GameConsts.k_EVENT_REWARD_CHANGE);
        TimeEventManager.PostNotification(GameConsts.K_EVENT_CFG_CHANGE);
    }

    private void IntarnalOnSaveData(DataStore store)
    {
        m_Data.timestamp = store.timestamp;
        AnalyticsManager.AnalyticsLog("OnSaveData", $"UsersID = {string.Join(';', store.GetAllUserId())}");
        onSaveData?.Invoke(store);
    }
}
