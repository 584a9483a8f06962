using Ironvale.Services;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
    // For each player who was current since the program started.
    private readonly Dictionary<string, Achievements> achievements = [];

    /// <summary>Empty for whoever isn't signed in.</summary>
    public string CurrentUserID => Current.UserID;

    public DataStoreItem? GetPlayerData(string pUserId) => m_Data.GetPlayerDataStore(pUserId);

    /// <summary>All players who have ever played on this device.</summary>
    public string[] GetAllUserId() => m_Data.GetAllUserId();

    /// <summary>
    /// Makes a player the current one, who takes over the profile under the obsolete id, or the one without an id.
    /// </summary>
    public void selectCurrentPlayer(string pUserID, string pObsoletUserID)
    {
        var before = CurrentUserID;
        if (before == pUserID)
            return;
        AnalyticsManager.AnalyticsLog("SelectUser", $"pUserID={pUserID}, pObsoletUserID={pObsoletUserID}, OldUserID={before}");
        KeepAchievements(before);
        m_Data.selectCurrentPlayer(pUserID, pObsoletUserID);
        ReportPlayer();
        SetVolumeAudioManager();
        if (before.Length == 0)
            MoveAchievements("", CurrentUserID);
        MoveAchievements(pObsoletUserID, pUserID);
        achievements[CurrentUserID] = new Achievements(Current.gameAchievement);
    }

    /// <summary>
    /// Gives something to a player of this device, who may have left meanwhile. Then it reaches the account when he comes back.
    /// </summary>
    public void ChangeAs(string pUserID, Action change)
    {
        if (pUserID == CurrentUserID)
            change();
        else if (GetPlayerData(pUserID) is { } player)
        {
            m_Data.ChangeAs(player, change);
            // Whoever listens has looked at the wrong profile.
            InternalOnLoadData(m_Data, merged: true);
        }
    }

    /// <summary>Adds what the current player earned here under another id, if anything, and ends that profile.</summary>
    public void TakeOver(string pObsoletUserID)
    {
        if (pObsoletUserID == CurrentUserID || GetPlayerData(pObsoletUserID) is null)
            return;
        KeepAchievements(pObsoletUserID);
        achievements.Remove(pObsoletUserID);
        m_Data.TakeOver(pObsoletUserID);
        SaveDataAsync();
    }

    /// <summary>Adds another account's data to the current player's.</summary>
    public void MagerDataStore(DataStore store, bool replace, bool join) =>
        m_Data.Marge(store, replace, join, sameDataUser: false);

    /// <summary>Notes one step towards an achievement.</summary>
    /// <param name="pUserId">The player.</param>
    /// <param name="pAchId">One of <see cref="GameConsts"/>.</param>
    /// <param name="pSilent">Whether nobody is told.</param>
    public void ReportAchievement(string pUserId, string pAchId, bool pSilent)
    {
        if (achievements.TryGetValue(pUserId, out var mine))
            mine.ReportAchievement(pAchId, pSilent);
        else
            Log.Error($"User id {pUserId} not found, achID {pAchId}");
    }

    /// <summary>What the current player has begun or reached.</summary>
    public List<GameAchievement> GetUnlockAchievements() =>
        achievements.GetValueOrDefault(CurrentUserID)?.GetUnlockAchievements() ?? [];

    /// <summary>Compares the current player's achievements with those at the online-games service.</summary>
    public void SyncAchievement() => achievements.GetValueOrDefault(CurrentUserID)?.SyncSocialAchievement();

    private void KeepAchievements(string userId)
    {
        if (!achievements.TryGetValue(userId, out var mine) || GetPlayerData(userId) is not { } player)
            return;
        // A merge may just have brought some.
        mine.Include(player.gameAchievement);
        player.gameAchievement = mine.GetUnlockAchievements();
    }

    private void MoveAchievements(string from, string to)
    {
        if (achievements.ContainsKey(to) || !achievements.ContainsKey(from))
            return;
        achievements.RenameKey(from, to);
        onRenameKeyUser?.Invoke(from, to);
    }

    private void ReportPlayer() => AnalyticsManager.PlayerData(CurrentUserID, Level, PlayerName, Score, SelectedTank, Currency);
}
