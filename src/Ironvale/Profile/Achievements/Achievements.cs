using Ironvale.Content.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Profile;

/// <summary>
/// Follows one player's way to all achievements, tells him halfway and at the end, and tells the online-games service.
/// </summary>
public sealed partial class Achievements
{
    private const string k_Unlocked = "achievemen.tx_achievementUnlocked";

    private static readonly Lazy<Dictionary<string, GameAchievementBase>> s_Achievemnts = new(LoadDefinitions);

    private readonly OrderedDictionary<string, GameAchievement> m_UnlockedAchievements = [];

    public Achievements() { }

    /// <summary>Goes on from a profile.</summary>
    public Achievements(List<GameAchievement> achievements) => Load(achievements);

    public static GameAchievementBase[] GetListAchievements() => [.. s_Achievemnts.Value.Values];

    /// <summary>What the achievement is called in statistics, whatever the player's language.</summary>
    public static string GetInternalDescriptionEn(string pId) =>
        s_Achievemnts.Value.GetValueOrDefault(pId)?.DefaultDescription ?? pId;

    /// <summary>Forgets everything else. Of two entries with the same id the last counts.</summary>
    public void Load(List<GameAchievement> achievements)
    {
        m_UnlockedAchievements.Clear();
        foreach (var achievement in achievements)
            m_UnlockedAchievements[achievement.ID] = achievement;
    }

    /// <summary>Adds what the player has begun elsewhere. What was begun here stays as it is.</summary>
    public void Include(List<GameAchievement> achievements)
    {
        foreach (var achievement in achievements)
            m_UnlockedAchievements.TryAdd(achievement.ID, achievement);
    }

    /// <summary>All that the player has begun, in a new list.</summary>
    public List<GameAchievement> GetUnlockAchievements() => [.. m_UnlockedAchievements.Values];

    /// <summary>The player's own record, begun now if need be; null when there is no such achievement.</summary>
    public GameAchievement? ReturnUnlokedAchievement(string pId)
    {
        if (m_UnlockedAchievements.TryGetValue(pId, out var mine))
            return mine;
        if (!s_Achievemnts.Value.TryGetValue(pId, out var definition))
            return null;
        mine = new GameAchievement
        {
            ID = pId,
            TotalSteps = definition.TotalSteps,
            DefaultDescription = definition.DefaultDescription,
        };
        m_UnlockedAchievements.Add(pId, mine);
        return mine;
    }

    public void ReplaceAchievement(GameAchievement achievement) => m_UnlockedAchievements[achievement.ID] = achievement.Copy();

    /// <summary>One step towards an achievement. Nothing happens once it is reached.</summary>
    public void ReportAchievement(string pId, bool pSilent)
    {
        if (ReturnUnlokedAchievement(pId) is not { } mine)
        {
            Log.Error($"There is no achievement \"{pId}\".");
            return;
        }
        if (mine.IsUnlocked)
            return;
        mine.Reported = false;
        IncrementAchievement(pId, pSilent, 1, mine.TotalSteps > 1);
    }

    /// <param name="pId">The achievement.</param>
    /// <param name="pSilent">Whether the player isn't told.</param>
    /// <param name="pSteps">How many steps were made.</param>
    /// <param name="pByStep">Whether they come on top of the earlier ones, rather than in their place.</param>
    public void IncrementAchievement(string pId, bool pSilent, int pSteps, bool pByStep)
    {
        if (ReturnUnlokedAchievement(pId) is not { } mine)
            return;
        var before = mine.CurrentSteps;
        if (pByStep)
        {
            pSteps += mine.CurrentSteps;
            AnalyticsManager.AchievementStep(pSteps, pId);
        }
        mine.CurrentSteps = pSteps;
        if (mine.IsUnlocked)
            return;
        mine.IsUnlocked = pSteps >= mine.TotalSteps;
        mine.Report();
        if (mine.IsUnlocked)
            AnalyticsManager.AchievementUnlocked(pId);
        // Every single step would be a nuisance.
        var isHalfway = before * 2 < mine.TotalSteps && pSteps * 2 >= mine.TotalSteps;
        if (!pSilent && (mine.IsUnlocked || isHalfway))
            Show(mine);
    }

    /// <summary>Tells the service all that it may not know yet.</summary>
    public void FlushAchievements()
    {
        foreach (var mine in m_UnlockedAchievements.Values)
            mine.Report();
    }

    private static void Show(GameAchievement mine)
    {
        var text = mine.IsUnlocked
            ? $"{Strings.GetValue(k_Unlocked)}\n{mine.localizedDescriptin}"
            : $"{mine.CurrentSteps}/{mine.TotalSteps} {mine.localizedDescriptin}";
        var picture = s_Achievemnts.Value.GetValueOrDefault(mine.ID)?.texture;
        WindowsManager.Instance?.DisplayMessageAchievement(text, picture, isPartial: !mine.IsUnlocked);
    }

    private static Dictionary<string, GameAchievementBase> LoadDefinitions()
    {
        var list = AchievementEntry.ReadAll();
        return Enumerable.Range(0, list.Count).Select(index => list[index]).ToDictionary(static definition => definition.ID);
    }
}
