using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Match;

/// <summary>Calculates ranks from all points that a player has ever earned. A rank is never lost.</summary>
public sealed partial class ScoreManager
{
    private static readonly Deed[] s_achievementLevel =
        [Deed.ReturnFromMatch, Deed.ReachRank2, Deed.ReachRank3, Deed.ReachRank4, Deed.ReachRank5, Deed.ReachRank6];

    private static int RankCount => Math.Max(1, UpgradeLibrary.patents.Count);

    /// <summary>Returns the rank for a number of points, from 1 on.</summary>
    public static int CalcLevel(uint points)
    {
        for (var level = RankCount; level > 1; level--)
        {
            if (points >= Threshold(level))
                return level;
        }
        return 1;
    }

    /// <summary>Returns all ranks. The last one has no next rank, so its minScore and maxScore are equal.</summary>
    public static LevelItemDetail[] getScoreLevels() =>
        [.. Enumerable.Range(1, RankCount).Select(static level =>
            new LevelItemDetail((uint)level, Threshold(level), Threshold(Math.Min(level + 1, RankCount))))];

    /// <summary>Calculates how far the next rank is. At the last rank nothing remains.</summary>
    /// <param name="points">All points that the player has earned.</param>
    /// <param name="remainingPercent">The part of the way from this rank to the next that remains, in per cent.</param>
    /// <param name="remainingPoints">The points that the player still has to earn.</param>
    /// <param name="totalPointsNextLevel">The points at which the next rank is reached.</param>
    public static void ToNextLevel(uint points, out float remainingPercent, out int remainingPoints, out int totalPointsNextLevel)
    {
        var level = CalcLevel(points);
        var next = points;
        var span = 1u;
        if (level < RankCount)
        {
            next = Threshold(level + 1);
            span = Threshold(level + 1) - Threshold(level);
        }
        totalPointsNextLevel = (int)next;
        remainingPoints = (int)(next - points);
        remainingPercent = (float)remainingPoints / span * 100;
    }

    public static int CalcAwardCoinsChangeLevel(int newLevel) => KvRemoteSettings.GetAwardCoinsPerLevel(newLevel);

    /// <summary>Gives all players of this device the ranks that their points have reached.</summary>
    /// <param name="endGame">
    /// Whether the players have just played a match, which earns the achievement for the first rank.
    /// </param>
    /// <param name="autoSave">Whether to save the data if something has changed.</param>
    public static void EvaluteNextLevel(bool endGame, bool autoSave)
    {
        foreach (var userID in PlayerDataManager.Instance?.GetAllUserId() ?? [])
            EvaluteNextLevel(userID, endGame, autoSave);
    }

    public static void EvaluteNextLevel(string userID, bool endGame, bool autoSave)
    {
        if (PlayerDataManager.Instance?.GetPlayerData(userID) is { } player)
            EvaluteNextLevel(player, endGame, autoSave);
    }

    /// <summary>
    /// Gives a player the rank that the points have reached, with coins for each new rank. The first ranks also bring
    /// achievements.
    /// </summary>
    public static void EvaluteNextLevel(DataStoreItem player, bool endGame, bool autoSave)
    {
        var data = PlayerDataManager.Instance!;
        if (endGame)
            data.ReportDeed(player.UserID, s_achievementLevel[0]);
        var level = CalcLevel(player.Points);
        var hasChanged = level > player.Level;
        if (hasChanged)
            Promote(data, player, level);
        for (var reached = 2; reached <= Math.Min(level, s_achievementLevel.Length); reached++)
        {
            var deed = s_achievementLevel[reached - 1];
            if (Achievements.For(deed).All(id =>
                player.gameAchievement.Exists(achievement => achievement.ID == id && achievement.IsUnlocked)))
                continue;
            data.ReportDeed(player.UserID, deed);
            hasChanged = true;
        }
        if (!hasChanged)
            return;
        TimeEventManager.PostNotification(GameConsts.k_EVENT_USERDATA_MODIFY);
        if (autoSave)
            data.SaveDataAsync();
    }

    /// <summary>
    /// A routine that waits for the main menu, where promotions can be shown, and then promotes players whose points have reached
    /// a new rank.
    /// </summary>
    public static IEnumerator<Wait?> CoStartEvaluteNextLevel(bool endGame, bool autoSave)
    {
        while (WindowsManager.Instance is not { } windows || windows.currentPanel != windows.mainPainel)
            yield return null;
        EvaluteNextLevel(endGame, autoSave);
    }

    private static uint Threshold(int level) => (uint)KvRemoteSettings.PatentScore(level);

    private static void Promote(PlayerDataManager data, DataStoreItem player, int level)
    {
        var sum = 0;
        for (var reached = player.Level + 1; reached <= level; reached++)
        {
            var coins = CalcAwardCoinsChangeLevel(reached);
            sum += data.Boost(coins, 0).Coins;
            // The award for a rank has the same id on every device, so that a player who reaches the rank on two devices gets the
            // coins once.
            var award = $"{GameConsts.k_souceLevelUP}{reached}";
            data.AddCurrency(player.UserID, coins, award, award, pAutoSave: false);
            AnalyticsManager.LevelUp(Strings.GetPatent(reached), reached, player.Points);
        }
        player.Level = level;
        WindowsManager.Instance?.ChangeToLevelUpPanel(level, sum, 0, null);
    }
}
