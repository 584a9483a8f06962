using Ironvale.Net;
using Ironvale.Profile.Saving;
using Ironvale.Services;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
    private readonly IDataSaver m_Saver = new FireBaseSaver();

    static PlayerDataManager() => GameLoop.Resetting += static () => Saving.Wait();

    /// <summary>
    /// The end of the last save that was asked for. The next one waits for it, or an older state could replace a newer one.
    /// </summary>
    internal static Task Saving { get; private set; } = Task.CompletedTask;

    /// <summary>Game time of the last save.</summary>
    public float lastSave { get; private set; }

    /// <summary>Whether the players' data can be kept in the cloud now.</summary>
    public bool databaseReady => m_Saver.databaseReady;

    /// <summary>Whether the cloud answers.</summary>
    public bool connected => m_Saver.connected;

    public bool CacheSave => m_Saver.cacheSave;

    /// <summary>Whether the cloud's copy is being fetched.</summary>
    public bool inGetRemoteData => m_Saver.inGetRemoteData;

    /// <summary>
    /// Saves everything as it is now, on another thread. The result says whether the local file was written; if not, the player
    /// is told, and it is tried again.
    /// </summary>
    public Task<bool> SaveDataAsync()
    {
        lastSave = (float)Clock.GameTime;
        // It has no players of its own, but perhaps the folder of somebody who plays on the same machine.
        if (KvSystemInfo.IsGameServer())
            return Task.FromResult(true);
        foreach (var userId in achievements.Keys)
            KeepAchievements(userId);
        var copy = m_Data.Copy();
        var save = Saving
            .ContinueWith(_ => m_Saver.Save(copy), TaskScheduler.Default)
            .ContinueWith(saved =>
            {
                var isWritten = Util.LogCompletion(saved, "Save");
                GameLoop.Post(() => NoteSave(isWritten));
                return isWritten;
            }, TaskScheduler.Default);
        Saving = save;
        return save;
    }

    /// <summary>
    /// Whoever closes the window keeps what was changed last, such as an option on a panel that is still open. In a battle he
    /// leaves it by that, and takes along what it has brought.
    /// </summary>
    protected override void OnQuit()
    {
        CommitRound();
        SaveDataAsync().Wait();
    }

    /// <summary>Called after every load and merge: tells everybody to look again.</summary>
    private void InternalOnLoadData(DataStore store, bool merged)
    {
        ReportPlayer();
        // After a merge, the steps since the last save are still to be kept.
        if (merged && achievements.TryGetValue(CurrentUserID, out var mine))
            mine.Include(Current.gameAchievement);
        else
            achievements[CurrentUserID] = new Achievements(Current.gameAchievement);
        if (!IsAnyTankUnlocked)
            ShowInitialTutorial = true;
        else if (HaveNonConsumableItem(GameConsts.k_INC_Mine) && HaveNonConsumableItem(GameConsts.k_INC_SeekEnemy))
            ShowInitialTutorial = false;
        List<UnlockTank> changed = merged ? [.. GetUnlockedTanks()] : [];
        onSlotsChange?.Invoke();
        onAddNoConsumable?.Invoke();
        onAddConsumable?.Invoke();
        onAddDecal?.Invoke();
        foreach (var tank in changed)
        {
            onDecalChange?.Invoke(tank.tankID, tank.selectedDecal);
            onSkinChange?.Invoke(tank.tankID, tank.selectedSkin);
        }
        onAddSkin?.Invoke();
        foreach (var tank in changed)
            onUnlockVehicle?.Invoke(tank.tankID);
        OnCurrencyChanged?.Invoke(CurrentUserID, Currency);
        OnScoreChanged?.Invoke(CurrentUserID, Score);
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
