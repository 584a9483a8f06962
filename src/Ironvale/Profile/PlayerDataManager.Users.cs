using Ironvale.Services;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
    // The achievements of each player who was the current one since the program started.
    private readonly Dictionary<string, Achievements> achievements = [];

    /// <summary>The current player's id; empty if the player has never signed in.</summary>
    public string CurrentUserID => Current.UserID;

    public DataStoreItem? GetPlayerData(string pUserId) => m_Data.GetPlayerDataStore(pUserId);

    /// <summary>The ids of all players with a profile on this device.</summary>
    public string[] GetAllUserId() => m_Data.GetAllUserId();

    /// <summary>
    /// Makes a player the current one. A player without a profile takes over the one under the obsolete id, which is the player's
    /// id at the online-games service (not the game's own server), or else the one without an id.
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
    /// Runs a change for a player of this device, even if another player is the current one by now. In that case, the change
    /// reaches the player's account at the next sign-in.
    /// </summary>
    public void ChangeAs(string pUserID, Action change)
    {
        if (pUserID == CurrentUserID)
            change();
        else if (GetPlayerData(pUserID) is { } player)
        {
            m_Data.ChangeAs(player, change);
            // The change raised events while the other player's profile was the current one, so the interface must update again.
            InternalOnLoadData(m_Data, merged: true);
        }
    }

    /// <summary>
    /// Merges the profile that is stored under an obsolete id of the current player, such as the player's id at the online-games
    /// service, into the current profile, and then removes it. Does nothing if there is no such profile.
    /// </summary>
    public void TakeOver(string pObsoletUserID)
    {
        if (pObsoletUserID == CurrentUserID || GetPlayerData(pObsoletUserID) is null)
            return;
        KeepAchievements(pObsoletUserID);
        achievements.Remove(pObsoletUserID);
        m_Data.TakeOver(pObsoletUserID);
        SaveDataAsync();
    }

    /// <summary>Merges another account's data into the current player's.</summary>
    public void MagerDataStore(DataStore store, bool replace, bool join) =>
        m_Data.Marge(store, replace, join, sameDataUser: false);

    /// <summary>Counts one step towards an achievement.</summary>
    /// <param name="pUserId">The player.</param>
    /// <param name="pAchId">The achievement's id, as in <see cref="GameConsts"/>.</param>
    /// <param name="pSilent">Whether to show the player nothing.</param>
    public void ReportAchievement(string pUserId, string pAchId, bool pSilent)
    {
        if (achievements.TryGetValue(pUserId, out var mine))
            mine.ReportAchievement(pAchId, pSilent);
        else
            Log.Error($"User id {pUserId} not found, achID {pAchId}");
    }

    /// <summary>Counts something that a player has done towards the achievements that are given for it.</summary>
    /// <param name="userId">The player.</param>
    /// <param name="deed">What the player has done.</param>
    /// <param name="silent">Whether to show the player nothing.</param>
    public void ReportDeed(string userId, Deed deed, bool silent = false)
    {
        foreach (var id in Achievements.For(deed))
            ReportAchievement(userId, id, silent);
    }

    /// <summary>The achievements in which the current player has made progress.</summary>
    public List<GameAchievement> GetUnlockAchievements() =>
        achievements.GetValueOrDefault(CurrentUserID)?.GetUnlockAchievements() ?? [];

    /// <summary>Merges the current player's achievements with those at the online-games service.</summary>
    public void SyncAchievement() => achievements.GetValueOrDefault(CurrentUserID)?.SyncSocialAchievement();

    private void KeepAchievements(string userId)
    {
        if (!achievements.TryGetValue(userId, out var mine) || GetPlayerData(userId) is not { } player)
            return;
        // A merge may have added achievements to the profile.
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
