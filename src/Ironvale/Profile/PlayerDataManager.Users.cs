using Ironvale.Services;

namespace Ironvale.Profile;

public sealed partial class PlayerDataManager
{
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
        var known = GetAllUserId();
        m_Data.selectCurrentPlayer(pUserID, pObsoletUserID);
        ReportPlayer();
        SetVolumeAudioManager();
        foreach (var replaced in known.Except(GetAllUserId()))
            onRenameKeyUser?.Invoke(replaced, CurrentUserID);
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
        m_Data.TakeOver(pObsoletUserID);
        onRenameKeyUser?.Invoke(pObsoletUserID, CurrentUserID);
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
        if (GetPlayerData(pUserId) is { } player)
            new Achievements(player.gameAchievement).ReportAchievement(pAchId, pSilent);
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
    public List<GameAchievement> GetUnlockAchievements() => new Achievements(Current.gameAchievement).GetUnlockAchievements();

    private void ReportPlayer() => AnalyticsManager.PlayerData(CurrentUserID, Level, PlayerName, Score, SelectedTank, Currency);
}
